#pragma once

#include <span>
#include <stdexcept>
#include <string_view>
#include <vector>

// What a tester types to lead a board.
namespace tools {

// It cannot be done. Ends up as the answer.
struct WrongCommand : std::runtime_error {
    using runtime_error::runtime_error;
};

using Words = std::span<const std::string_view>;

// Without empty ones.
std::vector<std::string_view> SplitWords(std::string_view line, std::string_view separators = " \t\r");
// These throw WrongCommand.
int Number(std::string_view word);
void ExpectWords(Words words, size_t least, size_t most, const char* form);

}  // namespace tools
