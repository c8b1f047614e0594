/*
 * Moves riders by walking each belt from its END tile back to its begin and then shifting them all
 * one place on. A begin whose index names another belt's end leads the walk into that belt, so
 * linked belts turn as one loop. The list of ends shrinks as links are followed, so a linked belt
 * isn't started a second time. The model changes first; the view shows it afterwards, while the
 * tiles are locked.
 */
#include "board/entities/paths/conveyor_step.h"

#include "board/entities/paths/tile_exchange.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/rect.h"
#include "board/model/grid/tile_lock.h"
#include "board/model/rules/editor_logger.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {
namespace {

Tile* TakeLinkedEnd(std::vector<Tile*>& endTiles, int targetIndex) {
    const auto linked = std::ranges::find(endTiles, targetIndex,
                                          [](const Tile* tile) { return tile->Conveyor()->TargetIndex(); });
    if (linked == endTiles.end()) {
        EditorLogger::LogError(fmt::format("Conveyor Not Found: {}", targetIndex));
        return nullptr;
    }
    Tile* const end = *linked;
    endTiles.erase(linked);
    return end;
}

}  // namespace

bool ConveyorStep::IsValidForStep(const Tile& tile) const {
    return tile.Conveyor() != nullptr;
}

engine::Task<StepResult> ConveyorStep::Activate(PlayGameController& controller, bool timePaused) {
    if (timePaused) co_return StepResult::FINISHED;
    std::vector<Tile*> endTiles;
    std::ranges::copy_if(controller.Tiles(), std::back_inserter(endTiles), [](const Tile* tile) {
        return tile->Conveyor() && tile->Conveyor()->Type() == PathType::END;
    });
    if (endTiles.empty()) co_return StepResult::FINISHED;

    std::vector<std::vector<Tile*>> movedBelts;
    std::vector<TileLock> locks;
    for (Tile* end : std::vector(endTiles)) {
        if (std::ranges::find(endTiles, end) == endTiles.end()) continue;
        std::vector<Tile*> belt = FindBelt(*end, endTiles);
        // FindBelt lists the tiles from the end backwards; the check gets them in the direction of
        // travel.
        const std::vector<Tile*> downstream(belt.rbegin(), belt.rend());
        if (belt.empty() || !TileExchange::CanRotate(downstream, Rule::CanMoveOnConveyor)) continue;
        MoveRiders(belt);
        // Locked tiles fail CanConveyor, so no later belt of this run can take them. The locks
        // last until the coroutine ends, past the view's animation.
        for (Tile* tile : belt)
            locks.emplace_back(*tile);
        movedBelts.push_back(std::move(belt));
    }
    if (IPlayGameView* const view = controller.View()) {
        co_await view->OnConveyor(movedBelts);
    }
    co_return StepResult::WAIT_UPDATE;
}

bool ConveyorStep::CanConveyor(const Tile* tile) {
    return tile && tile->Conveyor() && !tile->IsLocked() && tile->CanMoveOnConveyor();
}

// Take belt A with end 1 and begin 2, and belt B with end 2 and begin 1. From A's end the walk
// reaches A's begin, goes on at B's end and closes at B's begin, whose 1 is the start.
std::vector<Tile*> ConveyorStep::FindBelt(Tile& end, std::vector<Tile*>& endTiles) {
    const int start = end.Conveyor()->TargetIndex();
    TileSet belt;
    // A tile that comes again lies on a ring without a begin.
    for (Tile* tile = &end; CanConveyor(tile) && belt.Add(*tile);) {
        if (tile->Conveyor()->Type() != PathType::BEGIN) {
            tile = tile->PrevConveyorTile();
            continue;
        }
        const int link = tile->Conveyor()->TargetIndex();
        // Index 0 links to no other belt, so a 0 on either side closes the loop here.
        if (link == start || link == 0 || start == 0) return {belt.begin(), belt.end()};
        tile = TakeLinkedEnd(endTiles, link);
    }
    return {};
}

void ConveyorStep::MoveRiders(const std::vector<Tile*>& belt) {
    // Detached before the loop, because its first pass fills this tile. With end, middle and
    // begin, the end gets the middle's riders, the middle the begin's, and the begin these.
    const EntityArray fromEnd = belt.front()->DetachCanMoveOnConveyorEntities();
    for (size_t place = 0; place < belt.size(); ++place) {
        const EntityArray riders =
            place + 1 < belt.size() ? belt[place + 1]->DetachCanMoveOnConveyorEntities() : fromEnd;
        for (Entity* rider : riders) {
            if (IRect* const rect = rider->As<IRect>()) RectExtension::SetPivot(*rect, *belt[place]);
        }
        belt[place]->AddOrUpdateEntities(riders);
    }
}

}  // namespace board
