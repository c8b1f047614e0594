#include "game/board/verify/custom_level_verifiers.h"

#include "board/model/controller/game_controller.h"
#include "board/model/grid/tile_set.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/pieces/locks/custom_normal_shade.h"

#include <utility>

#include <fmt/format.h>

namespace game {

using namespace board;

namespace {

LevelVerifyResult AsWarnings(LevelVerifyResult result) {
    return {.warningMessages = std::move(result.errorMessages), .errorMessages = {}};
}

bool LeadsTo(PathType end, Tile& start, Direction (IPath::*next)() const, TileSet& checkedTiles) {
    TileSet walked;
    for (Tile* tile = &start; tile && walked.Add(*tile);) {
        const IPath* const path = tile->GetEntity<IPath>();
        if (!path) return false;
        checkedTiles.Add(*tile);
        if (path->Type() == PathType::SINGLE || path->Type() == end) return true;
        tile = tile->Neighbor((path->*next)());
    }
    return false;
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
    const Entity& wanted = *mission.MissionEntity();
    const bool isSupplied = (wanted.As<CustomMovableBlockerPiece>() || wanted.As<CustomNormalShade>()) &&
                            LevelVerifyUtility::HasEntity(controller, EntityIndex::MISSION_ENTITY_SPREADER);
    if (!isSupplied) DestroyEntityMissionVerify::VerifyMission(result, controller, mission);
}

LevelVerifyResult CustomRollUpVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    TileSet checkedTiles;
    for (Tile* tile : controller.Tiles()) {
        if (!tile->GetEntity<IPath>() || checkedTiles.Contains(*tile)) continue;
        if (!LeadsTo(PathType::BEGIN, *tile, &IPath::Input, checkedTiles) ||
            !LeadsTo(PathType::END, *tile, &IPath::Output, checkedTiles)) {
            result.AddError(
                fmt::format("[Tile({},{})] 끊어진 RollUp 장치가 있습니다.", tile->X(), tile->Y()));
        }
    }
    return result;
}

}  // namespace game
