/*
 * Sends fly-aways off, alone or from a merge, and runs what they carry when they land. Both merge
 * abilities clear and hit the merged tiles, then call TakeOff, which starts a flight without
 * waiting for it. OnLandTarget later runs the landing ability on the target tile. The merges thus
 * end after the take-off, while flights may still be under way.
 */
#include "game/board/abilities/custom_fly_away_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/merged_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "engine/core/frame_loop.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/setup/custom_play_game_controller.h"

namespace game {

using namespace board;

namespace {

constexpr double takeOffSeconds = 0.2;

void TakeOff(PlayGameController& controller, Tile& start, Ability& landAbility) {
    // The flight goes on after its caller has ended, so it lives in the controller's arena and not
    // on the stack.
    auto* const flight = controller.Arena().Make<CustomDynamicFlyAwayAbility>(1, nullptr, &landAbility);
    controller.Start(flight->Run(controller, start.AsSpan()));
}

}  // namespace

engine::Task<> CustomDynamicFlyAwayAbility::OnLandTarget(PlayGameController& controller,
                                                         const FlyAwayAttackData& flight) {
    return LandAbility()->Run(controller, flight.TargetTile().AsSpan());
}

void CustomDynamicFlyAwayAbility::OnDestroyEntity(PlayGameController& controller, FlyAwayAttackData& flight) {
    if (controller.View()) DynamicFlyAwayAbility::OnDestroyEntity(controller, flight);
}

Ability* CustomDynamicFlyAwayAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<CustomDynamicFlyAwayAbility>(*this);
    // The plain copy would share its abilities with the original; this gives it its own.
    copy->CloneAbilities(arena);
    return copy;
}

engine::Task<> CustomDynamicFlyAwayByMergeAbility::Run(PlayGameController& controller,
                                                       std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    MergedPieces::Destroy(targets);
    MergedPieces::HitTiles(controller, targets, HasSpread());
    // The locks last until Run returns, so nothing drops into the merged tiles between take-offs.
    // The delay also follows the last one: 3 flights hold them for 0.6 s.
    const std::vector<TileLock> dropLocks = LockTiles(targets, TileLock::Kind::Drop);
    for (int flight = 0; flight < FlyCount(); ++flight) {
        // Each flight gets a landing ability of its own, as several can be in the air together.
        TakeOff(controller, *targets[0], *controller.Arena().Make<CustomRemoveRhombusBombAbility>(1, true));
        co_await engine::Delay(takeOffSeconds, controller.CancellationToken());
    }
}

engine::Task<> CustomDynamicFlyAwayWithEntityAbility::Run(PlayGameController& controller,
                                                          std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    const InputLock inputLock(controller);
    const std::vector<TileLock> dropLocks = LockTiles(targets, TileLock::Kind::Drop);
    // This has to come before Destroy, while the merged piece still has its ability to give. It
    // reads the third target, so the merge must pass at least three.
    Ability& carried = MergedPieces::TakeAbility(controller, *targets[2], HasSpread());
    MergedPieces::Destroy(targets);
    MergedPieces::HitTiles(controller, targets, HasSpread());
    TakeOff(controller, *targets[0], carried);
    co_await engine::Delay(takeOffSeconds, controller.CancellationToken());
}

}  // namespace game
