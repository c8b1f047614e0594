/*
 * Runs two kinds of shuffle: one searches for an arrangement and plays it through its own view
 * steps, the other hands the work to ShuffleImplementation.
 */
#include "board/abilities/rearranging/shuffle_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board {

engine::Task<> ShuffleAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    // The tries go through the virtual ShufflePosition. The result is stored before the first view
    // step, so a view can read the moves from ShuffleHistories.
    shuffleHistories = ShuffleRuleBasic::FindArrangement(
        controller, false,
        [this](PlayGameController& copy, ShuffleColors colors) { return ShufflePosition(copy, colors); });
    if (shuffleHistories.empty()) co_return;
    std::vector<Tile*> left;
    for (const ShuffleHistory& move : shuffleHistories)
        left.push_back(move.from);
    engine::Task<> prepared = OwnView::Prepare(controller, *this, targets, left, [](Tile&) {});
    co_await prepared;
    co_await OwnView::Run(controller, *this, targets, left);
    co_await OwnView::AfterRun(controller, *this, targets, left);
}

engine::Task<> ShuffleAllAbility::Run(PlayGameController& controller, std::span<Tile* const>) {
    co_await ShuffleImplementation::Shuffle(controller, ShuffleReason::ABILITY, canMatch);
}

bool ShuffleAllAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const>) {
    // One tile that can be shuffled is enough.
    return std::ranges::any_of(controller.PlayingTiles(), &Tile::CanShuffle);
}

}  // namespace board
