/*
 * These blockers differ mainly in the mobility, splashes and shield that their constructors pass
 * on, while the durable base counts the layers. Two have no layers and answer hits themselves:
 * PermanentBlockerPiece reports a change but no destruction, and HitMissionBlockerPiece reads from
 * the missions how many hits it still has to take.
 */
#include "board/entities/blockers/durable_blockers.h"

#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board {

FixedBlockerPiece::FixedBlockerPiece(int durability)
    : EntityKind(EntityIndex::FIXED_BLOCKER_PIECE, Mobility::Fixed, Splashes::MatchAndRainbow, durability) {}

FixedSpecialBlockerPiece::FixedSpecialBlockerPiece(int durability)
    : EntityKind(EntityIndex::FIXED_SPECIAL_BLOCKER_PIECE, Mobility::Fixed, Splashes::None, durability) {}

MixedBlockerPiece::MixedBlockerPiece(int durability)
    : EntityKind(EntityIndex::MIXED_BLOCKER_PIECE, Mobility::FixedButSwappable, Splashes::None, durability) {}

MovableBlockerPiece::MovableBlockerPiece(int durability, bool canSplashRainbow)
    : EntityKind(EntityIndex::MOVABLE_BLOCKER_PIECE, Mobility::Falls,
                 canSplashRainbow ? Splashes::MatchAndRainbow : Splashes::Match, durability) {
    SetShield(Shield::Never);
}

MovableSpecialBlockerPiece::MovableSpecialBlockerPiece(int durability)
    : EntityKind(EntityIndex::MOVABLE_SPECIAL_BLOCKER_PIECE, Mobility::Falls, Splashes::None, durability) {
    Answer(Rule::PreventShuffle, true);
    SetShield(Shield::Never);
}

// With the DurabilityMax of 1 given here, 3 becomes 1 and -2 becomes 0. A subclass that overrides
// DurabilityMax moves the upper limit.
void MovableSpecialBlockerPiece::SetDurability(int durability) {
    EntityKind::SetDurability(std::clamp(durability, 0, DurabilityMax()));
}

PassThroughBlocker::PassThroughBlocker(int durability)
    : EntityKind(EntityIndex::PASS_THROUGH_BLOCKER, Layer::PASS_THROUGH, DurabilityParameter(durability)) {
    Answer({Rule::CanMove, Rule::CanPlacePiece}, false);
    Answer({Rule::PreventSwap, Rule::PreventMatch, Rule::PreventSpread, Rule::CanPassThrough,
            Rule::IsExcludePiece},
           true);
    SetSplashes(Splashes::MatchAndRainbow);
}

// The layer goes before the piece layer is validated, so that the check sees the tile without this
// blocker.
void PassThroughBlocker::UndoApply(GameController&, Tile* tile) {
    if (!tile || !tile->HasLayer(Layer::PASS_THROUGH)) return;
    tile->DestroyEntity(Layer::PASS_THROUGH);
    tile->ValidatePiece(Layer::PIECE);
}

PermanentBlockerPiece::PermanentBlockerPiece()
    : EntityKind(EntityIndex::PERMANENT_BLOCKER_PIECE, Mobility::Fixed, Splashes::MatchAndRainbow) {
    Answer(Rule::CanDestroy, false);
}

// Destroyed stays false, and PreventHit is set even when the piece is not ready.
HitResult PermanentBlockerPiece::CheckHit(const IncomingHit&) {
    return {.Changed = IsReady(), .PreventHit = true};
}

HitMissionBlockerPiece::HitMissionBlockerPiece()
    : EntityKind(EntityIndex::HIT_MISSION_BLOCKER_PIECE, Mobility::Fixed, Splashes::MatchAndRainbow) {}

HitResult HitMissionBlockerPiece::CheckHit(const IncomingHit& hit) {
    if (!IsReady()) return HitResult::PREVENT;
    const auto& missions = hit.controller.Missions();
    // A finished mission no longer counts a piece, even one of the right kind. Empty entries in
    // the list are passed over.
    const auto isCountedBy = [&](const Mission* mission, const Tile& tile, const Entity& entity) {
        return mission && mission->GetRemainCount(hit.controller) > 0 && mission->IsValid(&tile, entity);
    };
    // The largest remainder is taken, not the sum, because one hit counts for several missions at
    // once. With 3 and 1 left the result is 3, so this hit changes the piece and it stays.
    int wantedHits = 0;
    for (const Mission* mission : missions) {
        if (isCountedBy(mission, hit.tile, *this))
            wantedHits = std::max(wantedHits, mission->GetRemainCount(hit.controller));
    }
    // No open mission wants this piece, so the hit has no effect on it. Unlike the case above for
    // a piece that is not ready, this returns NONE and not PREVENT.
    if (wantedHits < 1) return HitResult::NONE;
    if (wantedHits > 1) return {.Changed = true, .PreventHit = true};

    // This hit completes every goal that counts this one, and the others go too, but for those that another
    // goal still needs.
    const auto isNeeded = [&](const Tile& tile, const Entity& other) {
        // A mission that also counts this piece has exactly 1 left here and is met by this very
        // hit. So just a mission that counts the other piece and not this one can keep the other.
        return std::ranges::any_of(missions, [&](const Mission* mission) {
            return isCountedBy(mission, tile, other) && !isCountedBy(mission, hit.tile, *this);
        });
    };
    for (Tile* tile : hit.controller.Tiles()) {
        // This piece is left out because the returned result destroys it. The others go with
        // Ignore::Mission, as they took no hit that a mission should count.
        Entity* const other = tile->GetEntity<HitMissionBlockerPiece>();
        if (other && other != this && !isNeeded(*tile, *other))
            tile->DestroyEntity(other, HitType::NONE, Ignore::Mission);
    }
    return {.Changed = true, .Destroyed = true, .PreventHit = true};
}

}  // namespace board
