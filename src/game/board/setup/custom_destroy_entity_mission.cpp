/*
 * Tells missions of different types apart before the base class compares them, and suppresses
 * spawning for all missions but those whose entity is a LINE_RESISTANCE_PIECE.
 */
#include "game/board/setup/custom_destroy_entity_mission.h"

#include "board/model/grid/entity.h"

namespace game {

int CustomDestroyEntityMission::CompareTo(const board::Mission* other) const {
    const auto* const typed = dynamic_cast<const CustomDestroyEntityMission*>(other);
    if (typed && typed->type != type) return -1;
    return DestroyEntityMission::CompareTo(other);
}

bool CustomDestroyEntityMission::IsSuppressSpawn() const {
    return !MissionEntity() || MissionEntity()->Index() != board::EntityIndex::LINE_RESISTANCE_PIECE;
}

}  // namespace game
