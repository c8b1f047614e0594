/*
 * Decides whether a treasure may drop and which one, both from the same comparison of what the
 * missions still need with what the board holds. Without a shortfall of at least one, nothing
 * drops; with one, either too few treasures on the board or IsDue allows it.
 */
#include "game/board/setup/custom_treasure_spawn_global_setting.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/mission.h"

namespace game {

using namespace board;

namespace {

struct Shortfall {
    const Entity* treasure = nullptr;
    int count = 0;
};

// The first of the greatest.
Shortfall GreatestShortfall(const GameController& controller) {
    Shortfall greatest;
    for (const Mission* mission : controller.Missions()) {
        const Entity* const wanted = mission ? mission->MissionEntity() : nullptr;
        if (!wanted || wanted->Index() != EntityIndex::TREASURE_PIECE) continue;
        const int count = mission->GetRemainCount(controller) - controller.GetEntityCount(*wanted);
        // Needing 5 with 3 on the board is a shortfall of 2; needing 1 with 2 there gives -1. The
        // first treasure mission is therefore taken whatever its count, and the strict comparison
        // keeps the earlier one on a tie.
        if (!greatest.treasure || count > greatest.count) greatest = {wanted, count};
    }
    return greatest;
}

}  // namespace

bool CustomTreasureSpawnGlobalSetting::CanSpawn(PlayGameController& controller) {
    if (!parameter || GreatestShortfall(controller).count < 1) return false;
    const int count = controller.GetEntityCount(EntityIndex::TREASURE_PIECE);
    return count < parameter->minCount || IsDue(count);
}

Entity* CustomTreasureSpawnGlobalSetting::Spawn(PlayGameController& controller) {
    AddSpawnCount();
    const Entity* const treasure = GreatestShortfall(controller).treasure;
    // A clone, so that the mission's own entity stays out of the play on the board.
    return treasure ? treasure->Clone(controller.Arena()) : nullptr;
}

}  // namespace game
