/*
 * Checks levels with the framework's verifiers where they fit, and with rules of its own where
 * they don't. Two checks only turn the framework's errors into warnings, and the mission check
 * steps aside when a dispenser on the board throws the wanted entity. The check of strips walks
 * from a tile to both ends, and shares one set of visited tiles across the whole level so that a
 * walked strip isn't walked again from its other tiles.
 */
#include "game/board/verify/custom_level_verifiers.h"

#include "board/entities/panels/spreaders.h"
#include "board/model/controller/game_controller.h"
#include "board/model/grid/tile_set.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>

namespace game {

using namespace board;

namespace {

LevelVerifyResult AsWarnings(LevelVerifyResult result) {
    return {.warningMessages = std::move(result.errorMessages), .errorMessages = {}};
}

// One way along a strip, and the way back.
struct Course {
    PathType end;
    PathType beginning;
    Direction (IPath::*onward)() const;
    Direction (IPath::*back)() const;
};
// Toward the beginning one leaves a tile by its input, and the tile reached must point back by its
// output. The other course swaps both, so one walk serves the two ways.
constexpr Course toTheBeginning{PathType::BEGIN, PathType::END, &IPath::Input, &IPath::Output};
constexpr Course toTheEnd{PathType::END, PathType::BEGIN, &IPath::Output, &IPath::Input};

// Where the strip goes on. None when another strip lies there, whichever way that one points.
Tile* FindNext(Tile& tile, const IPath& path, const Course& course) {
    Tile* const next = tile.Neighbor((path.*course.onward)());
    const IPath* const following = next ? next->GetEntity<IPath>() : nullptr;
    // Meeting a piece of the type where this course starts means that another strip begins there,
    // as when a walk to the end runs into a BEGIN.
    if (!following || following->Type() == PathType::SINGLE || following->Type() == course.beginning) {
        return nullptr;
    }
    return next->Neighbor((following->*course.back)()) == &tile ? next : nullptr;
}

// The walk succeeds on a single piece or on the course's end piece. It fails when the strip breaks
// off, or when it comes back to a tile of this same walk, as in a ring.
bool IsWhole(Tile& start, const Course& course, TileSet& checkedTiles) {
    TileSet walked;
    for (Tile* tile = &start; tile && walked.Add(*tile);) {
        checkedTiles.Add(*tile);
        const IPath& path = *tile->GetEntity<IPath>();
        if (path.Type() == PathType::SINGLE || path.Type() == course.end) return true;
        tile = FindNext(*tile, path, course);
    }
    return false;
}

bool IsBent(const IPath& path) {
    // Input points to the tile before, so a straight piece has its input left and its output
    // right. Input left with output up is bent.
    return path.Type() == PathType::MIDDLE && IsDirection(path.Input()) &&
           path.Output() != Opposite(path.Input());
}

// The macaron dispenser throws one kind, which the level may name.
bool IsThrown(const GameController& controller, const Entity& wanted) {
    return std::ranges::any_of(controller.Tiles(), [&](const Tile* tile) {
        const auto* const dispenser = tile->GetEntity<MissionEntitySpreader>();
        const Entity* const thrown = dispenser ? dispenser->Thrown() : nullptr;
        return thrown && wanted.CompareTo(thrown) == 0;
    });
}

}  // namespace

LevelVerifyResult CustomCreatorVerify::CheckLevel(const GameController& controller) const {
    return AsWarnings(CreatorVerify().CheckLevel(controller));
}

LevelVerifyResult CustomInvisibleTileVerify::CheckLevel(const GameController& controller) const {
    return AsWarnings(InvisibleTileVerify().CheckLevel(controller));
}

void CustomDestroyEntityMissionVerify::VerifyMission(LevelVerifyResult& result,
                                                     const GameController& controller,
                                                     const Mission& mission) const {
    // One matching dispenser anywhere on the board is enough, however many the mission asks for.
    if (IsThrown(controller, *mission.MissionEntity())) return;
    DestroyEntityMissionVerify::VerifyMission(result, controller, mission);
}

LevelVerifyResult CustomRollUpVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    TileSet checkedTiles;
    for (Tile* tile : controller.Tiles()) {
        const IPath* const path = tile->GetEntity<IPath>();
        if (!path) continue;
        // Tested before the skip below, so that a bent piece is reported even when an earlier walk
        // has passed it.
        if (IsBent(*path)) {
            result.AddError(
                fmt::format("[Tile({},{})] RollUp은 직선으로만 그릴 수 있습니다.", tile->X(), tile->Y()));
        }
        if (checkedTiles.Contains(*tile)) continue;
        if (!IsWhole(*tile, toTheBeginning, checkedTiles) || !IsWhole(*tile, toTheEnd, checkedTiles)) {
            result.AddError(
                fmt::format("[Tile({},{})] 끊어진 RollUp 장치가 있습니다.", tile->X(), tile->Y()));
        }
    }
    return result;
}

}  // namespace game
