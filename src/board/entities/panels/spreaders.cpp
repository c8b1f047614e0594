/*
 * Turns hits on three unbreakable kinds into thrown pieces. CheckHit refuses a hit while the
 * spreader is not ready, otherwise decides whether this one throws, and gives the same answer
 * whether or not anything was thrown. Spread then builds the piece in the controller's arena,
 * lists the tiles to leave out and hands a placing ability to the controller to run. The first two
 * kinds ask the missions what is still missing; the third throws whatever the level setting names,
 * needed or not.
 */
#include "board/entities/panels/spreaders.h"

#include "board/abilities/match_ability.h"
#include "board/abilities/placing/spread_piece_abilities.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/normal_piece.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {
namespace {

constexpr double throwTimeOut = 3;
constexpr HitResult shaken{.Changed = true, .Destroyed = false, .PreventHit = true};

// Nothing is thrown where the player has just tapped.
std::vector<Tile*> MatchedTilesOf(const IncomingHit& hit) {
    const MatchAbility* const match = hit.ability ? hit.ability->AsMatch() : nullptr;
    return match ? match->CopyTiles() : std::vector<Tile*>();
}

const Entity& MakeThrown(PlayGameController& controller, const Entity& entity) {
    // The template serves every throw, so a clone goes through creation and not the template
    // itself.
    Entity& thrown = *entity.Clone(controller.Arena());
    thrown.OnCreateInGame(controller);
    return thrown;
}

// How many more than the board holds the missions for such an entity need; each of it counts for all of them.
template <typename Wanted>
int CountMissing(const GameController& controller, Wanted isWanted) {
    // Starting from 0 means that a surplus comes out as 0 and not as a negative number. The
    // largest gap wins instead of the sum: gaps of 2 and 5 give 5, because five pieces also close
    // the gap of 2.
    int missing = 0;
    for (const Mission* mission : controller.Missions()) {
        const Entity* const entity = mission ? mission->MissionEntity() : nullptr;
        if (!entity || !isWanted(*entity)) continue;
        missing = std::max(missing,
                           mission->GetRemainCount(controller) - controller.GetEntityCountOfMission(*entity));
    }
    return missing;
}

}  // namespace

MissionEntitySpreader::MissionEntitySpreader(const Entity* entity)
    : EntityKind(EntityIndex::MISSION_ENTITY_SPREADER, Mobility::Fixed, Splashes::MatchAndRainbow) {
    parameter->entity = entity;
    Answer(Rule::CanDestroy, false);
}

bool MissionEntitySpreader::CanSpreadable(const GameController& controller) const {
    // Spread uses the thrown entity without a null check and relies on this test having passed.
    if (!Thrown() || Thrown()->Index() == EntityIndex::NONE) return false;
    return CountMissing(controller, [&](const Entity& wanted) { return wanted.CompareTo(Thrown()) == 0; }) >
           0;
}

HitResult MissionEntitySpreader::CheckHit(const IncomingHit& hit) {
    if (!IsReady()) return HitResult::NONE;
    if (CanSpreadable(hit.controller)) Spread(hit);
    return shaken;
}

void MissionEntitySpreader::Spread(const IncomingHit& hit) const {
    PlayGameController& controller = hit.controller;
    const Entity& thrown = MakeThrown(controller, *Thrown());
    std::vector<Tile*> ignored = MatchedTilesOf(hit);
    // Tiles that already hold a piece with the thrown index are left out too, since landing there
    // would add nothing to the count. Only the index is compared here, while CanSpreadable goes by
    // CompareTo.
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(ignored), [&](const Tile* tile) {
        return tile->Piece() && tile->Piece()->Index() == thrown.Index();
    });
    controller.Start(GetSpreadAbility(hit, thrown, ignored).Run(controller, hit.tile.AsSpan()));
}

Ability& MissionEntitySpreader::GetSpreadAbility(const IncomingHit& hit, const Entity& createdEntity,
                                                 std::span<Tile* const> ignoreTiles) const {
    return *hit.controller.Arena().Make<SpreadPieceNearbyAbility>(1, createdEntity, ignoreTiles,
                                                                  throwTimeOut);
}

PermanentNormalPieceSpreader::PermanentNormalPieceSpreader(ColorIndex color)
    : EntityKind(EntityIndex::PERMANENT_NORMAL_PIECE_SPREADER, Mobility::Fixed, Splashes::MatchAndRainbow) {
    parameter->color = color;
    // A virtual call in a constructor would not reach a subclass anyway, so the class is named. A
    // subclass with another maximum gets it in OnCreateAfterLoad.
    durability = PermanentNormalPieceSpreader::DurabilityMax();
    Answer(Rule::CanDestroy, false);
}

bool PermanentNormalPieceSpreader::IsThrownCube(const Entity* entity) const {
    const NormalPiece* const cube = entity ? entity->As<NormalPiece>() : nullptr;
    return cube && parameter && cube->Color() == parameter->color;
}

int PermanentNormalPieceSpreader::GetTotalRemainThrowCount(const GameController& controller) const {
    return CountMissing(controller, [this](const Entity& wanted) { return IsThrownCube(&wanted); });
}

bool PermanentNormalPieceSpreader::IsActive(const PlayGameController& controller) const {
    return GetTotalRemainThrowCount(controller) > 0;
}

HitResult PermanentNormalPieceSpreader::CheckHit(const IncomingHit& hit) {
    if (!IsReady()) return HitResult::NONE;
    SetMatchState(MatchState::HIT);
    // With a maximum of 3 the count goes from 3 to 2 to 1, and the third hit takes it to 0 and
    // throws. It starts over even if no mission needed a cube, so hits are not saved up for later.
    if (--durability < 1) {
        Spread(hit);
        durability = DurabilityMax();
    }
    return shaken;
}

void PermanentNormalPieceSpreader::Spread(const IncomingHit& hit) {
    PlayGameController& controller = hit.controller;
    // With 3 to throw and 2 missing, two cubes go out; with none missing no cube is even made.
    const int count = std::min(ThrowCount(), GetTotalRemainThrowCount(controller));
    NormalPiece* const cube =
        count > 0 ? controller.CreateEntity<NormalPiece>(EntityIndex::NORMAL_PIECE) : nullptr;
    if (!cube) return;
    cube->SetColor(parameter->color);
    cube->OnCreateInGame(controller);
    controller.Start(GetSpreadAbility(controller.Arena(), count, *cube, MatchedTilesOf(hit))
                         .Run(controller, hit.tile.AsSpan()));
}

Ability& PermanentNormalPieceSpreader::GetSpreadAbility(Arena& arena, int throwCount,
                                                        const Entity& createdEntity,
                                                        std::span<Tile* const> ignoreTiles) const {
    return *arena.Make<SpreadPieceRandomAbility>(throwCount, createdEntity, ignoreTiles, throwTimeOut);
}

PermanentPieceSpreader::PermanentPieceSpreader(int width, int height)
    : EntityKind(EntityIndex::PERMANENT_PIECE_SPREADER, Layer::PIECE) {
    SetWidth(width);
    SetHeight(height);
    durability = PermanentPieceSpreader::DURABILITY_MAX();
    SetSplashes(Splashes::MatchAndRainbow);
    Answer({Rule::PreventSwap, Rule::PreventMatch, Rule::PreventSpread}, true);
    Answer({Rule::CanPlacePiece, Rule::CanDestroy}, false);
}

HitResult PermanentPieceSpreader::CheckHit(const IncomingHit& hit) {
    if (!IsReady()) return HitResult::NONE;
    AddResistanceFromAbility(hit.controller, hit.ability);
    SetMatchState(MatchState::HIT);
    // The fourth hit throws, and the count starts again even when the setting is missing, so the
    // error in Spread comes back at every fourth hit.
    if (--durability < 1) {
        Spread(hit);
        durability = DURABILITY_MAX();
    }
    return shaken;
}

void PermanentPieceSpreader::Spread(const IncomingHit& hit) const {
    PlayGameController& controller = hit.controller;
    const auto* const setting =
        controller.GetGlobalSetting<SpreaderGlobalSetting>(GlobalSettingIndex::PIECE_SPREADER);
    if (!setting || !setting->SpreadEntity()) {
        foundation::Debugger::Error(fmt::format(
            "The spreader at ({}, {}) has nothing to throw: the level has no PIECE_SPREADER setting", X(),
            Y()));
        return;
    }
    // DURABILITY_MAX doubles as the number of pieces, so a subclass that overrides it changes both
    // the hits needed and the pieces thrown.
    board::Ability& ability = *controller.Arena().Make<SpreadPieceNearbyAbility>(
        DURABILITY_MAX(), MakeThrown(controller, *setting->SpreadEntity()), MatchedTilesOf(hit),
        throwTimeOut);
    // The spreader can cover several tiles, so the throw starts at its own coordinates and not at
    // whichever of them was hit.
    controller.Start(ability.Run(controller, controller.GetTile(X(), Y())->AsSpan()));
}

}  // namespace board
