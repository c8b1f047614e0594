#pragma once

#include "board/level/recordcodec/record.h"
#include "board/model/grid/direction.h"
#include "board/model/grid/entity_index.h"
#include "board/model/rules/global_setting.h"
#include "board/model/rules/mission.h"

#include <optional>
#include <string>
#include <vector>

// A level as its file holds it, the same for the binary and the JSON form. The parameters in it are still in
// the form of the file: what they mean depends on the kind that they belong to.

namespace board {

using StoredParameter = std::optional<std::string>;

struct EntityData {
    bool operator==(const EntityData&) const = default;

    EntityIndex index = EntityIndex{};
    int32_t displayType = 0;
    StoredParameter extraParameter;
};

struct MissionData {
    MissionIndex missionIndex = MissionIndex::NONE;
    std::optional<EntityData> entityData;
    StoredParameter extraParameter;
};

struct GlobalSettingData {
    GlobalSettingIndex index = GlobalSettingIndex{};
    StoredParameter extraParameter;
};

struct TileData {
    bool operator==(const TileData&) const = default;

    bool visible = false;
    bool canPassThroughPiece = false;
    std::optional<std::vector<Direction>> dropDirections;
    // The older form, for tiles without a list.
    Direction dropDirection = Direction::DOWN;
    std::optional<std::vector<EntityData>> entities;
};

struct LevelData {
    std::string ToString() const;

    int32_t width = 0;
    int32_t height = 0;
    // Row by row from the lower left. One that is none stays as the game makes a new tile.
    std::optional<std::vector<std::optional<TileData>>> tiles;
    int32_t allowedMove = 0;
    std::optional<std::vector<MissionData>> missions;
    std::optional<std::vector<GlobalSettingData>> globalSettings;
    std::optional<std::string> author;
    // What the designer notes about the level. Only JSON levels have one.
    std::optional<std::string> description;
};

constexpr bool IsStorable(Direction direction) {
    return IsDirection(direction) || direction == Direction::NONE;
}

void Fields(auto& archive, EntityData& entity) {
    archive("index", entity.index);
    archive("displayType", entity.displayType);
    archive("extraParameter", entity.extraParameter);
}

void Fields(auto& archive, MissionData& mission) {
    archive("missionIndex", mission.missionIndex);
    archive("entityData", mission.entityData);
    archive("extraParameter", mission.extraParameter);
}

void Fields(auto& archive, GlobalSettingData& setting) {
    archive("index", setting.index);
    archive("extraParameter", setting.extraParameter);
}

template <typename Archive>
void Fields(Archive& archive, TileData& tile) {
    archive("visible", tile.visible);
    archive("canPassThroughPiece", tile.canPassThroughPiece);
    archive("dropDirections", tile.dropDirections);
    if constexpr (!Archive::isBinary) archive("dropDirection", tile.dropDirection);
    archive("entities", tile.entities);
}

template <typename Archive>
void Fields(Archive& archive, LevelData& level) {
    archive("width", level.width);
    archive("height", level.height);
    archive("tiles", level.tiles);
    archive("allowedMove", level.allowedMove);
    archive("missions", level.missions);
    archive("globalSettings", level.globalSettings);
    archive("author", level.author);
    if constexpr (!Archive::isBinary) archive("description", level.description);
}

}  // namespace board
