/*
 * Runs the kinds of flight whose targets are fixed at take-off. Each Run merges spread, asks the
 * controller's strategy for receivers, starts the departure ability and hands one FlyAwayAsync per
 * receiver to the controller, without waiting for the flights. FlyAwayAsync shows the flight if
 * there is a view and then runs the landing ability on the target. When pieces are merged,
 * receivers, colour and carried ability are taken before the pieces are destroyed.
 */
#include "board/abilities/fly_away/fly_away_abilities.h"

#include "board/abilities/fly_away/fly_away_attack_strategy.h"
#include "board/abilities/hit_one_tile_ability.h"
#include "board/abilities/merged_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/tile_lock.h"

namespace board {
namespace {

// That of the piece, or any that the level has.
ColorIndex FlightColor(PlayGameController& controller, const Tile& tile) {
    // Drawn before the piece is looked at, so the call is made for coloured pieces too; moved into
    // the fallback, it would be skipped for them.
    const ColorIndex anyColor = controller.CalculateRandomColor();
    const IColor* const piece = tile.Piece() ? tile.Piece()->As<IColor>() : nullptr;
    return piece ? piece->Color() : anyColor;
}

}  // namespace

bool AbstractFlyAwayAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets);
}

void AbstractFlyAwayAbility::Depart(PlayGameController& controller, std::span<Tile* const> targets) {
    // Started but not awaited, so the flights do not wait for the departure effect to end.
    if (departureAbility) controller.Start(departureAbility->Run(controller, targets));
}

std::vector<Tile*> AbstractFlyAwayAbility::SearchFlyReceiver(PlayGameController& controller, int searchCount,
                                                             std::span<Tile* const> ignoreTiles) {
    IFlyAwayPieceAttackStrategy* const strategy = controller.FlyAwayPieceAttackStrategy();
    // Without a strategy there are no receivers: the callers' loops do nothing, but the rest of
    // their Run still takes place.
    if (!strategy) return {};
    return strategy->GetTargetTilesOrderByPriority(controller, searchCount, ignoreTiles, *this);
}

// The coroutine keeps references while it is suspended, so both tiles and entityAbility have to
// live until the landing.
engine::Task<> AbstractFlyAwayAbility::FlyAwayAsync(PlayGameController& controller, Tile& start, Tile& target,
                                                    ColorIndex color, Ability& entityAbility, int order) {
    if (IPlayGameView* const view = controller.View()) {
        // Both locks end with this block, before the landing ability runs on the same tile.
        // Without a view there is no flight to wait for and the landing follows at once.
        const TileLock drop(target, TileLock::Kind::Drop);
        const TileLock flyAway(target, TileLock::Kind::FlyAway);
        co_await view->OnFlyAway(start, &target, color, entityAbility, order);
    }
    co_await entityAbility.Run(controller, target.AsSpan());
}

engine::Task<> FlyAwayAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    // Spread is merged before the search and the landing, because the scoring of tiles and the hit
    // both depend on HasSpread().
    MergeSpread(targets[0]->CanInfectSpread());
    const ColorIndex color = FlightColor(controller, *targets[0]);
    Depart(controller, targets);
    // All flights of this Run share one landing ability. It is made in the arena because they
    // still refer to it after Run has returned.
    auto* const landing = controller.Arena().Make<HitOneTileAbility>(HasSpread(), HitType::FLY_AWAY);
    int order = 0;
    for (Tile* target : SearchFlyReceiver(controller, flyCount, targets))
        controller.Start(FlyAwayAsync(controller, *targets[0], *target, color, *landing, order++));
    return {};
}

Ability* FlyAwayAbility::Clone(Arena& arena) const {
    // The copy constructor takes over the departure pointer as it is; CloneAbilities then replaces
    // it with a clone in the same arena.
    auto* const copy = arena.Make<FlyAwayAbility>(*this);
    copy->CloneAbilities(arena);
    return copy;
}

engine::Task<> FlyAwayByMergeAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    MergeSpread(MergedPieces::HaveSpread(targets));
    // Receivers and colour are settled while the merged pieces still stand; after Destroy, the
    // colour of the piece could no longer be read from its tile.
    const std::vector<Tile*> receivers = SearchFlyReceiver(controller, flyCount, targets);
    const ColorIndex color = FlightColor(controller, *targets[0]);
    MergedPieces::Destroy(targets);
    Depart(controller, targets[0]->AsSpan());
    int order = 0;
    for (Tile* target : receivers) {
        auto* const landing = controller.Arena().Make<HitOneTileAbility>(HasSpread(), HitType::FLY_AWAY);
        controller.Start(FlyAwayAsync(controller, *targets[0], *target, color, *landing, order++));
    }
    MergedPieces::HitTiles(controller, targets, HasSpread());
    return {};
}

Ability* FlyAwayByMergeAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<FlyAwayByMergeAbility>(*this);
    copy->CloneAbilities(arena);
    return copy;
}

engine::Task<> FlyAwayWithEntityAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    MergeSpread(MergedPieces::HaveSpread(targets));
    const std::vector<Tile*> receivers = SearchFlyReceiver(controller, 1, targets);
    // Needs three targets: the flight starts at the first, the ability comes from the second and
    // the colour is taken with the third.
    Ability& carried = MergedPieces::TakeAbility(controller, *targets[1], HasSpread());
    const ColorIndex color = MergedPieces::TakeColor(carried, *targets[2]);
    MergedPieces::Destroy(targets);
    MergedPieces::HitTiles(controller, targets, HasSpread());
    Depart(controller, targets[0]->AsSpan());
    for (Tile* target : receivers)
        controller.Start(FlyAwayAsync(controller, *targets[0], *target, color, carried, 0));
    return {};
}

// Unlike the base flight, this one hits the target itself before the carried ability fires there.
// It uses this ability after the suspension, so the ability has to outlive the flight.
engine::Task<> FlyAwayWithEntityAbility::FlyAwayAsync(PlayGameController& controller, Tile& start,
                                                      Tile& target, ColorIndex color, Ability& entityAbility,
                                                      int order) {
    if (IPlayGameView* const view = controller.View()) {
        const TileLock lock(target);
        co_await view->OnFlyAway(start, &target, color, entityAbility, order);
    }
    PlayTileExtension::Hit(target, controller, HitType::FLY_AWAY, this, HasSpread());
    co_await entityAbility.Run(controller, target.AsSpan());
}

Ability* FlyAwayWithEntityAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<FlyAwayWithEntityAbility>(*this);
    copy->CloneAbilities(arena);
    return copy;
}

}  // namespace board
