/*
 * Gives the game's views their common behaviour: setting up, sounds, the wobble after a wrong tap,
 * the push of an explosion and the flight to a goal. OnCreate resets the state of the view and
 * then calls Prepare, where a derived class draws itself with the helpers below. Wobble and push
 * are kept as tweens, so that a later event can cut them short. The type of the last hit is shared
 * too: a derived class stores it, and the break sounds take their volume from it.
 */
#include "game/views/custom_entity_view.h"

#include "board/view/play_game_view.h"
#include "engine/core/stack_trace.h"
#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/glintberry.h"
#include "game/views/goals/mission_move_animator.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

// -- life

void CustomEntityView::OnCreate(board::Tile* tile, board::Entity& newEntity, board::DrawMode mode,
                                board::Layer visibleMaxLayer,
                                std::unique_ptr<board::IEntityMoveStrategy> strategy) {
    // The base goes first, since the steps below and Prepare read the draw mode and the entity.
    EntityView::OnCreate(tile, newEntity, mode, visibleMaxLayer, std::move(strategy));
    // Pivot and hit type are reset before Prepare, so a derived class can name its own pivot
    // there, and nothing stays from an earlier use of the view.
    pivot = &Object();
    hitType = board::HitType::NONE;
    // Both objects are optional, and a template that has neither is shown the same in play and as
    // a goal.
    if (goGame) goGame->SetActive(!IsInMission());
    if (goMission) goMission->SetActive(IsInMission());
    Prepare(tile, mode);
}

void CustomEntityView::OnCreateInMission() {
    EntityView::OnCreateInMission();
    ResetRenderers("GameEffect");
}

void CustomEntityView::ResetRenderers(const std::string& sortingLayer) {
    // With a sorting group the whole view changes layer as one; without it the base class handles
    // the renderers.
    if (sortingGroup) {
        sortingGroup->SetSortingLayer(sortingLayer);
    } else {
        EntityView::ResetRenderers(sortingLayer);
    }
}

void CustomEntityView::DestroySelf() {
    // Ends the push while the view still exists, so the tween does not go on moving it afterwards.
    StopShockWave();
    try {
        EntityView::DestroySelf();
    } catch (...) {
        // The exception stops here, so a derived DestroySelf that calls this one can go on with
        // its own cleanup.
        foundation::Debugger::Assert(false, fmt::format("Exception On Destroy Entity View! ({})",
                                                        engine::Describe(std::current_exception())));
    }
}

void CustomEntityView::Describe(Fields& fields) {
    fields.Add("sortingGroup", sortingGroup).Add("goGame", goGame).Add("goMission", goMission);
}

// -- looks, sounds and effects

bool CustomEntityView::IsInMission() const {
    return DrawMode() == board::DrawMode::MISSION || DrawMode() == board::DrawMode::MISSION_FOR_PLACEMENT;
}

void CustomEntityView::PlaceOverRect(SceneObject& picture) const {
    const bool isIcon = DrawMode() == board::DrawMode::EDITOR_FOR_PLACEMENT ||
                        DrawMode() == board::DrawMode::MISSION_FOR_PLACEMENT;
    Vec2 middle;
    // The middle is counted from the centre of the view's own tile. A rectangle 2 wide and 1 high
    // gives (2 - 1) / 2 = half a tile to the right and 0 up. Icons, and entities that are no
    // rectangle, stay at the centre.
    if (const auto* const rect = Entity().As<board::IRect>(); rect && !isIcon) {
        middle = {static_cast<float>(rect->Width() - 1) / 2 * CustomGameInitializer::tileWidth,
                  static_cast<float>(rect->Height() - 1) / 2 * CustomGameInitializer::tileHeight};
    }
    picture.SetLocalPosition(middle);
    picture.SetLocalAngle(0);
    // Place, angle and scale are all overwritten, so a caller that wants a scale of its own must
    // set it after this call.
    picture.SetLocalScale(isIcon ? 0.5f : 1);
}

void CustomEntityView::ShowIconInPalette() {
    if (DrawMode() != board::DrawMode::EDITOR_FOR_PLACEMENT) return;
    // Needs both objects in the template. OnCreate has shown goGame in this mode, so the call
    // belongs in Prepare or later, or the switch there would undo it.
    goGame->SetActive(false);
    goMission->SetActive(true);
}

void CustomEntityView::ShowEditorNumber(TextLabel& label, int number) const {
    const bool isInEditor =
        DrawMode() == board::DrawMode::EDITOR || DrawMode() == board::DrawMode::EDITOR_FOR_PLACEMENT;
    // The label is switched off as well as on, because the same view may serve in the editor and
    // in play.
    label.Object().SetActive(isInEditor);
    if (isInEditor) label.SetText(std::to_string(number));
}

int CustomEntityView::Durability() const {
    const auto* const durable = Entity().As<board::IDurability>();
    return durable ? durable->Durability() : 0;
}

int CustomEntityView::NearestDrawn(std::string_view what, int wanted, int first, int last) const {
    // Needs first to be no greater than last. With 1 to 5 drawn, a wanted 7 is logged and gives 5,
    // while a wanted 3 passes silently.
    const int nearest = std::clamp(wanted, first, last);
    if (nearest != wanted) {
        foundation::Debugger::Warning(fmt::format("{} has no picture for {} {}, only for {} to {}",
                                                  Object().Name(), what, wanted, first, last));
    }
    return nearest;
}

void CustomEntityView::ShowFirst(std::span<SceneObject* const> objects, int count) {
    // Of three objects a count of 2 shows the first two. A count of 0 or less hides all, and one
    // beyond the size shows all.
    for (int i = 0; SceneObject * object : objects)
        object->SetActive(i++ < count);
}

void CustomEntityView::ShowOnly(std::span<SceneObject* const> objects, int index) {
    // An index outside the range, such as -1, hides all of them.
    for (int i = 0; SceneObject * object : objects)
        object->SetActive(i++ == index);
}

void CustomEntityView::PlayHitSound(std::string_view clipName, float volume) const {
    // A kind that does not store its hit type in OnHit gets the volume for NONE here.
    SFXSoundIntervalHelper::Play(clipName, Glintberry::GetSoundVolume(hitType) * volume);
}

void CustomEntityView::CreateEffectAt(board::PlayGameView& playView, const std::string& effectName,
                                      const SceneObject& place) {
    SceneObject& parent = playView.EffectParent();
    // The effect hangs on the shared parent, so the world position has to be turned into that
    // parent's own space.
    EffectHandler::CreateEffect(effectName, parent, parent.PointFromWorld(place.WorldPosition()));
}

Task<> CustomEntityView::ShowBreak(board::PlayGameView& playView, board::Ignored ignored,
                                   std::string_view clipName, const std::string& effectName) const {
    // Here the sound is left out together with the effect, and the returned task has nothing to
    // wait for.
    if (ignored.Has(board::Ignore::Effect)) return {};
    PlayHitSound(clipName);
    CreateEffectAt(playView, effectName, Object());
    return {};
}

// -- taps and flights

void CustomEntityView::OnMatchFailed(board::PlayGameView&, board::Tile&) {
    HapticHelper::VibrateLevel2();
    SFXSoundIntervalHelper::Play("wrong");
    // Only the last wobble: a bounce or a push that was cut short would leave the view beside its place.
    wobbleTween.Kill();
    // A killed wobble stops wherever it was, so the pivot is set straight before the next one
    // starts from it.
    pivot->SetLocalAngle(0);
    pivot->SetLocalScale(1);
    // A large one needs less to be seen.
    const float angle = Entity().Has(board::Trait::Rect) ? 6 : 12;
    // The turns follow one another and take 0.05 + 3 * 0.08 + 0.05 = 0.34 s. The shrinking runs
    // beside them, and the way back to full size goes from 0.28 s to 0.32 s, just before the last
    // turn ends.
    Sequence wobble;
    wobble.SetEase(Ease::Linear);
    wobble.Append(RotateTo(*pivot, angle, 0.05));
    wobble.Append(RotateTo(*pivot, -angle, 0.08));
    wobble.Append(RotateTo(*pivot, angle, 0.08));
    wobble.Append(RotateTo(*pivot, -angle, 0.08));
    wobble.Append(RotateTo(*pivot, 0, 0.05));
    wobble.Insert(0, ScaleTo(*pivot, {0.93f, 0.93f, 1}, 0.04));
    wobble.Insert(0.28, ScaleTo(*pivot, 1, 0.04));
    // Kept so that the next wrong tap can kill it.
    wobbleTween = wobble;
}

Task<> CustomEntityView::OnMakeEntity(board::Tile&, board::Entity&, board::MakeEntityReason) {
    SFXSoundIntervalHelper::Play("booster_create");
    EffectHandler::CreateEffect("MergeParticle", Object(), {});
    AnimateMakeEntity();
    return {};
}

void CustomEntityView::AnimateMakeEntity() {
    // Puts the view on the centre of its tile but keeps its depth, on which the drawing order may
    // rest.
    Object().SetLocalPosition({0, 0, Object().LocalPosition().z});
    Object().SetLocalScale(0.7f);
    // Grows from 0.7 to 1.25 in 0.1 s, holds for 0.05 s and settles at 1 after 0.35 s in all.
    Sequence pop;
    pop.Append(ScaleTo(Object(), 1.25f, 0.1));
    pop.AppendInterval(0.05);
    pop.Append(ScaleTo(Object(), 1, 0.2));
}

Task<> CustomEntityView::OnAchieveMission(board::PlayGameView&, Vec3 goalPosition, board::Tile&,
                                          board::Entity*) {
    // The view grows out of nothing while it flies. Its growing time is drawn at random for each
    // call, and only the flight is awaited.
    Object().SetLocalScale(0);
    ScaleTo(Object(), 1, GameParametersManager::Instance().missionScaleRandomDuration.Any());
    co_await MissionMoveAnimator::MoveOnly(goalPosition, Object());
}

// -- shock waves

Task<> CustomEntityView::DoShockWaveMove(Vec3 originPos, float strengthMultiplier) {
    const bool isMoving =
        MovingState() != board::MovingState::READY && MovingState() != board::MovingState::FINISHED;
    // A second wave during a push is dropped, not added. A view on its way is left alone, since
    // the push would pull it towards the centre of its tile.
    if (shockWaveTween.IsActive() || isMoving) co_return;

    const GameParametersManager& parameters = GameParametersManager::Instance();
    // Depth is removed before normalizing, so only the direction on the board counts, and a near
    // view is pushed as far as a distant one.
    const Vec2 away = Vec3((Object().WorldPosition() - originPos).Flat()).Normalized().Flat();
    // The push returns to the tile's centre and not to where the view happened to be, so no offset
    // can build up.
    const Vec3 rest{0, 0, Object().LocalPosition().z};
    const float way = worldUnit * parameters.shockWaveStrength * strengthMultiplier;
    const double duration = parameters.shockWaveDuration;
    // The timing is the share of the duration spent on the way out. With 0.4 s and a share of
    // 0.25, the view takes 0.1 s out and 0.3 s back.
    const double out = duration * parameters.shockWaveComebackTiming;
    Sequence push;
    push.Append(MoveLocal(Object(), rest + Vec3(away * way), out));
    push.Append(MoveLocal(Object(), rest, duration - out));
    // Stored before the wait, so that StopShockWave can cut the push while this task is suspended.
    shockWaveTween = push;
    co_await push;
}

void CustomEntityView::StopShockWave() {
    shockWaveTween.Kill();
}

Task<> CustomEntityView::Move(board::PlayGameView& playView, board::Tile& start, board::Tile& end,
                              board::MovingReason reason) {
    // Push and move both set the view's position, so the push has to end before the move begins.
    StopShockWave();
    return EntityView::Move(playView, start, end, reason);
}

}  // namespace game
