#include "board/model/rules/mission.h"

#include "board/model/controller/game_controller.h"
#include "engine/core/enum_names.h"

#include <fmt/format.h>

namespace board {

void Mission::MoveToCopy(std::span<Tile* const> copiedTiles) {
    for (Tile*& tile : tiles)
        tile = copiedTiles[static_cast<size_t>(tile->Index())];
}

Entity* Mission::CreateMissionEntity(GameController& controller) const {
    return missionEntity ? missionEntity->Clone(controller.Arena()) : nullptr;
}

int Mission::CompareTo(const Mission* other) const {
    if (!other) return -1;
    if (index != other->index) return static_cast<int>(index) - static_cast<int>(other->index);
    if (!missionEntity) return other->missionEntity ? -1 : 0;
    return missionEntity->CompareTo(other->missionEntity);
}

void Mission::AfterInitialize(GameController& controller, std::span<Tile* const> missionTiles) {
    SetTiles(missionTiles);
    SetInitialGoalCount(GetRemainCount(controller));
}

int Mission::GetTotalScore() const {
    return missionEntity ? missionEntity->GetScore() * initialGoalCount : 0;
}

std::string Mission::ToString() const {
    return fmt::format("(Mission: {}, {})", engine::EnumName(index),
                       missionEntity ? missionEntity->ToString() : "");
}

std::vector<const Entity*> Mission::AchievableEntities() const {
    std::vector<const Entity*> achievable;
    for (const Tile* tile : tiles) {
        for (const Entity* entity : tile->Entities()) {
            if (entity->IsAchievableMission(tile, missionEntity)) achievable.push_back(entity);
        }
    }
    return achievable;
}

}  // namespace board
