/*
 * Reads the rows of a dialogue script from JSON and the numbers that their values hold as text. A
 * row keeps its values as plain strings; a command fetches them by position and has them parsed
 * when it needs numbers. A missing value or a malformed number throws, which ends the script.
 */
#include "game/meta/tutorials/dialogue/dialogue.h"

#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"

#include <stdexcept>

#include <fmt/format.h>

namespace game::dialogue {

// Takes it and its comma from the rest of the value.
template <typename Number>
static Number TakeNumber(std::string_view& rest, std::string_view value) {
    // Without a comma the piece is all that remains, and the cap below keeps the removal within
    // it.
    std::string_view piece = rest.substr(0, rest.find(','));
    rest.remove_prefix(std::min(piece.size() + 1, rest.size()));
    piece.remove_prefix(std::min(piece.find_first_not_of(' '), piece.size()));
    // A piece of blanks only is empty by now, and npos + 1 is 0, so it stays empty and is refused
    // below.
    piece = piece.substr(0, piece.find_last_not_of(' ') + 1);
    if (const auto number = engine::ParseNumber<Number>(piece)) return *number;
    throw std::invalid_argument(fmt::format(R"(expected a number, found "{}" in "{}")", piece, value));
}

void Dialogue::Fields(engine::JsonFields& fields) {
    fields("command", command);
    fields("values", values);
    fields("isSkipable", isSkipable);
    fields("isAutoNext", isAutoNext);
}

const std::string& Dialogue::Value(size_t position) const {
    if (position >= values.size()) throw std::out_of_range(fmt::format("value {} is missing", position));
    return values[position];
}

std::vector<int> ParseNumbers(std::string_view value) {
    std::string_view rest = value;
    // One more than there are commas: "2,6" gives two numbers. An empty text still asks for one
    // and so throws.
    std::vector<int> numbers(std::ranges::count(value, ',') + 1);
    for (int& number : numbers)
        number = TakeNumber<int>(rest, value);
    return numbers;
}

engine::Vec2 ParsePosition(std::string_view value) {
    std::string_view rest = value;
    const auto x = TakeNumber<float>(rest, value);
    return {x, TakeNumber<float>(rest, value)};
}

}  // namespace game::dialogue
