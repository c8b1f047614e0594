/*
 * Views of three blockers whose look changes while they stand: a cup that cracks, a tart that
 * closes and opens, and an oven that goes on and off. Init picks a still state without sound, and
 * OnHit or OnUpdate plays the change. Tart and oven keep the state last shown, because OnUpdate
 * does not say what has changed.
 */
#include "game/views/blockers/changing_blocker_views.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/goals/mission_move_animator.h"

namespace game {

using namespace engine;

namespace {

// Durabilities: at 1 the oven is on, from 2 upwards it is off.
constexpr int ovenOn = 1;
constexpr int ovenOff = 2;

}  // namespace

void AnimatedBlockerView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("animator", animator);
}

// -- the mousse cup

void CustomHitReactionMobilityChangeableBlockerPieceView::Init() {
    PlayNumbered(*animator, FirstStage(numberedStages));
}

Task<> CustomHitReactionMobilityChangeableBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&,
                                                                  board::Entity&, board::HitType hitType) {
    // Only the hit that leaves 1 cracks the cup: from 3 to 2 nothing is shown, from 2 to 1 it
    // cracks, and at 0 Break takes over. Survives stands first because it also remembers the type
    // of a hit that shows nothing.
    if (!Survives(hitType) || Durability() != 1 || DrawMode() != board::DrawMode::GAME) co_return;
    PlayHitSound("moussecup");
    CreateEffect(playView, "CrashMouseCup02");
    animator->Play("02_Crash");
    // Keeps the hit's task open for half a second while the crack plays.
    co_await Delay(0.5);
}

void CustomHitReactionMobilityChangeableBlockerPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("mousse");
    CreateEffect(playView, "CrashMouseCup01");
}

// -- the tart

bool CustomMovableTurnInvincibleBlockerPieceView::IsInvincible() const {
    const auto* const tart = Entity().As<board::ITurnInvincible>();
    return tart && tart->IsInvincible();
}

void CustomMovableTurnInvincibleBlockerPieceView::Init() {
    currIsInvincible = IsInvincible();
    animator->Play(currIsInvincible ? "close_idle" : "open_idle");
}

void CustomMovableTurnInvincibleBlockerPieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    // An update without a change must not start the animation and sound again.
    if (currIsInvincible == IsInvincible()) return;
    // The two values differ here, so flipping takes over the new one.
    currIsInvincible = !currIsInvincible;
    PlayHitSound(currIsInvincible ? "tart_close" : "tart_open");
    animator->Play(currIsInvincible ? "close" : "open");
}

void CustomMovableTurnInvincibleBlockerPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("tart");
    CreateEffect(playView, "CrashMovableTurnInvincible");
}

// -- the oven

void CustomRegenerateBlockerPieceView::Init() {
    currentDurability = Durability();
    animator->Play(FirstStage(ovenOff) == ovenOff ? "offIdle" : "onIdle");
}

Task<> CustomRegenerateBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                               board::HitType hitType) {
    // Set directly and not through Survives, which would leave out the breaking hit; that one is
    // shown below.
    SetLastHitType(hitType);
    // Stored here as well as in OnUpdate. If it stayed at 2 after a hit to 1, a heal back to 2
    // before the next update would look like no change.
    currentDurability = Durability();
    if (currentDurability == 0) {
        PlayHitSound("oven_break");
        CreateEffect(playView, "CrashOven");
    } else if (currentDurability == ovenOn) {
        PlayHitSound("oven_on");
        animator->Play("on");
    }
    return {};
}

// A change that no hit has told of: it has healed.
void CustomRegenerateBlockerPieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    // Taken before the stored value is overwritten. From 1 to 2 the oven goes off; from 2 to 3 it
    // was off already, and from 2 to 1 it is not healing, so neither plays anything.
    const bool wasOff = currentDurability >= ovenOff;
    currentDurability = Durability();
    if (wasOff || currentDurability < ovenOff) return;
    animator->Play("off");
    SFXSoundIntervalHelper::Play("oven_off");
}

Task<> CustomRegenerateBlockerPieceView::OnAchieveMission(board::PlayGameView&, Vec3 goalPosition,
                                                          board::Tile&, board::Entity*) {
    co_await MissionMoveAnimator::OutBackScaleUp(goalPosition, Object(), 1);
}

}  // namespace game
