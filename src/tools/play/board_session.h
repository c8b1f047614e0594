#pragma once

#include "tools/play/level_source.h"

#include <string>
#include <string_view>

namespace tools {

// A play that a tester leads by typed commands, to look at a rule without a screen. Each command lets the
// game run until the board is at rest and is answered by a line of JSON. A wrong one is answered by an error
// and changes nothing.
class BoardSession {
public:
    static const char* const commands;

    explicit BoardSession(std::unique_ptr<LevelPlay> play);

    std::string Answer(std::string_view command);

private:
    using Words = std::span<const std::string_view>;

    void Run(Words words);
    void Tap(Words words);
    void Put(Words words);
    void SetMoves(Words words);
    void Continue(Words words);
    board::Tile& Cell(std::string_view x, std::string_view y) const;
    void Settle();
    std::string Describe() const;

    std::unique_ptr<LevelPlay> play;
};

}  // namespace tools
