/*
 * Launches fly-aways and lands each one where its target stands by then. Run asks the strategy for
 * targets and starts one FlyAwayAsync for each, which marks the approach, waits for the view and
 * then runs the landing ability. If a target is destroyed, OnDestroyEntity gives the flight
 * another. The two merge abilities first take what they need from the merged pieces, then destroy
 * them and start a new DynamicFlyAwayAbility from the first tile. Flights outlast the Run that
 * started them, so their data lives in the controller's arena.
 */
#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"

#include "board/abilities/fly_away/dynamic_fly_away_attack_strategy.h"
#include "board/abilities/hit_one_tile_ability.h"
#include "board/abilities/merged_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/capabilities.h"
#include "engine/core/scope_guards.h"

#include <algorithm>
#include <stdexcept>

namespace board {

// -- one fly-away piece

engine::Task<> DynamicFlyAwayAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    MergeSpread(targets[0]->CanInfectSpread());
    if (departureAbility) controller.Start(departureAbility->Run(controller, targets));
    // Made after MergeSpread, as the spread is handed over here by value. It is kept in the field,
    // so all flights of this ability share it.
    if (!landAbility) {
        landAbility = controller.Arena().Make<HitOneTileAbility>(HasSpread(), HitType::FLY_AWAY);
    }
    int order = 0;
    // The tiles that it fires from are passed as the ones to ignore in the search.
    for (const FlyAwayTarget& target : SearchFlyReceiver(controller, flyCount, targets)) {
        // Each flight has its own data, since FlyAwayAsync holds it by reference after this loop
        // has moved on. Three targets give the view the orders 0, 1 and 2.
        auto* const flight = controller.Arena().Make<FlyAwayAttackData>(*this, targets[0], target);
        controller.Start(FlyAwayAsync(controller, *flight, order++));
    }
    return {};
}

bool DynamicFlyAwayAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets);
}

Ability* DynamicFlyAwayAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<DynamicFlyAwayAbility>(*this);
    // The copy constructor copies only the pointers, so the abilities behind them have to be
    // cloned as well.
    copy->CloneAbilities(arena);
    return copy;
}

void DynamicFlyAwayAbility::CloneAbilities(Arena& arena) {
    departureAbility = Ability::CloneIfAny(departureAbility, arena);
    landAbility = Ability::CloneIfAny(landAbility, arena);
}

std::vector<FlyAwayTarget> DynamicFlyAwayAbility::SearchFlyReceiver(PlayGameController& controller,
                                                                    int searchCount,
                                                                    std::span<Tile* const> ignoreTiles) {
    IFlyAwayPieceAttackStrategy* const strategy = controller.FlyAwayPieceAttackStrategy();
    DynamicFlyAwayAttackStrategy* const dynamic = strategy ? strategy->AsDynamic() : nullptr;
    // Covers both a missing strategy and one of another kind, as neither can supply targets that
    // change in flight.
    if (!dynamic) {
        throw std::logic_error(
            "DynamicFlyAwayAbility를 사용하려면 Initializer.FlyAwayPieceAttackStrategy가 "
            "DynamicFlyAwayAttackStrategy이여야 합니다.");
    }
    return dynamic->GetDynamicFlyAwayData(controller, searchCount, ignoreTiles, *this);
}

engine::Task<> DynamicFlyAwayAbility::FlyAwayAsync(PlayGameController& controller, FlyAwayAttackData& flight,
                                                   int order) {
    {
        flight.BeginApproach(controller);
        // The inner block ends before the landing, so the approach is over when the landing
        // ability runs. The guard also ends it if waiting for the view throws. Without a view, the
        // approach ends at once and the landing follows.
        const engine::ScopeExit approach([&] { flight.EndApproach(controller); });
        if (IPlayGameView* const view = controller.View()) {
            co_await view->OnDynamicFlyAway(flight, order);
        }
    }
    co_await OnLandTarget(controller, flight);
}

engine::Task<> DynamicFlyAwayAbility::OnLandTarget(PlayGameController& controller,
                                                   const FlyAwayAttackData& flight) {
    // Looks the tile up only now, so a target that moved during the flight is hit where it has
    // come to.
    return landAbility->Run(controller, GetCurrentTargetTile(controller, flight).AsSpan());
}

Tile& DynamicFlyAwayAbility::GetCurrentTargetTile(PlayGameController& controller,
                                                  const FlyAwayAttackData& flight) {
    // A flight without a target entity skips the search and keeps its tile.
    if (const Entity* const entity = flight.TargetEntity()) {
        for (Tile* tile : controller.PlayingTiles()) {
            if (tile->HasEntity(*entity)) return *tile;
        }
    }
    return flight.TargetTile();
}

void DynamicFlyAwayAbility::OnDestroyEntity(PlayGameController& controller, FlyAwayAttackData& flight) {
    // Asks for a single replacement and, unlike the launch, ignores no tiles.
    const std::vector<FlyAwayTarget> found = SearchFlyReceiver(controller, 1, {});
    // If nothing is found, the flight keeps its tile but loses its entity, so that it still lands
    // there instead of looking for something that is gone.
    flight.ChangeTarget(controller,
                        found.empty() ? FlyAwayTarget{&flight.TargetTile(), nullptr} : found.front());
    // Told after the change, so the view reads the new target from the flight.
    if (IPlayGameView* const view = controller.View()) view->OnDynamicFlyAwayChangeTarget(flight);
}

// -- merges

engine::Task<> DynamicFlyAwayByMergeAbility::Run(PlayGameController& controller,
                                                 std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    // Has to come before Destroy, because the spread is read from the merged tiles while their
    // pieces are there.
    MergeSpread(MergedPieces::HaveSpread(targets));
    MergedPieces::Destroy(targets);
    // Only the first tile is the start; the other merged tiles are not passed on as targets.
    const std::span<Tile* const> start = targets[0]->AsSpan();
    if (departureAbility) controller.Start(departureAbility->Run(controller, start));
    controller.Start(CreateAbility(controller.Arena()).Run(controller, start));
    // Comes after the start of the flights, whereas DynamicFlyAwayWithEntityAbility hits the
    // merged tiles first.
    MergedPieces::HitTiles(controller, targets, HasSpread());
    return {};
}

DynamicFlyAwayAbility& DynamicFlyAwayByMergeAbility::CreateAbility(Arena& arena) const {
    // Gets no departure ability, since Run has already started it and it would fire twice. A null
    // landing ability is allowed: the new ability then makes its own.
    return *arena.Make<DynamicFlyAwayAbility>(flyCount, nullptr, landAbility);
}

bool DynamicFlyAwayByMergeAbility::CanUseAbility(PlayGameController& controller,
                                                 std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets);
}

Ability* DynamicFlyAwayByMergeAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<DynamicFlyAwayByMergeAbility>(*this);
    // Replaces the pointers that the copy constructor took over, so the copy does not share them.
    copy->departureAbility = Ability::CloneIfAny(departureAbility, arena);
    copy->landAbility = Ability::CloneIfAny(landAbility, arena);
    return copy;
}

engine::Task<> DynamicFlyAwayWithEntityAbility::Run(PlayGameController& controller,
                                                    std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    MergeSpread(MergedPieces::HaveSpread(targets));
    // The second tile supplies the ability to carry and the third its colour. Both are taken
    // before Destroy removes the pieces.
    Ability& carried = MergedPieces::TakeAbility(controller, *targets[1], HasSpread());
    MergedPieces::TakeColor(carried, *targets[2]);
    MergedPieces::Destroy(targets);
    MergedPieces::HitTiles(controller, targets, HasSpread());
    const std::span<Tile* const> start = targets[0]->AsSpan();
    if (departureAbility) controller.Start(departureAbility->Run(controller, start));
    controller.Start(CreateAbility(controller.Arena(), carried).Run(controller, start));
    return {};
}

DynamicFlyAwayAbility& DynamicFlyAwayWithEntityAbility::CreateAbility(Arena& arena,
                                                                      Ability& landAbility) const {
    // One flight is enough, as it carries the whole ability to the place where it lands.
    return *arena.Make<DynamicFlyAwayAbility>(1, nullptr, &landAbility);
}

bool DynamicFlyAwayWithEntityAbility::CanUseAbility(PlayGameController& controller,
                                                    std::span<Tile* const> targets) {
    // Run reads targets[0] to targets[2] without checking, so fewer than three must be refused
    // here.
    return targets.size() >= 3 && CanFireFrom(controller, targets);
}

Ability* DynamicFlyAwayWithEntityAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<DynamicFlyAwayWithEntityAbility>(*this);
    copy->departureAbility = Ability::CloneIfAny(departureAbility, arena);
    return copy;
}

}  // namespace board
