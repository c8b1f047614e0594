/*
 * Walks followers along their roads for as long as they have hits to spend. CheckFollowerTile
 * looks at one tile and chooses between MoveNextTile and HitNextTile; both pay one hit first and
 * may then call it again. This chain ends at the goal, at a count of 0 or where the follower
 * cannot go on. The chains of different followers share the board and overlap in time, so each
 * link reads its tile afresh.
 */
#include "board/entities/paths/check_follower_step.h"

#include "board/entities/paths/followers.h"
#include "board/entities/paths/roads.h"
#include "board/entities/paths/tile_exchange.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/controller/then.h"
#include "board/model/rules/interaction_helper.h"

namespace board {
namespace {

// Never across a wait: a copy of the board that is taken meanwhile would have a follower that falls.
template <typename Action>
auto WhileMovable(FollowerPiece& follower, Action action) {
    follower.SetCanMoveTemporary(true);
    auto result = action();
    follower.SetCanMoveTemporary(false);
    return result;
}

// The group takes tasks without a result, so the bool is dropped here.
engine::Task<> AwaitFollower(engine::Task<bool> check) {
    co_await check;
}

}  // namespace

bool CheckFollowerStep::HasFollower(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::FOLLOWER_BLOCKER_PIECE) ||
           tile.HasEntity(EntityIndex::FOLLOWER_RECEIVER_PIECE);
}

engine::Task<StepResult> CheckFollowerStep::Activate(PlayGameController& controller, bool) {
    TaskGroup checks;
    for (Tile* tile : ValidTiles(controller.PlayingTiles()))
        checks.Add(AwaitFollower(CheckFollowerTile(controller, *tile)));
    engine::Task<> walking = checks.End();
    // This must be read before the wait, after which the task is done in any case. If it is done
    // already, no follower had to wait for anything.
    const StepResult result = walking.IsDone() ? StepResult::FINISHED : StepResult::NEED_REFRESH;
    co_await walking;
    co_return result;
}

engine::Task<bool> CheckFollowerStep::CheckFollowerTile(PlayGameController& controller, Tile& tile) {
    FollowerPiece* const follower = tile.GetEntity<FollowerPiece>();
    Road* const road = tile.GetEntity<Road>();
    if (tile.PreventMove() || !follower || follower->HitCount() < 1 || !road) co_return false;
    Tile* const next = tile.Neighbor(road->Output());
    // While another follower's hit on it is shown, a swap would leave it behind.
    if (!next || follower->MatchState() != MatchState::READY) co_return false;

    const bool hasRoom = WhileMovable(*follower, [&] { return TileExchange::CanSwap(tile, *next); });
    if (hasRoom && CanMoveToNextTile(*next)) {
        if (controller.View()) controller.View()->OnMoveFollower(tile, *next);
        co_await MoveNextTile(controller, tile, *follower, *road, *next);
    } else {
        co_await HitNextTile(controller, tile, *follower, *next);
    }
    co_return true;
}

bool CheckFollowerStep::CanMoveToNextTile(const Tile& nextTile) const {
    return nextTile.HasEntity(EntityIndex::FOLLOWER_GOAL) || nextTile.CanPlacePiece() || nextTile.CanMove();
}

engine::Task<> CheckFollowerStep::MoveNextTile(PlayGameController& controller, Tile& tile,
                                               FollowerPiece& follower, Road& road, Tile& nextTile) {
    follower.SetHitCount(follower.HitCount() - 1);
    // Only a road that was used up needs a new beginning, which is the next tile.
    if (RemoveRoad(tile, road)) ChangeRoad(controller, nextTile);
    // Only the start of the swap needs the flag; the wait comes after it is cleared.
    engine::Task<> swap = WhileMovable(follower, [&] {
        return InteractionHelper::SwapAsync(controller, tile, nextTile, SwapReason::FOLLOWER);
    });
    co_await swap;
    // A follower with 3 hits takes one step here, and the call for the next tile goes on with 2.
    // At the goal it is destroyed, so ArriveGoal has to be asked before its count is read.
    if (!ArriveGoal(nextTile, follower) && follower.HitCount() > 0) {
        co_await CheckFollowerTile(controller, nextTile);
    }
}

engine::Task<> CheckFollowerStep::HitNextTile(PlayGameController& controller, Tile& tile,
                                              FollowerPiece& follower, Tile& nextTile) {
    // With 2 hits, one is paid and 1 is left, so the follower tries again and may walk on if the
    // way is now free. If the hit earned one back, the count is 2 again and it stops until the
    // next run.
    const int moves = follower.HitCount();
    follower.SetHitCount(moves - 1);
    co_await PlayTileExtension::HitAsync(nextTile, controller, HitType::ARRIVED, nullptr, false);
    // Two that face each other would earn from each other's hits for ever.
    if (follower.HitCount() > 0 && follower.HitCount() < moves) {
        co_await CheckFollowerTile(controller, tile);
    }
}

bool CheckFollowerStep::RemoveRoad(Tile& tile, Road& road) {
    return road.Index() == EntityIndex::REMOVABLE_ROAD && tile.DestroyEntityForce(road.Layer());
}

void CheckFollowerStep::ChangeRoad(PlayGameController& controller, Tile& nextTile) {
    Road* const road = nextTile.GetEntity<Road>();
    if (!road) return;
    // An END keeps its type, even when the road before it is gone; the change is reported either
    // way.
    if (road->Type() != PathType::END) road->SetType(PathType::BEGIN);
    controller.OnChangeEntity(nextTile, *road);
}

bool CheckFollowerStep::ArriveGoal(Tile& tile, FollowerPiece& follower) {
    Entity* const goal = tile.GetEntity(EntityIndex::FOLLOWER_GOAL);
    if (!goal) return false;
    tile.DestroyEntity(&follower);
    if (Road* const road = tile.GetEntity<Road>()) RemoveRoad(tile, *road);
    tile.DestroyEntity(goal);
    return true;
}

}  // namespace board
