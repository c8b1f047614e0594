#pragma once

#include <istream>
#include <string>
#include <vector>

namespace foundation {

struct CsvRow {
    std::vector<std::string> fields;
    std::string lineText;
};

// Reads comma-separated text, a record a line. A field may stand in double quotes, with doubled quotes
// inside; a backslash and an n stand for a line break.
class CsvFileReader {
public:
    // The stream must live as long.
    explicit CsvFileReader(std::istream& stream) : stream(stream) {}

    // False at the end and at an empty line; the row keeps its fields then.
    bool ReadRow(CsvRow& row);

private:
    bool ReadLine(std::string& line);

    std::istream& stream;
    bool isAtStart = true;
};

}  // namespace foundation
