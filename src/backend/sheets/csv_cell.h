#pragma once

#include <string>

namespace backend {

// In quotes, where it needs them.
inline std::string CsvCell(const std::string& cell) {
    if (cell.find_first_of(",\"\r\n") == cell.npos) return cell;
    std::string quoted = "\"";
    for (const char letter : cell)
        quoted.append(letter == '"' ? 2 : 1, letter);
    return quoted + '"';
}

}  // namespace backend
