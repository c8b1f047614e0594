/*
 * Gives each kind of rectangular blocker its own way to take hits and to end. Most are worn by the
 * shared durable base and, when they break, put an ability on themselves with SetAbility, built
 * from their position, size or colour at that time. The last two kinds replace the base's CheckHit
 * altogether: they report a change without destruction and call CloseTo themselves. Constructor
 * bodies run after the base's, so what they set there replaces the defaults for splashes, shield
 * and rules.
 */
#include "board/entities/blockers/rect_blockers.h"

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/multi_ability.h"
#include "board/abilities/placing/spread_piece_abilities.h"
#include "board/abilities/tile_search_utility.h"
#include "board/entities/blockers/firing_blockers.h"
#include "board/model/controller/board_copy.h"
#include "board/model/controller/play_game_controller.h"

namespace board {

FixedSpecialRectBlockerPiece::FixedSpecialRectBlockerPiece(int durability, int durabilityMax, int width,
                                                           int height)
    : EntityKind(EntityIndex::FIXED_SPECIAL_RECT_BLOCKER_PIECE, durability, durabilityMax, width, height) {
    // Replaces the MatchAndRainbow that RectPiece's constructor has set, so this has to stay in
    // the body.
    SetSplashes(Splashes::None);
}

DestroyWithShadeBlockerPiece::DestroyWithShadeBlockerPiece(int durability, int durabilityMax, int width,
                                                           int height)
    : EntityKind(EntityIndex::DESTROY_WITH_SHADE_BLOCKER_PIECE, durability, durabilityMax, width, height) {}

void DestroyWithShadeBlockerPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(CreateAbility(controller));
}

Ability* DestroyWithShadeBlockerPiece::CreateAbility(PlayGameController& controller) const {
    return CreateShadeAbility(controller, GetAffectedTiles(controller));
}

std::vector<Tile*> DestroyWithShadeBlockerPiece::GetAffectedTiles(
    const PlayGameController& controller) const {
    std::vector<Tile*> tiles;
    // The 1 is the margin around the rectangle: a piece of 2 by 2 reaches over up to 4 by 4 tiles.
    TileSearchUtility::FindSquareTiles(controller, tiles, 1, X(), Y(), Width(), Height());
    return tiles;
}

DestroyWithSpreadTreasurePiece::DestroyWithSpreadTreasurePiece(int durability, int durabilityMax, int width,
                                                               int height)
    : EntityKind(EntityIndex::DESTROY_WITH_SPREAD_TREASURE_PIECE, durability, durabilityMax, width, height) {}

void DestroyWithSpreadTreasurePiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(GetSpreadAbility(controller));
}

Ability* DestroyWithSpreadTreasurePiece::GetSpreadAbility(PlayGameController& controller) const {
    const Entity* const treasure = CreateTreasure(controller);
    // Without treasure the ability is null, and the piece breaks without throwing anything.
    if (!treasure) return nullptr;
    return controller.Arena().Make<SpreadTreasurePieceAbility>(SpreadCount(), *treasure,
                                                               std::span<Tile* const>(), spreadSeconds);
}

Entity* DestroyWithSpreadTreasurePiece::CreateTreasure(PlayGameController& controller) {
    Entity* const treasure = controller.CreateNeededEntity(EntityIndex::TREASURE_PIECE);
    if (treasure) treasure->OnCreateInGame(controller);
    return treasure;
}

// The one durability is also passed as the limit, but this class's SetDurability goes past the
// clamp, so a level's higher value holds.
ChangeColorBlockerPiece::ChangeColorBlockerPiece(ColorIndex color, int durability, int width, int height)
    : EntityKind(EntityIndex::CHANGE_COLOR_BLOCKER_PIECE, durability, durability, width, height) {
    parameter->color = color;
}

HitResult ChangeColorBlockerPiece::SplashHit(PlayGameController& controller, Tile& caller, HitType hitType,
                                             Entity* hitEntity, Tile& parentTile,
                                             board::Ability* hitAbility) {
    // A splash without an entity, or from one that has no colour, wears nothing. The comparison
    // needs Color(), since GetColor() answers NONE for this piece.
    const IColor* const colored = hitEntity ? hitEntity->As<IColor>() : nullptr;
    if (!colored || colored->Color() != Color()) return HitResult::NONE;
    return EntityKind::SplashHit(controller, caller, hitType, hitEntity, parentTile, hitAbility);
}

void ChangeColorBlockerPiece::OnBeforeDestroy(PlayGameController& controller) {
    // Only a piece that is worn out hits its colour; one removed with durability left gets no
    // ability here.
    if (Durability() < 1) SetAbility(controller.Arena().Make<HitSameColorAbility>(Color()));
}

void ChangeColorBlockerPiece::OnCreateInGame(PlayGameController& controller) {
    EntityKind::OnCreateInGame(controller);
    InitColor(controller);
}

void ChangeColorBlockerPiece::InitColor(PlayGameController& controller) {
    // Replaces nothing but RANDOM, so a colour that the level has fixed is kept. Both ways of
    // creation come through here.
    if (Color() == ColorIndex::RANDOM) SetColor(controller.CalculateRandomColor());
}

bool ChangeColorBlockerPiece::OnChangeTurn(PlayGameController& controller) {
    // This does not ask whether the colour was fixed or drawn, so a fixed one holds only until the
    // first change of turn.
    SetColor(controller.CalculateRandomColor(std::array{Color()}));
    return true;
}

HitAllPiece::HitAllPiece(int durability, int maxDurability, int width, int height)
    : EntityKind(EntityIndex::HIT_ALL_PIECE, durability, width, height), maxDurability(maxDurability) {
    // Overrides the WhenWorn that DurableRectPiece's constructor has set.
    SetShield(Shield::Always);
}

void HitAllPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<HitAllAbility>());
}

SpinHitPiece::SpinHitPiece(int durability, int maxDurability, int width, int height)
    : EntityKind(EntityIndex::SPIN_HIT_PIECE, durability, width, height), maxDurability(maxDurability) {}

bool SpinHitPiece::PreventMultiHitByAbility(const board::Ability* hitAbility) const {
    // CloseTo asks this before it adds resistance. A match gets false, so it may count again
    // through another tile of the piece, while other abilities are closed out after their first
    // counting hit.
    return !hitAbility || !hitAbility->AsMatch();
}

HitResult SpinHitPiece::CheckHit(const IncomingHit& hit) {
    const HitResult result = EntityKind::CheckHit(hit);
    // The ability is made only by the hit that destroys the piece; earlier ones just wear it.
    if (!result.Destroyed) return result;
    Arena& arena = hit.controller.Arena();
    const auto ring = [&]() -> board::Ability* {
        return arena.Make<RemoveAroundRectAbility>(X(), Y(), Width(), Height(), 2,
                                                   FindSquareOption::ExcludeCenter);
    };
    // Each call of ring makes an ability of its own, and the two together give the double hit.
    // Around a piece of 2 by 2 the reach of 2 spans 6 by 6 tiles, which leaves 32 without the
    // piece itself.
    SetAbility(arena.Make<MultiAbility>(std::vector{ring(), ring()}));
    return result;
}

PermanentRechargeableBlockerPiece::PermanentRechargeableBlockerPiece(int width, int height, int durability,
                                                                     int rechargeCount)
    : EntityKind(EntityIndex::PERMANENT_RECHARGEABLE_BLOCKER_PIECE, durability, width, height),
      initialDurability(durability) {
    SetRechargeCount(rechargeCount);
    Answer(Rule::PreventGrow, true);
    Answer(Rule::CanDestroy, false);
}

// With durability 2 and one recharge, the second hit brings it to 0 and recharges it to 2, and the
// fourth finds no recharge left and expires it. The fifth returns NONE. The base's CheckHit is not
// called, as wear here must not lead to destruction.
HitResult PermanentRechargeableBlockerPiece::CheckHit(const IncomingHit& hit) {
    // Asked before expiry, so a piece that is not ready stops the hit even when it has expired.
    if (!IsReady()) return HitResult::PREVENT;
    if (isExpired) return HitResult::NONE;
    CloseTo(hit);
    SetDurability(Durability() - 1);
    if (Durability() < 1 && RechargeCount() < 1) {
        isExpired = true;
        ++durabilityOverCount;
    } else {
        // Reached after every counted hit but the last; Recharge itself does nothing while
        // durability is left.
        Recharge();
    }
    return {.Changed = true, .PreventHit = true};
}

void PermanentRechargeableBlockerPiece::Recharge() {
    // Both conditions matter: without the second, a call on a piece still in use would spend a
    // recharge early.
    if (RechargeCount() < 1 || Durability() > 0) return;
    SetRechargeCount(RechargeCount() - 1);
    SetDurability(initialDurability);
    ++durabilityOverCount;
}

bool PermanentRechargeableBlockerPiece::OnWheelScrollCombination(GameController& controller, Tile& tile,
                                                                 int scrollAmount, int keyCode) {
    if (keyCode != 'r') return false;
    // A negative scroll takes recharges away, and the setter stops at 0.
    SetRechargeCount(RechargeCount() + scrollAmount);
    controller.OnChangeEntity(tile, *this);
    return true;
}

CollectMissionPiece::CollectMissionPiece(const board::Mission& missionPattern, int width, int height)
    : EntityKind(EntityIndex::COLLECT_MISSION_PIECE, width, height), missionPattern(&missionPattern) {}

void CollectMissionPiece::InitializeAfterCreateEntity(GameController& controller, Tile& tile) {
    EntityKind::InitializeAfterCreateEntity(controller, tile);
    const Entity* const wanted = missionPattern->MissionEntity();
    // The pattern belongs to the initializer, so the level's own mission is looked up by the kind
    // of mission and the kind of its entity. The first that fits is taken. A pattern without an
    // entity fits none, and then CheckHit stops each hit without counting it.
    const auto found = std::ranges::find_if(controller.Missions(), [&](const board::Mission* candidate) {
        return candidate && candidate->Index() == missionPattern->Index() && wanted &&
               candidate->MissionEntity() && candidate->MissionEntity()->Index() == wanted->Index();
    });
    mission = found == controller.Missions().end() ? nullptr : *found;
}

void CollectMissionPiece::MoveToCopy(BoardCopy& copy) {
    // The pointer leads to a mission of the board that was copied; it must be exchanged for the
    // copy's, or hits on the copy would use the other board's mission. The pattern stays as it is.
    mission = copy.Of(mission);
}

HitResult CollectMissionPiece::CheckHit(const IncomingHit& hit) {
    if (!IsReady() || !mission) return HitResult::PREVENT;
    // Comes before the count is sent, so that one blast over several tiles of the piece counts
    // once.
    CloseTo(hit);
    // A copy of the mission's entity, which all plays share: what counts for a mission is told so.
    hit.controller.SendHitEntity(*GetOriginTile(hit.controller),
                                 *mission->CreateMissionEntity(hit.controller), HitType::NONE);
    return {.Changed = true, .PreventHit = true};
}

}  // namespace board
