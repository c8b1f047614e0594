/*
 * Runs two pieces that end in an ability set by OnBeforeDestroy. FillColorPiece is driven by
 * Validate, which starts Eat for a fitting piece on the tile above; Eat counts durability down and
 * destroys the piece when nothing is left. Durability and the tile's lock together tell Validate
 * whether a swallow is still under way. ReverseGravityFillPiece only adds a few rules and its own
 * ability.
 */
#include "board/entities/specials/fill_pieces.h"

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/fill_reverse_gravity_ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/tile_lock.h"

#include <array>

namespace board {

FillColorPiece::FillColorPiece(ColorIndex color)
    : EntityKind(EntityIndex::FILL_COLOR_PIECE, Layer::PIECE, color) {
    Answer({Rule::CanMove, Rule::CanPlacePiece}, false);
    Answer({Rule::PreventSwap, Rule::PreventMatch, Rule::PreventSpread}, true);
}

std::span<const EntityIndex> FillColorPiece::CanEatTypes() const {
    using enum EntityIndex;
    // Static, because the returned span only points at the array and must outlive the call.
    static constexpr std::array kinds{NORMAL_PIECE,        TIME_BOMB_PIECE,       MYSTERY_PIECE,
                                      CLIMBER_PIECE,       FOLLOWER_SENDER_PIECE, PLUMETH_PIECE,
                                      ABSORBED_COLOR_PIECE};
    return kinds;
}

void FillColorPiece::Validate(Tile& tile, PlayGameController& controller) {
    if (durability >= 1) {
        // Started and not awaited: Validate returns while the swallow may still be running.
        if (tile.Up() && CanEat(*tile.Up())) controller.Start(Eat(controller, *tile.Up(), tile));
    } else if (!tile.IsLocked() && MatchState() == MatchState::READY) {
        // The last swallow never ended: it failed, or this is a copy that was taken meanwhile.
        PlayTileExtension::DestroyEntityWithAbility(tile, controller, this, HitType::NONE);
    }
}

engine::Task<> FillColorPiece::Eat(PlayGameController& controller, Tile& sourceTile, Tile& tile) {
    // Counted before the first co_await, so a Validate in the meantime sees the new number. From 3
    // the swallows leave 2, 1 and 0, and the third one fills it.
    const bool fillsIt = --durability < 1;
    // Held until the coroutine ends. While a full piece is being finished here, Validate finds the
    // tile locked and does not destroy it a second time.
    const TileLock lock(tile);
    co_await Swallow(controller, sourceTile, tile);
    co_await controller.OnHitEntity(tile, *this, HitType::ABILITY);
    if (fillsIt) {
        co_await PlayTileExtension::DestroyEntityWithAbilityAsync(tile, controller, this, HitType::NONE);
    }
}

void FillColorPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<HitSameColorAbility>(Color()));
}

ReverseGravityFillPiece::ReverseGravityFillPiece(ColorIndex color)
    : EntityKind(EntityIndex::REVERSE_GRAVITY_FILL_PIECE, color) {
    Answer({Rule::CanShuffle, Rule::CanGrow, Rule::CanPropagate}, true);
}

void ReverseGravityFillPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<FillReverseGravityAbility>());
}

}  // namespace board
