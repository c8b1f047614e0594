#include "board/entities/blockers/durable_blockers.h"

#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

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

void PassThroughBlocker::UndoApply(GameController&, Tile* tile) {
    if (!tile || !tile->HasLayer(Layer::PASS_THROUGH)) return;
    tile->DestroyEntity(Layer::PASS_THROUGH);
    tile->ValidatePiece(Layer::PIECE);
}

PermanentBlockerPiece::PermanentBlockerPiece()
    : EntityKind(EntityIndex::PERMANENT_BLOCKER_PIECE, Mobility::Fixed, Splashes::MatchAndRainbow) {
    Answer(Rule::CanDestroy, false);
}

HitResult PermanentBlockerPiece::CheckHit(const IncomingHit&) {
    return {.Changed = IsReady(), .PreventHit = true};
}

HitMissionBlockerPiece::HitMissionBlockerPiece()
    : EntityKind(EntityIndex::HIT_MISSION_BLOCKER_PIECE, Mobility::Fixed, Splashes::MatchAndRainbow) {}

HitResult HitMissionBlockerPiece::CheckHit(const IncomingHit& hit) {
    if (!IsReady()) return HitResult::PREVENT;
    const auto& missions = hit.controller.Missions();
    const auto mission = std::ranges::find_if(missions, [](const Mission* candidate) {
        return candidate && candidate->MissionEntity() &&
               candidate->MissionEntity()->As<HitMissionBlockerPiece>();
    });
    if (mission == missions.end()) {
        foundation::Debugger::Error(fmt::format("No mission counts the hits of {}", ToString()));
        return HitResult::NONE;
    }
    const int remainCount = (*mission)->GetRemainCount(hit.controller);
    if (remainCount < 1) return HitResult::NONE;
    if (remainCount == 1) {
        for (Tile* tile : hit.controller.Tiles()) {
            Entity* const other = tile->GetEntity<HitMissionBlockerPiece>();
            if (other != this) tile->DestroyEntity(other, HitType::NONE, Ignore::Mission);
        }
    }
    return {.Changed = true, .Destroyed = remainCount == 1, .PreventHit = true};
}

}  // namespace board
