/*
 * Lays belts and edits them with the wheel. A drag gives the normal conveyors their types and
 * directions through LayPath; turning an open end can later join two belts, by making both
 * touching ends MIDDLE. Circle conveyors are laid and removed as a ring of four tiles.
 * ConveyorStep starts its walk at END tiles, so a closed belt has to keep one.
 */
#include "board/entities/paths/conveyors.h"

#include "board/entities/editor_wheel.h"
#include "board/model/controller/game_controller.h"

#include <fmt/format.h>

namespace board {
namespace {

// An end never points into its own belt.
Direction TurnBeltEnd(Direction end, Direction inwards, int scrollAmount) {
    const Direction turned = TurnByWheel(end, scrollAmount);
    return turned == inwards ? TurnByWheel(turned, scrollAmount) : turned;
}

// Follows the belt from its begin to the first END. The set of walked tiles stops the walk on a
// ring that has none.
bool IsSameBelt(Tile& headTile, const Tile& tailTile) {
    TileSet walked;
    Tile* tile = &headTile;
    while (tile && tile->Conveyor() && tile->Conveyor()->Type() != PathType::END && walked.Add(*tile))
        tile = tile->NextConveyorTile();
    return tile == &tailTile;
}

}  // namespace

NormalConveyor::NormalConveyor(PathType type, Direction input, Direction output, int targetIndex)
    : EntityKind(EntityIndex::NORMAL_CONVEYOR, type, input, output) {
    Record().targetIndex = targetIndex;
}

void NormalConveyor::SetTargetIndex(GameController& controller, Tile& tile, int scrollAmount) {
    Record().targetIndex = AddScroll(TargetIndex(), scrollAmount, 0);
    controller.OnChangeEntity(tile, *this);
}

void NormalConveyor::RotateConveyorDirection(GameController& controller, Tile& tile, int scrollAmount) {
    Tile* joined = nullptr;
    // The open side alone turns: the input of a begin or the output of an end. Other types keep
    // their directions.
    if (Type() == PathType::BEGIN) {
        SetInput(TurnBeltEnd(Input(), Output(), scrollAmount));
        Tile* const tail = tile.Neighbor(Input());
        if (tail && ConcatConveyor(tile, *tail)) joined = tail;
    } else if (Type() == PathType::END) {
        SetOutput(TurnBeltEnd(Output(), Input(), scrollAmount));
        Tile* const head = tile.Neighbor(Output());
        if (head && ConcatConveyor(*head, tile)) joined = head;
    }
    // Joining has changed the type of the neighbour too, so both tiles are reported.
    if (joined) controller.OnChangeEntity(*joined, *joined->GetEntity(Layer::CONVEYOR));
    controller.OnChangeEntity(tile, *this);
}

bool NormalConveyor::ConcatConveyor(Tile& headTile, Tile& tailTile) {
    IConveyor* const head = headTile.Conveyor();
    IConveyor* const tail = tailTile.Conveyor();
    if (!head || !tail || head->Type() != PathType::BEGIN || tail->Type() != PathType::END) return false;
    // The two have to face each other; lying side by side is not enough.
    if (headTile.PrevConveyorTile() != &tailTile || tailTile.NextConveyorTile() != &headTile) return false;
    // A belt that closes on itself keeps its ends: without them it would never move.
    if (IsSameBelt(headTile, tailTile)) return false;
    head->SetType(PathType::MIDDLE);
    tail->SetType(PathType::MIDDLE);
    return true;
}

void NormalConveyor::Apply(GameController& controller, Tile* tile) {
    if (tile) tile->SetEntity(*Clone(controller.Arena()));
}

void NormalConveyor::DragFinished(GameController& controller, std::span<Tile* const> tiles) {
    // LayPath would make a lone tile SINGLE, so a drag that short leaves the conveyor as it is.
    if (tiles.size() >= 2) SetConveyorDirection(controller, tiles);
}

void NormalConveyor::SetConveyorDirection(GameController& controller, std::span<Tile* const> tiles) {
    for (size_t place = 0; place < tiles.size(); ++place) {
        Entity* const conveyor = tiles[place]->GetEntity(EntityIndex::NORMAL_CONVEYOR);
        // A skipped tile still counts as a place, so the conveyors beside it go on pointing at it.
        if (!conveyor) continue;
        LayPath(*conveyor->As<IPath>(), tiles, place);
        controller.OnChangeEntity(*tiles[place], *conveyor);
    }
}

std::string NormalConveyor::ToString() const {
    return fmt::format("(Conveyor: {}, in:{}, out:{})", Name(Type()), Name(Input()), Name(Output()));
}

void CircleConveyor::Apply(GameController& controller, Tile* tile) {
    if (tile) SetSpinnerConveyor(controller, *tile);
}

void CircleConveyor::UndoApply(GameController&, Tile* tile) {
    while (tile && tile->Conveyor()) {
        // Read before the conveyor is destroyed, since the way on depends on it. The walk ends
        // when the ring leads back to the first tile, which has lost its conveyor by then.
        Tile* const next = tile->NextConveyorTile();
        tile->DestroyEntityForce(Layer());
        tile->ValidatePiece(Layer());
        tile = next;
    }
}

void CircleConveyor::LayRing(GameController& controller, const Tile& tile,
                             const std::array<Coordinate, 4>& ring) const {
    // tileAt dereferences without a check and relies on this test of the far corner.
    if (!controller.GetTile(tile.X() + 1, tile.Y() + 1)) return;
    const auto tileAt = [&](size_t place) -> Tile& {
        const Coordinate offset = ring[place % ring.size()];
        return *controller.GetTile(tile.X() + offset.Column, tile.Y() + offset.Row);
    };
    constexpr std::array types{PathType::BEGIN, PathType::MIDDLE, PathType::MIDDLE, PathType::END};
    for (size_t place = 0; place < ring.size(); ++place) {
        Entity& conveyor = *Clone(controller.Arena());
        IPath& path = *conveyor.As<IPath>();
        path.SetType(types[place]);
        // Adding size - 1 steps back without going below zero: place 0 gives 3. In the clockwise
        // ring the begin on (1, 1) has its input towards (0, 1) and its output towards (1, 0); the
        // end on (0, 1) points back to (1, 1).
        path.SetInput(tileAt(place).GetDirection(tileAt(place + ring.size() - 1)));
        path.SetOutput(tileAt(place).GetDirection(tileAt(place + 1)));
        tileAt(place).SetEntity(conveyor);
    }
}

}  // namespace board
