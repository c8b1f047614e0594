/*
 * Cuts typed lines into words and turns a wrong number or a wrong count of words into a
 * WrongCommand.
 */
#include "tools/play/command_words.h"

#include "engine/core/parse_number.h"

#include <fmt/format.h>

namespace tools {

// The words are views into the line, so its text must outlive them. Separators in a row, or at
// either end, give no empty words.
std::vector<std::string_view> SplitWords(std::string_view line, std::string_view separators) {
    std::vector<std::string_view> words;
    while (true) {
        const size_t start = line.find_first_not_of(separators);
        if (start == std::string_view::npos) return words;
        line.remove_prefix(start);
        // After the last word no separator is found, and the length is cut down to what is left of
        // the line.
        const size_t length = std::min(line.find_first_of(separators), line.size());
        words.push_back(line.substr(0, length));
        line.remove_prefix(length);
    }
}

int Number(std::string_view word) {
    if (const std::optional<int> number = engine::ParseNumber(word)) return *number;
    throw WrongCommand(fmt::format("'{}' is no whole number", word));
}

void ExpectWords(Words words, size_t least, size_t most, const char* form) {
    if (words.size() < least || words.size() > most) throw WrongCommand(fmt::format("expected: {}", form));
}

}  // namespace tools
