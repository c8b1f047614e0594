/*
 * Carries out a match: each matched tile is hit by a task of its own on the controller, and the
 * selected tile by the task that Run returns. Once that one ends, CheckMakeEntity places the
 * earned entity. The interaction supplies the tiles and the condition, while the spread merged at
 * the start goes into every hit.
 */
#include "board/abilities/match_ability.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/controller/then.h"
#include "board/model/rules/match_condition.h"
#include "board/model/rules/match_interaction.h"

namespace board {

engine::Task<> MatchAbility::Run(PlayGameController& controller, std::span<Tile* const>) {
    MergeSpread(matchInteraction->CanInfectSpread());
    // Each holds its own tile for as long as it is shown, and the match is over with the selected one.
    for (Tile* tile : matchInteraction->MatchedTiles())
        controller.Start(HitMatchedTile(controller, *tile));
    return Then(HitMatchedTile(controller, *matchInteraction->SelectedTile()),
                [this, &controller] { return CheckMakeEntity(controller); });
}

std::vector<Tile*> MatchAbility::CopyTiles() const {
    std::vector<Tile*> tiles{matchInteraction->SelectedTile()};
    std::ranges::copy(matchInteraction->MatchedTiles(), std::back_inserter(tiles));
    return tiles;
}

// Compares addresses, so it finds the very same entity and not an equal one.
bool MatchAbility::HasSplashed(const Entity& entity) const {
    return std::ranges::find(splashed, &entity) != splashed.end();
}

engine::Task<> MatchAbility::HitMatchedTile(PlayGameController& controller, Tile& tile) {
    // The match holds a lock on each of its tiles, so that they splash none of each other.
    const LiftedLocks lifted(tile, 1);
    // These three answers are taken before the validator runs, because the hit may change what
    // stands on the tile and with it the answers.
    const HitType hitType = tile.CanSingleTouchActivation() ? HitType::SINGLE_ACTIVATION : HitType::MATCH;
    const bool canSendSplashHit = tile.CanSendSplashHit();
    const bool preventSpread = tile.PreventSpread();
    DefaultHitValidator validator;
    validator.Validate(tile, controller, hitType, this);
    // Spread is made from what the validator found, and splashes go to the neighbours before the
    // entities of this tile receive their hits. The tile then stays fully locked until those hits
    // have been shown.
    if (tile.CanCreateSpread(HasSpread(), validator.TraverseAllEntities(), preventSpread)) {
        PlayTileExtension::CreateSpread(tile, controller);
    }
    if (canSendSplashHit) PlayTileExtension::SendSplashHit(tile, controller, hitType, tile.Piece(), this);
    return LockWhile(tile, TileLock::Kind::Full,
                     PlayTileExtension::SendHitEntities(tile, controller, validator, hitType));
}

// Nothing is made without a condition, on a tile that cannot take an entity, or when the condition
// yields none.
engine::Task<> MatchAbility::CheckMakeEntity(PlayGameController& controller) {
    Tile& selected = *matchInteraction->SelectedTile();
    const MatchCondition* const condition = matchInteraction->MatchCondition();
    if (!condition || !selected.CanMakeEntity()) return {};
    Entity* const made = condition->MakeEntity(controller, *matchInteraction);
    if (!made) return {};
    // The entity is on the board before it is shown, so a game without a view ends up with the
    // same board and merely skips the wait.
    selected.SetEntity(*made);
    if (!controller.View()) return {};
    return LockWhile(selected, TileLock::Kind::Full, [&] {
        return controller.View()->OnMakeEntity(selected, *made, MakeEntityReason::MATCH);
    });
}

}  // namespace board
