/*
 * Decides whether a creator may make its special kind now, and makes it. CanSpawn goes from the
 * missions' needs through the minimum, the wait and the limits to a random draw; Spawn checks none
 * of this itself. AddSpawnCount records each spawn, and OnStartNewTurn uses that record to restart
 * the wait. OnStartGame has to come first, since it resets the counters and subscribes to the
 * events.
 */
#include "board/level/model/spawn_piece_global_setting.h"

#include "board/model/controller/play_game_controller.h"
#include "foundation/core/subject_manager.h"

#include <algorithm>

namespace board {

SpawnPieceGlobalSetting::SpawnPieceGlobalSetting(const Entity* creatorEntity)
    : GlobalSettingWithParameter(GlobalSettingIndex::SPAWN_PIECE) {
    // With the parameter's other defaults this means one a turn, without a wait, up to 100 on the
    // board.
    parameter->maxCount = 100;
    parameter->spawnCountPerTurn = 1;
    parameter->creatorEntity = creatorEntity;
}

bool SpawnPieceGlobalSetting::IsValidSpawnSetting() const {
    // A minimum is enough by itself, because CanSpawn fills up to it without asking for the
    // per-turn count or the maximum.
    return parameter &&
           (parameter->minCount > 0 || (parameter->spawnCountPerTurn > 0 && parameter->maxCount > 0));
}

bool SpawnPieceGlobalSetting::IsEqual(const GlobalSetting* other) const {
    // A setting without a kind equals nothing, not even itself.
    if (!GlobalSetting::IsEqual(other) || !CreatorEntity()) return false;
    const Entity* const others = static_cast<const SpawnPieceGlobalSetting*>(other)->CreatorEntity();
    return others && others->IsValidCreation(CreatorEntity());
}

void SpawnPieceGlobalSetting::OnStartGame(PlayGameController& controller) {
    spawnedPreviousTurn = false;
    remainTurn = parameter ? parameter->generateInterval : 0;
    spawnCount = 0;
    controller.SubjectManager().SubscribeSubjects(*this);
}

void SpawnPieceGlobalSetting::OnStartNewTurn(PlayGameController&) {
    // With an interval of 3, the turn after a spawn sets 3 and counts down to 2, the next ones to
    // 1 and 0, so the third turn may spawn again. A spawn made to reach the minimum while the wait
    // still runs does not restart it.
    if (spawnedPreviousTurn && remainTurn < 1 && parameter) remainTurn = parameter->generateInterval;
    spawnedPreviousTurn = false;
    --remainTurn;
    spawnCount = 0;
}

bool SpawnPieceGlobalSetting::CanSpawn(PlayGameController& controller) {
    if (!CreatorEntity()) return false;
    const int count = GetEntityCount(controller, *CreatorEntity());
    for (const Mission* mission : controller.Missions()) {
        // As many are on the board as the mission still needs.
        if (mission && mission->IsSuppressSpawn() && mission->IsValid(nullptr, *CreatorEntity()) &&
            count >= mission->GetRemainCount(controller)) {
            return false;
        }
    }
    // Or a blast that takes the new ones, too, would never end.
    if (std::max(count, spawnCount) < parameter->minCount) return true;
    // From here on the minimum is met, so the wait, the share of the board and the probability
    // apply.
    if (!IsDue(count)) return false;

    // At least 1, so that the division is defined on a board without room. With 15 present and 45
    // placeable tiles the share is 0.25, which a maxRate of 0.25 still allows.
    const int places = std::max(count + GetPlaceableTileCount(controller), 1);
    if (static_cast<float>(count) / static_cast<float>(places) > parameter->maxRate) return false;
    return controller.Random().NextDouble() <= static_cast<double>(parameter->spawnProbability);
}

bool SpawnPieceGlobalSetting::IsDue(int count) const {
    return count < parameter->maxCount && remainTurn < 1 && spawnCount < parameter->spawnCountPerTurn;
}

int SpawnPieceGlobalSetting::GetEntityCount(const GameController& controller, const Entity& entity) const {
    // Counting by index lets all entities with that index share one limit; the other way keeps
    // separate counts for display types.
    return entity.SeparateSpawnSettingByDisplayType() ? controller.GetEntityCount(entity)
                                                      : controller.GetEntityCount(entity.Index());
}

int SpawnPieceGlobalSetting::GetPlaceableTileCount(const GameController& controller) const {
    // A tile need not be empty to count: only hidden or locked ones and those with a PreventMatch
    // entity drop out.
    return static_cast<int>(std::ranges::count_if(controller.Tiles(), [](const Tile* tile) {
        return tile->Visible() && !tile->Entities().Any(Rule::PreventMatch) && !tile->HasLock();
    }));
}

Entity* SpawnPieceGlobalSetting::Spawn(PlayGameController& controller) {
    AddSpawnCount();
    // The clone is made in the controller's arena, so the caller must not delete it.
    Entity* const spawned = CreatorEntity()->Clone(controller.Arena());
    spawned->OnCreateInGame(controller);
    return spawned;
}

void SpawnPieceGlobalSetting::AddSpawnCount() {
    spawnedPreviousTurn = true;
    ++spawnCount;
}

}  // namespace board
