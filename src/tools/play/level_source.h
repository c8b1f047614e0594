#pragma once

#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "foundation/diagnostics/result.h"

#include <filesystem>
#include <memory>
#include <string>

namespace tools {

// Whose rules a level is played by: this game's, or those of the framework with all its kinds, played by
// taps or by swaps. The two of swaps differ only in how they find the moves.
enum class RuleSet { Game, Framework, Swap, SwapByJob };

// One play of a level without a screen. It needs a frame loop, on a virtual clock to be fast.
struct LevelPlay {
    LevelPlay(std::shared_ptr<const board::IGameInitializer> game, int levelIndex, int seed,
              RuleSet rules = RuleSet::Game);

    board::InstantView view;
    const std::unique_ptr<board::PlayGameController> owned;
    board::PlayGameController& board;
    board::HeadlessPlay headless;
};

// A level that is known to load, to be played as often as one likes.
class LevelSource {
public:
    // As designers save it or as it ships. A file that is named by its number is that level of the game.
    static foundation::QorviResult<LevelSource> Read(const std::filesystem::path& file,
                                                     RuleSet rules = RuleSet::Game);
    // A level of the game as it ships. One that is damaged makes NewPlay throw.
    static LevelSource OfRecord(std::string record, int number);
    // What the editor starts with.
    static foundation::QorviResult<LevelSource> Blank(int width, int height, RuleSet rules = RuleSet::Game);

    // Loaded, not started yet: listeners may join. The board is kinder to a player who has lost often.
    std::unique_ptr<LevelPlay> NewPlay(int seed, int timesLost = 0) const;
    // In the binary form.
    const std::string& Record() const { return record; }
    // Counts from 1; 0 for a level of no number.
    int Number() const { return number; }

private:
    void SetRules(RuleSet newRules);

    RuleSet rules = RuleSet::Game;
    std::shared_ptr<const board::IGameInitializer> game;
    std::string record;
    int number = 0;
};

}  // namespace tools
