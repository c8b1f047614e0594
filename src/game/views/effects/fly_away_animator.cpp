/*
 * Moves one fly-away frame by frame from its start tile to its target. Animate makes the view,
 * picks the turn in SetTarget, waits for the lift-off in MakeBounce and then calls Fly each frame
 * until it reports the arrival. Fly goes through the phases in order: a fixed swing, a turn until
 * the target is in sight, and a dash. OnChangeTarget may come in between from outside and sends
 * the piece back to the turning phase. After the crash a separate task keeps entity and view until
 * the trail has faded.
 */
#include "game/views/effects/fly_away_animator.h"

#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "board/model/grid/tile_lock.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/effects/effect_game_view.h"
#include "game/views/effects/heading.h"
#include "game/views/specials/special_piece_views.h"

#include <cmath>
#include <cstdlib>

namespace game {

using namespace engine;

namespace {

// Null when it lands with some other ability, so the result also serves as a test.
const CustomRemoveRhombusBombAbility* PlainBlast(const board::FlyAwayAttackData& flight) {
    return dynamic_cast<const CustomRemoveRhombusBombAbility*>(flight.Ability().LandAbility());
}

// One of the many that a rainbow makes: it hits a single tile.
bool IsSmall(const board::FlyAwayAttackData& flight) {
    const CustomRemoveRhombusBombAbility* const blast = PlainBlast(flight);
    return blast && blast->ExplosionRange() == 0;
}

}  // namespace

Task<> FlyAwayAnimator::Animate() {
    // Not of the board's arena, which would keep one for every flight.
    auto entity = std::make_unique<CustomFlyAwayPiece>();
    board::ViewHolder holder = CreateEntityView(*entity);
    piece = dynamic_cast<CustomFlyAwayPieceView*>(holder.Get());
    if (!piece) co_return;
    SetTarget();
    HapticHelper::VibrateRepeat(2, HapticHelper::Interval::Short, HapticHelper::Power::Medium);
    co_await MakeBounce();
    SFXSoundIntervalHelper::Play("rocket_fly", IsSmall(flight) ? 0.3f : 0.7f);
    // The view may go while this waits for a frame. The holder is asked first, because Fly uses
    // the plain pointer to it.
    while (holder && !Fly(static_cast<float>(FrameLoop::Current().DeltaTime())))
        co_await NextFrame();
    if (!holder) co_return;
    // Left out when the target has changed on the way.
    if (isFirstTarget) SFXSoundIntervalHelper::Play("rocket_fire");
    CreateCrashEffect();
    // Started on the game view and not awaited, so Animate ends at the crash while the trail goes
    // on.
    view.Start(WaitTrailAndDestroy(std::move(entity), std::move(holder)));
}

void FlyAwayAnimator::OnChangeTarget() {
    target = view.GetTilePosition(flight.TargetTile()).Flat();
    // Before there is a view, the new target is enough: Animate still calls SetTarget, which reads
    // the flight again.
    if (!piece) return;
    isFirstTarget = false;
    phase = Phase::RotateAndFindTarget;
    turned = 0;
    const float aside = HeadingOf(target - piece->Object().LocalPosition().Flat()) - heading;
    // Keeps the rate but turns the shorter way. With a heading of 350 and the target at 10 the
    // difference is -340, which the remainder makes 20, so it turns counter-clockwise.
    angleSpeed = std::copysign(angleSpeed, std::remainder(aside, 360.f));
}

board::ViewHolder FlyAwayAnimator::CreateEntityView(CustomFlyAwayPiece& entity) const {
    entity.SetLandAbility(&flight.Ability());
    board::ViewHolder flying = view.CreateFlyingView(entity, *flight.StartTile());
    flying->ResetRenderers("GameEffect");
    return flying;
}

// -- the way

Task<> FlyAwayAnimator::MakeBounce() {
    // Both locks are held for the lift-off only and go when this coroutine ends, before the first
    // call of Fly.
    const InputLock inputLock(view.Controller());
    const board::TileLock dropLock(*flight.StartTile(), board::TileLock::Kind::Drop);
    const double seconds = GameParametersManager::Instance().flyAwayDepartureDelay;
    view.CreateEffect("TwoTwoDeparture", *flight.StartTile());
    piece->SetDepartureAnimation();
    RotateTo(piece->Object(), heading - uprightHeading, seconds).SetEase(Ease::InOutQuad);
    co_await Delay(seconds);
}

void FlyAwayAnimator::SetTarget() {
    target = view.GetTilePosition(flight.TargetTile()).Flat();
    const board::Tile& start = *flight.StartTile();
    // How far the target lies above the rising diagonal through the start, along which the piece
    // sets out. From (1, 1) to (5, 3) it is 2 - 4 = -2.
    const int slope = flight.TargetTile().Y() - start.Y() - (flight.TargetTile().X() - start.X());
    const int third = view.Controller().Width() / 3;
    const bool isInTheMiddle = start.X() >= third && start.X() < 2 * third;
    // On a board 9 wide, columns 0 to 2 turn clockwise and 6 to 8 counter-clockwise, both inwards
    // from a heading of 45. Columns 3 to 5 go by the slope.
    const bool clockwise = isInTheMiddle ? slope >= 1 : start.X() < third;
    angleSpeed = GameParametersManager::Instance().flyAwayAngleSpeed * (clockwise ? -1.f : 1.f);
    const bool isShort = std::abs(slope) < 4;
    swing = isShort ? 45 : 135;
}

bool FlyAwayAnimator::Fly(float seconds) {
    // A target inside of its circle never comes into sight.
    constexpr float dizzyAngle = 540;
    constexpr float sightAngle = 15;

    if (phase == Phase::MoveToTarget) return MoveToTarget(seconds);
    Rotate(seconds);
    if (phase == Phase::RotateFirst) {
        if (turned < swing) return false;
        // The angle turned is not set back here, so the limit of 540 includes the first swing.
        phase = Phase::RotateAndFindTarget;
    }
    const float aside = HeadingOf(target - piece->Object().LocalPosition().Flat()) - heading;
    // The heading grows past a full circle, so the difference is brought to within 180 degrees
    // either way: -350 counts as 10 and is in sight.
    if (std::abs(std::remainder(aside, 360.f)) < sightAngle || turned > dizzyAngle) {
        phase = Phase::MoveToTarget;
        speed = GameParametersManager::Instance().flyAwaySpeed;
    }
    return false;
}

void FlyAwayAnimator::Rotate(float seconds) {
    heading += angleSpeed * seconds;
    // Counted without sign, so that swing and limit hold for both directions.
    turned += std::abs(angleSpeed) * seconds;
    const float way = GameParametersManager::Instance().flyAwaySpeed * seconds;
    Place(piece->Object().LocalPosition().Flat() + Along(heading) * way);
}

bool FlyAwayAnimator::MoveToTarget(float seconds) {
    const GameParametersManager& parameters = GameParametersManager::Instance();
    speed = std::min(speed + parameters.flyAwayLastAcceleration * seconds, parameters.flyAwayLastMaxSpeed);
    const Vec2 position = piece->Object().LocalPosition().Flat();
    const Vec2 way = target - position;
    const float step = speed * seconds;
    // Landing on the target when the step would reach it avoids overshooting, and keeps a way of
    // length zero from the division below.
    if (way.Length() <= step) {
        Place(target);
        return true;
    }
    heading = HeadingOf(way);
    Place(position + way * (step / way.Length()));
    return false;
}

void FlyAwayAnimator::Place(Vec2 position) {
    // Only the place on the board changes; the depth stays as it was.
    piece->Object().SetLocalPosition({position, piece->Object().LocalPosition().z});
    piece->Object().SetLocalAngle(heading - uprightHeading);
}

// -- the end

void FlyAwayAnimator::CreateCrashEffect() const {
    // What it carried shows itself.
    if (!PlainBlast(flight)) return;
    view.CreateEffect(IsSmall(flight) ? "Crash_FlyawayOne" : "Crash_Flyaway", flight.TargetTile());
    HapticHelper::VibrateRepeat(2, HapticHelper::Interval::Short, HapticHelper::Power::Medium);
}

Task<> FlyAwayAnimator::WaitTrailAndDestroy(std::unique_ptr<CustomFlyAwayPiece>, board::ViewHolder holder) {
    // Locals are destroyed before the coroutine's parameters, so the view goes before the entity
    // that it shows.
    const board::ViewHolder piece = std::move(holder);
    if (auto* const landed = dynamic_cast<CustomFlyAwayPieceView*>(piece.Get())) landed->HideSprite();
    co_await Delay(GameParametersManager::Instance().waitTrailSecond);
}

}  // namespace game
