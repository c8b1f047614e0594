/*
 * Announces a flight to its target and withdraws it again: through the controller for an entity,
 * by a lock for a bare tile.
 */
#include "board/abilities/fly_away/fly_away_attack_data.h"

#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "board/model/controller/play_game_controller.h"

namespace board {

void FlyAwayAttackData::BeginApproach(PlayGameController& controller) {
    if (target.entity) {
        controller.AddComingFlyAway(*target.entity, *this);
    } else {
        tileLock = TileLock(*target.tile, TileLock::Kind::FlyAway);
    }
}

void FlyAwayAttackData::EndApproach(PlayGameController& controller) {
    if (target.entity) controller.RemoveComingFlyAway(*target.entity, *this);
    tileLock.Release();
}

void FlyAwayAttackData::ChangeTarget(PlayGameController& controller, const FlyAwayTarget& newTarget) {
    // The old target has to be signed off before it is overwritten, because EndApproach finds the
    // entity to remove through target.
    EndApproach(controller);
    target = newTarget;
    BeginApproach(controller);
}

void FlyAwayAttackData::OnDestroyEntity(PlayGameController& controller) {
    ability.OnDestroyEntity(controller, *this);
}

}  // namespace board
