/*
 * Cuts comma-separated text into rows. ReadRow fetches a line through ReadLine, puts real breaks
 * in place of the written ones, and splits at commas, leaving quoted fields to ReadQuoted. Both
 * share one position in the line.
 */
#include "foundation/settings/csv_file_reader.h"

#include "foundation/extensions/replace_all.h"

#include <utility>

namespace foundation {
namespace {

// Reads the quoted field whose text begins at `start` and moves `start` to its closing quote.
std::string ReadQuoted(const std::string& line, size_t& start) {
    size_t end = line.find('"', start);
    // Steps over doubled quotes in pairs: in "a""b" the quotes after a are skipped and the field
    // becomes a"b. After a last quote, line[end + 1] reads the string's terminating null.
    while (end != std::string::npos && line[end + 1] == '"')
        end = line.find('"', end + 2);
    std::string field = line.substr(start, end == std::string::npos ? end : end - start);
    ReplaceAll(field, "\"\"", "\"");
    start = end;
    return field;
}

}  // namespace

bool CsvFileReader::ReadLine(std::string& line) {
    line.clear();
    if (stream.peek() == std::istream::traits_type::eof()) return false;
    for (int byte = stream.get(); byte != std::istream::traits_type::eof() && byte != '\n';
         byte = stream.get()) {
        if (byte == '\r') {
            if (stream.peek() == '\n') stream.get();
            break;
        }
        line += static_cast<char>(byte);
    }
    // Spreadsheets begin a file with a mark that is no part of the first field.
    constexpr std::string_view mark = "\xEF\xBB\xBF";
    if (std::exchange(isAtStart, false) && line.starts_with(mark)) line.erase(0, mark.size());
    return true;
}

bool CsvFileReader::ReadRow(CsvRow& row) {
    if (!ReadLine(row.lineText) || row.lineText.empty()) return false;
    ReplaceAll(row.lineText, "\\n", "\n");
    const std::string& line = row.lineText;
    row.fields.clear();
    size_t at = 0;
    while (at < line.size()) {
        if (line[at] == '"') {
            // The position ends on the closing quote, so commas inside the quotes are passed.
            // Without a closing quote it is npos, and the search below ends the row.
            row.fields.push_back(ReadQuoted(line, ++at));
        } else {
            row.fields.push_back(line.substr(at, line.find(',', at) - at));
        }
        const size_t comma = line.find(',', at);
        if (comma == std::string::npos) break;
        at = comma + 1;
    }
    return true;
}

}  // namespace foundation
