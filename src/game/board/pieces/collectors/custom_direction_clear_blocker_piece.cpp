/*
 * Gathers destroyed cubes of one colour into a one-by-two blocker, which then destroys itself with
 * an ability that acts along its direction. OnDestroyEntity claims a cube and starts its flight;
 * Validate lets the flights lower the durability and starts Fire when they report that it is time;
 * OnBeforeDestroy supplies the ability for that destruction. Blockers of one controller share
 * LastCollectedCube, which settles who gets a cube. The editor part turns the piece and rebuilds
 * the tiles that it leaves and enters.
 */
#include "game/board/pieces/collectors/custom_direction_clear_blocker_piece.h"

#include "board/entities/editor_wheel.h"
#include "board/model/controller/play_tile_extension.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/abilities/blockers/custom_direction_clear_ability.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>
#include <memory>

#include <fmt/format.h>

namespace game {

using namespace board;

namespace {

// Every blocker hears of a cube, and only one may have it.
struct LastCollectedCube final : PlayRegistry {
    // The pointer belongs to the board that is being copied, so the copy starts without one.
    std::unique_ptr<PlayRegistry> Clone(BoardCopy&) const override {
        return std::make_unique<LastCollectedCube>();
    }

    // Compared by address and not read through, so the cube need not exist any longer.
    const Entity* cube = nullptr;
};

}  // namespace

CustomDirectionClearBlockerPiece::CustomDirectionClearBlockerPiece(ColorIndex color)
    : EntityKind(EntityIndex::DIRECTION_CLEAR_BLOCKER_PIECE, 0, 1, 2) {
    parameter->color = color;
    SetDirection(Direction::UP);
    SetSplashes(Splashes::None);
    Answer({Rule::PreventGrow, Rule::PreventPropagate, Rule::ReactsToDestruction}, true);
}

bool CustomDirectionClearBlockerPiece::OnDestroyEntity(PlayGameController& controller, Tile& parentTile,
                                                       Tile& destroyedEntityTile, Entity& destroyedEntity) {
    // The piece covers two tiles, and only its root tile answers. With the orders 0, 0 and 1 among
    // collecting blockers, both zeros pass here and the exchange below decides between them.
    if (!IsCubeOf(Color(), destroyedEntity) || !IsRootTile(parentTile) || !flights.HasRoom(*this) ||
        GetMinOrder(controller) != Order()) {
        return false;
    }
    // Notes the cube and yields the one noted before in a single step. The first blocker to ask
    // finds another pointer and starts the flight; the next finds this same cube and leaves it.
    if (std::exchange(controller.Registry<LastCollectedCube>().cube, &destroyedEntity) != &destroyedEntity) {
        controller.Start(flights.Fly(controller, *this, parentTile, destroyedEntityTile, destroyedEntity,
                                     TileLock::Kind::Drop));
    }
    return false;
}

void CustomDirectionClearBlockerPiece::Validate(Tile& tile, PlayGameController& controller) {
    // DecreaseDurability changes state, so the root test must stand before it: otherwise the
    // second tile could lower the durability again.
    if (IsRootTile(tile) && flights.DecreaseDurability(controller, *this, tile))
        controller.Start(Fire(controller, tile));
}

engine::Task<> CustomDirectionClearBlockerPiece::Fire(PlayGameController& controller, Tile& rootTile) {
    // Both locks live in the coroutine and hold until the awaited destruction is over.
    const InputLock inputLock(controller);
    // The turn goes on also when its ray has no tile.
    const TileLock lock(rootTile, TileLock::Kind::Drop);
    co_await PlayTileExtension::DestroyEntityWithAbilityAsync(rootTile, controller, this, HitType::ABILITY);
}

void CustomDirectionClearBlockerPiece::OnBeforeDestroy(PlayGameController& controller) {
    // Made at the last moment, so the ability takes the direction that the piece has when it goes.
    SetAbility(controller.Arena().Make<CustomDirectionClearAbility>(Direction()));
}

// -- the editor

bool CustomDirectionClearBlockerPiece::OnWheelScrollCombination(GameController& controller, Tile& tile,
                                                                int scrollAmount, int keyCode) {
    if (keyCode == 'r') {
        // It may have left the tile under the pointer.
        if (TryRotate(controller, scrollAmount > 0 ? RectTurn::Clockwise : RectTurn::Counterclockwise))
            controller.OnChangeEntity(*controller.GetTile(X(), Y()), *this);
        // The key counts as handled even when no turn fits.
        return true;
    }
    if (keyCode != 'd' && keyCode != 'o') return false;
    if (keyCode == 'd') SetDurability(AddScroll(Durability(), scrollAmount, 1));
    if (keyCode == 'o') SetOrder(AddScroll(Order(), scrollAmount, 0));
    controller.OnChangeEntity(tile, *this);
    return true;
}

bool CustomDirectionClearBlockerPiece::TryRotate(GameController& controller, RectTurn turn) {
    if (!IsOrthogonal(Direction())) {
        foundation::Debugger::Error(fmt::format("Direction={}", Name(Direction())));
        return false;
    }
    // Takes the first turn that lies wholly on the board. MoveTo is reached only then, so a piece
    // that can't turn leaves the tiles as they were.
    for (const TurnedRect& turned : TurnsOf(*this, Direction(), turn)) {
        if (!turned.IsOnBoard(controller)) continue;
        MoveTo(controller, turned);
        return true;
    }
    return false;
}

void CustomDirectionClearBlockerPiece::MoveTo(GameController& controller, const TurnedRect& turned) {
    // The old area is read from the piece, so it must be emptied and refilled before ApplyTo moves
    // the rectangle. The new area is cleared after the refill because the two overlap at the
    // pivot: in the other order a fresh cube would stay there with the piece. After a quarter turn
    // one of the two old tiles keeps its new cube.
    UndoApply(controller, controller.GetTile(X(), Y()));
    for (Tile* tile : controller.GetRectAreaTiles(*this))
        tile->SetEntity(*controller.Arena().Make<CustomNormalPiece>(ColorIndex::RANDOM));
    for (Tile* tile : turned.Tiles(controller))
        tile->DestroyAllEntitiesForce();
    turned.ApplyTo(*this);
    SetDirection(turned.direction);
    controller.GetTile(X(), Y())->SetEntity(*this);
}

}  // namespace game
