#include "board/model/rules/mission.h"

#include "board/model/controller/game_controller.h"

#include <fmt/format.h>

namespace board {
namespace {

const char* Name(MissionIndex index) {
    switch (index) {
        case MissionIndex::NONE:
            return "NONE";
        case MissionIndex::DESTROY_ENTITY:
            return "DESTROY_ENTITY";
        case MissionIndex::ELIMINATE_ENTITY:
            return "ELIMINATE_ENTITY";
        case MissionIndex::HIT_ENTITY:
            return "HIT_ENTITY";
        case MissionIndex::FILL_ENTITY:
            return "FILL_ENTITY";
        case MissionIndex::ELIMINATE_DURABILITY_ENTITY:
            return "ELIMINATE_DURABILITY_ENTITY";
        case MissionIndex::MERGE_SPECIAL_PIECE:
            return "MERGE_SPECIAL_PIECE";
        case MissionIndex::REACH_TO_SCORE:
            return "REACH_TO_SCORE";
    }
    return "?";
}

}  // namespace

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
    return fmt::format("(Mission: {}, {})", Name(index), missionEntity ? missionEntity->ToString() : "");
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
