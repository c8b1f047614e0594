/*
 * Draws the blockers that hold something: a box of muffins, toast or a fridge, and the cookie jar.
 * Init picks the display and its first stage, OnHit shows what a hit took, and Break plays the
 * end. The muffins and the fridge share TakeOut, which works from the durability left after the
 * hit, so the model must have been updated before OnHit runs. The jar shows no stages, but keeps
 * the type of its last hit for the sound of its break.
 */
#include "game/views/blockers/container_views.h"

#include "board/model/controller/play_game_controller.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/glintberry.h"
#include "game/views/goals/mission_move_animator.h"
#include "resources/sound/qj_sound_helper.h"

#include <algorithm>

namespace game {

using namespace engine;

// The hits left are also the index of the thing just lost. With four things and two hits left, the
// puff rises at things[2] and the first two stay. With six hits left the index is capped at 3. The
// list must not be empty, since size() - 1 is unsigned and would wrap round.
void ContainerView::TakeOut(board::PlayGameView& playView, std::span<SceneObject* const> things) const {
    PlayHitSound("muffin");
    const size_t lost = std::min(static_cast<size_t>(Durability()), things.size() - 1);
    CreateEffectAt(playView, "CrashSpinHitPiece", *things[lost]);
    // The last one goes with the box.
    if (Durability() > 0) ShowFirst(things, Durability());
}

void ContainerView::Break(board::PlayGameView& playView) {
    PlayHitSound("box");
    CreateEffect(playView, "CrashSpinHitPieceBox");
}

// -- muffins

void CustomSpinHitPieceView::Init() {
    SetPivot(GoGame());
    PlaceOverRect(GoGame());
    ShowFirst(goMuffins, FirstStage(static_cast<int>(goMuffins.size())));
    animator->Play("idle");
}

Task<> CustomSpinHitPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                     board::HitType hitType) {
    SetLastHitType(hitType);
    TakeOut(playView, goMuffins);
    // At the last hit only the puff from TakeOut is played here; the box itself is left to Break.
    if (Durability() > 0) animator->Play("hit");
    return {};
}

void CustomSpinHitPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("goMuffins", goMuffins).Add("animator", animator);
}

// -- toast and fridge

void CustomMixedBlockerPieceView::Init() {
    // One index serves as the type and as the place in both display lists, so these must be filled
    // in the order of the enum.
    const int look = Look(goDisplays.size());
    displayType = static_cast<Type>(look);
    animator = goDisplays[static_cast<size_t>(look)]->Get<Animator>();
    ShowOnly(IsInMission() ? goMissionDisplays : goDisplays, look);
    SetPivot(GoGame());
    // Toast shows its stage by a numbered animation, the fridge by how many of its parts are
    // visible. Only the toast may touch the animator, which is null for a fridge.
    if (displayType == Type::TOAST) {
        GoGame().ResetPlace();
        PlayNumbered(*animator, FirstStage(numberedStages));
    } else {
        PlaceOverRect(GoGame());
        ShowFirst(goFridges, FirstStage(static_cast<int>(goFridges.size())));
    }
}

Task<> CustomMixedBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                          board::HitType hitType) {
    if (!Survives(hitType)) co_return;
    // The fridge must leave before the animator is used below.
    if (displayType == Type::FRIDGE) co_return TakeOut(playView, goFridges);
    animator->Play("02_Crash");
    if (Durability() == 1) SFXSoundIntervalHelper::Play("toaster");
    // Lets the crash play out before the next stage replaces it. The durability is read anew after
    // the wait, not remembered from before it. Toast with a single hit left gets no new animation.
    co_await Delay(0.45);
    // One that has more hits to take is back in its toaster.
    if (Durability() > 1) PlayNumbered(*animator, Stage(numberedStages));
}

// Toast has just a sound of its own, with no effect, while the fridge breaks like any other
// container.
void CustomMixedBlockerPieceView::Break(board::PlayGameView& playView) {
    if (displayType == Type::TOAST) {
        SFXSoundIntervalHelper::Play("toast");
    } else {
        ContainerView::Break(playView);
    }
}

void CustomMixedBlockerPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("goDisplays", goDisplays)
        .Add("goMissionDisplays", goMissionDisplays)
        .Add("goFridges", goFridges);
}

// -- the cookie jar

void CustomHitMissionBlockerPieceView::Init() {
    const int look = Look(goDisplays.size());
    animator = goDisplays[static_cast<size_t>(look)]->Get<Animator>();
    ShowOnly(IsInMission() ? goMissionDisplays : goDisplays, look);
    animator->Play("idle");
}

Task<> CustomHitMissionBlockerPieceView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                               board::HitType hitType) {
    // Kept for Break, which takes the volume of its sound from it.
    SetLastHitType(hitType);
    PlayHitSound("jar_match");
    animator->Play("hit");
    return {};
}

// Uses PlayOnce where the other views use PlayHitSound.
void CustomHitMissionBlockerPieceView::Break(board::PlayGameView& playView) {
    // All jars break together, when their goal is reached.
    resources::QJSoundHelper::PlayOnce("jar_break", Glintberry::GetSoundVolume(LastHitType()));
    CreateEffect(playView, "CrashHitMissionBlocker");
}

Task<> CustomHitMissionBlockerPieceView::OnAchieveMission(board::PlayGameView&, Vec3 goalPosition,
                                                          board::Tile&, board::Entity*) {
    co_await MissionMoveAnimator::CookieJarAnimation(goalPosition, Object(), 0);
}

void CustomHitMissionBlockerPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("goDisplays", goDisplays).Add("goMissionDisplays", goMissionDisplays);
}

// -- effects

void CustomMixedBlockerEffectHandler::SetLayer(const std::string& sortingLayer) {
    for (SpriteDrawer* sprite : sprites)
        sprite->SetSortingLayer(sortingLayer);
}

// The operation captures this, so it must not be called once the component is gone.
void CustomMixedBlockerEffectHandler::Describe(Fields& fields) {
    fields.Add("sprites", sprites).Operation("SetLayer", [this](const std::string& name) { SetLayer(name); });
}

}  // namespace game
