/*
 * Uses up a strip of linked tiles from its end, and lays or removes such strips in the editor. A
 * hit on a tile before the end is passed on to the end, which turns its predecessor into the new
 * end and is then destroyed. The change record on the new end makes it refuse hits until the
 * former end is gone or the piece is READY again. Input leads back towards the beginning and
 * Output towards the end; all walks rely on these two agreeing between neighbours.
 */
#include "board/entities/paths/roll_up.h"

#include "board/abilities/ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

namespace board {

RollUp::RollUp(PathType type, Direction input, Direction output)
    : EntityKind(EntityIndex::ROLL_UP, Layer::PASS_THROUGH, type, input, output) {
    SetSplashes(Splashes::MatchAndRainbow);
    Answer(Rule::CanPlacePiece, false);
    Answer({Rule::PreventMatch, Rule::PreventSwap, Rule::IsExcludePiece, Rule::CanPassThrough,
            Rule::PreventSpread, Rule::PreventBossMove, Rule::ReactsToDestruction},
           true);
}

RollUp* RollUp::On(const Tile* tile) {
    Entity* const entity = tile ? tile->GetEntity(Layer::PASS_THROUGH) : nullptr;
    return entity ? entity->As<RollUp>() : nullptr;
}

// A walk that is longer than the board has tiles goes round a ring.
int RollUp::WalkToEnd(const GameController& controller, const Tile& tile, Tile*& end) {
    // The tile is looked up again by index because the caller's is const, while the end is handed
    // out for changing.
    Tile* current = controller.GetTile(tile.Index());
    for (int distance = 0; distance < std::ssize(controller.Tiles()); ++distance) {
        const RollUp* const rollUp = On(current);
        if (!rollUp) break;
        if (rollUp->IsLast()) {
            // The end is written only here, so a caller that starts with null still has null when
            // the walk fails.
            end = current;
            return distance;
        }
        current = current->Neighbor(rollUp->Output());
    }
    // No end was reached: the strip breaks off or runs in a ring. A real distance starts at 0,
    // which is the end itself.
    return -1;
}

Tile* RollUp::GetEndRollUpTile(const GameController& controller, Tile& tile) {
    Tile* end = nullptr;
    WalkToEnd(controller, tile, end);
    return end;
}

int RollUp::DistanceFromEnd(const PlayGameController& controller, const Tile& tile) const {
    Tile* end = nullptr;
    return WalkToEnd(controller, tile, end);
}

// -- hits

HitResult RollUp::CheckHit(const IncomingHit& hit) {
    const auto& [controller, tile, hitType, hitAbility] = hit;
    if (HasResistance(hitType, hitAbility) || !IsReady()) return HitResult::NONE;
    // Only an END has a predecessor to promote; a SINGLE is the whole strip and just goes. In a
    // strip A, B, C, a hit on A reaches C, B becomes the END, and C is destroyed.
    if (Type() == PathType::END) {
        AddResistanceFromAbility(tile, hitAbility);
        ChangeEndRollUpTile(controller, tile, *this, hitAbility);
    }
    // Still true after the promotion above, which changes the type of the neighbour and not of
    // this piece.
    if (IsLast()) return {.Changed = true, .Destroyed = true, .PreventHit = true};

    if (Tile* const end = GetEndRollUpTile(controller, tile)) {
        // The hit starts afresh on the end tile, whose own CheckHit does the promotion and the
        // destruction.
        PlayTileExtension::Hit(*end, controller, hitType, hitAbility, false);
    } else {
        foundation::Debugger::Error(fmt::format("The roll-up at ({}, {}) has no end", tile.X(), tile.Y()));
    }
    // The hit has been spent on the end, so the struck tile itself stays.
    return HitResult::PREVENT;
}

bool RollUp::HasResistance(HitType, const board::Ability*) const {
    // A new end resists while its change is pending, or one sweep could take several tiles. If the
    // ability that made it the end hits one tile only, there is no such sweep, and the next hit
    // counts at once.
    return change.isChange && !(change.prevHitAbility && change.prevHitAbility->IsHitOneTile());
}

// Walks back from the tile before the end to the beginning and marks each tile against this
// ability, so that an area hit covering the strip takes one tile and not one for each tile it
// covers.
void RollUp::AddResistanceFromAbility(const Tile& endTile, const board::Ability* hitAbility) const {
    TileSet walked;
    Tile* tile = endTile.Neighbor(Input());
    // The set ends the walk when the inputs lead round in a ring that misses the end tile.
    while (tile && tile != &endTile && walked.Add(*tile)) {
        tile->AddResistanceFromAbility(hitAbility);
        const RollUp* const rollUp = On(tile);
        if (!rollUp || rollUp->Type() == PathType::BEGIN) return;
        tile = tile->Neighbor(rollUp->Input());
    }
}

void RollUp::ChangeEndRollUpTile(PlayGameController& controller, Tile& tile, RollUp& piece,
                                 board::Ability* hitAbility) {
    Tile* const previousTile = tile.Neighbor(piece.Input());
    RollUp* const previous = On(previousTile);
    // With no roll-up before it, the end still goes, but nothing is promoted.
    if (!previous) return;
    previous->ChangeType(*this, hitAbility);
    controller.OnChangeEntity(*previousTile, *previous);
}

void RollUp::ChangeType(RollUp& formerEnd, board::Ability* hitAbility) {
    // The old type is read before it is replaced: a BEGIN is now alone and becomes SINGLE, while
    // one from the middle becomes END.
    SetType(IsFirst() ? PathType::SINGLE : PathType::END);
    change.isChange = true;
    change.destroyed = &formerEnd;
    change.prevHitAbility = hitAbility;
}

bool RollUp::OnDestroyEntity(PlayGameController&, Tile&, Tile&, Entity& destroyedEntity) {
    // Compared by address, so the destruction of some other entity does not lift the resistance
    // early.
    if (&destroyedEntity == change.destroyed) {
        change.isChange = false;
        change.destroyed = nullptr;
    }
    // The roll-up only takes note; it is not destroyed along with the other entity.
    return false;
}

void RollUp::OnMatchStateSet() {
    if (MatchState() != MatchState::READY) return;
    // The second way out of a pending change, which works even if the former end's destruction was
    // not reported to this piece.
    change.isChange = false;
    change.prevHitAbility = nullptr;
}

bool RollUp::IsValidMission(const Tile*, const Entity* missionEntity) const {
    return missionEntity && missionEntity->Index() == Index();
}

// -- the editor

void RollUp::Apply(GameController& controller, Tile* tile) {
    if (!tile) return;
    tile->SetEntity(*Clone(controller.Arena()));
    tile->ValidatePiece(Layer());
}

void RollUp::UndoApply(GameController&, Tile* tile) {
    if (On(tile)) {
        RemoveConnectedRollUps(tile);
    } else if (tile && tile->HasLayer(Layer())) {
        tile->DestroyEntity(Layer());
        tile->ValidatePiece(Layer::PIECE);
    }
}

void RollUp::RemoveConnectedRollUps(Tile* tile) {
    const RollUp* const rollUp = On(tile);
    if (!rollUp) return;
    // The tile is cleared before the neighbours are visited. Otherwise two linked roll-ups would
    // send the walk back and forth without end.
    tile->DestroyEntityForce(rollUp->Layer());
    tile->ValidatePiece(Layer::PIECE);
    // What lies beyond an end is another strip.
    if (!rollUp->IsFirst()) RemoveConnectedRollUps(tile->Neighbor(rollUp->Input()));
    if (!rollUp->IsLast()) RemoveConnectedRollUps(tile->Neighbor(rollUp->Output()));
}

void RollUp::DragFinished(GameController& controller, std::span<Tile* const> tiles) {
    SetRollUpDirection(controller, tiles);
}

void RollUp::SetRollUpDirection(GameController& controller, std::span<Tile* const> tiles) {
    for (size_t place = 0; place < tiles.size(); ++place) {
        if (RollUp* const rollUp = On(tiles[place])) LayPath(*rollUp, tiles, place);
    }
    // Listeners are told in a second pass, when the whole strip has its final types and
    // directions.
    for (Tile* tile : tiles) {
        if (RollUp* const rollUp = On(tile)) controller.OnChangeEntity(*tile, *rollUp);
    }
}

}  // namespace board
