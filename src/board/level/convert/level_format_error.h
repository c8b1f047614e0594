#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include <fmt/format.h>

namespace board {

// A level that cannot be read: the place in it, and what was expected there. Thrown while a level is read and
// turned into a failed result at the top; whoever reads a part adds the place where the part stands.
class LevelFormatError : public std::exception {
public:
    explicit LevelFormatError(std::string problem) : problem(std::move(problem)) { Compose(); }

    void AddPlace(std::string_view outer) {
        const bool isJoined = place.empty() || place.front() == '[';
        place = fmt::format("{}{}{}", outer, isJoined ? "" : ".", place);
        Compose();
    }
    void AddPlace(size_t index) { AddPlace(fmt::format("[{}]", index)); }
    // "tiles[12].entities[0].index: unknown kind 77"
    const char* what() const noexcept override { return text.c_str(); }

private:
    void Compose() { text = place.empty() ? problem : fmt::format("{}: {}", place, problem); }

    std::string problem;
    std::string place;
    std::string text;
};

// Runs the reading of one part of a level: a field by its name, an element by its index.
template <typename Place, typename Read>
auto ReadAt(Place place, Read&& read) {
    try {
        return read();
    } catch (LevelFormatError& error) {
        error.AddPlace(place);
        throw;
    }
}

}  // namespace board
