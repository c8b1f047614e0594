/*
 * Hits a single tile through the same effect path as wider abilities: Run marks the first target
 * as the place of firing, and the callback of ShowAbility delivers the hit. The task that Run
 * returns does not wait for it, so this object must live until the effect has called back.
 */
#include "board/abilities/hit_one_tile_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

namespace board {

engine::Task<> HitOneTileAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    if (targets.empty()) return {};
    SetTileOnActivated(*targets[0]);
    controller.Start(ShowAbility(controller, *this, {}, targets[0]->AsSpan(), TileLock::Kind::Full,
                                 [this, &controller](Tile& tile) {
                                     PlayTileExtension::Hit(tile, controller, hitType, this, HasSpread());
                                 }));
    return {};
}

// CanFireFrom has to refuse empty targets, because the first one is read right after it.
bool HitOneTileAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets) && !targets[0]->HasCreator() && targets[0]->Piece();
}

}  // namespace board
