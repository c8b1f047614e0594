#pragma once

#include "board/model/controller/play_game_events.h"
#include "tools/play/command_words.h"
#include "tools/play/level_source.h"

#include <functional>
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
    struct ShuffleCounter final : board::IPlayGameShuffleEvent {
        void OnShuffle() override { ++count; }
        int count = 0;
    };

    void Run(Words words);
    void Tap(Words words);
    void Swap(Words words);
    void Touch(std::span<board::Tile* const> tiles);
    void Booster(Words words);
    void SetGoal(Words words);
    void Edit(const std::function<void(board::PlayGameController&)>& edit);
    void SetMoves(Words words);
    void Continue(Words words);
    void Settle();
    std::string Describe() const;
    std::string DescribeHints(Words words) const;
    std::string DescribeCell(Words words) const;

    ShuffleCounter shuffles;
    std::unique_ptr<LevelPlay> play;
    bool hasOwnGoal = false;
};

}  // namespace tools
