#pragma once

#include <string>
#include <vector>

namespace foundation {

// A record of a comma-separated file, with its line's end. Cells stand in quotes where they need them.
inline std::string CsvLine(const std::vector<std::string>& cells) {
    std::string line;
    for (const std::string& cell : cells) {
        if (&cell != &cells.front()) line += ',';
        if (cell.find_first_of(",\"\r\n") == cell.npos) {
            line += cell;
            continue;
        }
        line += '"';
        for (const char letter : cell)
            line.append(letter == '"' ? 2 : 1, letter);
        line += '"';
    }
    return line + '\n';
}

}  // namespace foundation
