/*
 * Merges special pieces after a tap: the merge that the base strategy finds is widened to cover
 * all merged tiles, then played and counted. Input stays locked for the whole of it. The merged
 * tiles are struck once, by the animation or by a timer, whichever comes first.
 */
#include "game/board/setup/custom_same_match_interaction_strategy.h"

#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/interaction_helper.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/setup/game_parameters_manager.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace game {
namespace {

// The merged pieces ignore it; what lies over and under them does not.
void HitMergeTiles(board::PlayGameController& controller, const board::MergeCondition& merge) {
    for (board::Tile* tile : merge.MergeTiles()) {
        // Lifts one lock at most for this round of the loop: a tile with 0 locks lifts 0, with 1
        // lifts 1, with 3 still only 1. Further locks keep their hold during the hit.
        const board::LiftedLocks lifted(*tile, std::min(tile->GetLockCount(), 1));
        board::PlayTileExtension::Hit(*tile, controller, board::HitType::CHAIN_MERGE, nullptr, false);
    }
}

engine::Task<> AfterMatchDelay(std::function<void()> act) {
    // The parameter is in milliseconds: 150 waits for 0.15 seconds.
    co_await engine::Delay(GameParametersManager::Instance().matchDelay / 1000.0);
    act();
}

}  // namespace

board::FoundMerge CustomSameMatchInteractionStrategy::GetMergeCondition(board::PlayGameController& controller,
                                                                        board::Tile& tile) const {
    board::FoundMerge merge = ChainMergeInteractionStrategy::GetMergeCondition(controller, tile);
    if (!merge.condition || merge.condition->MergeTiles().size() < 3) return merge;
    const std::span<board::Tile* const> known = merge.condition->MergeParameter();
    std::vector<board::Tile*> parameter(known.begin(), known.end());
    for (board::Tile* merged : merge.condition->MergeTiles()) {
        // Missing tiles are appended, so those already known keep their places: A, B with merged
        // tiles B, C, A becomes A, B, C.
        if (std::ranges::find(parameter, merged) == parameter.end()) parameter.push_back(merged);
    }
    merge.condition->SetMergeParameter(std::move(parameter));
    return merge;
}

engine::Task<> CustomSameMatchInteractionStrategy::Merge(board::PlayGameController& controller,
                                                         board::Tile& tile, board::FoundMerge& merge) const {
    const InputLock lock(controller);
    // The pieces meet in the middle of the animation, at its end at the latest. What they strike must not
    // have begun to fall.
    bool areHit = false;
    // Refers to locals of this coroutine and to the caller's merge, so it must not be called after
    // Merge has ended.
    const std::function<void()> hitOnce = [&] {
        if (!std::exchange(areHit, true)) HitMergeTiles(controller, *merge.condition);
    };
    engine::Task<> merging = board::InteractionHelper::Merge(controller, tile, *merge.first, *merge.second,
                                                             *merge.condition, hitOnce);
    engine::Task<> hits;
    // A merge that is done at once needs no timer. The timer is not awaited, so the turn waits for
    // the animation alone.
    if (!merging.IsDone()) hits = AfterMatchDelay(hitOnce);
    co_await merging;
    CustomPlayGameController::From(controller).EventCounter().CountMerge(*merge.condition);
}

}  // namespace game
