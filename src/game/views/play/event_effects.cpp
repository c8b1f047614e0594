/*
 * Plays the pictures of timed events through animators and tweens. ShowAnimation waits on a
 * completion source, which the TaskCompletion operation answers with true and WhenDisabled with
 * false; the other effects start and return at once.
 */
#include "game/views/play/event_effects.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

Task<> WinningStreakBoosterEffect::ShowAnimation(int wins) {
    // A fresh source for each run, so that an earlier result can't end this wait.
    taskCompletionSource = {};
    // The state's name has two digits: 0 wins play 01, five play 03.
    animator->PlayFromStart(fmt::format("{:02}", std::clamp(wins, 1, 3)));
    animator->SetSpeed(1.3);
    // On false the component was disabled, and the animator is left alone.
    if (co_await taskCompletionSource.Completion()) animator->SetSpeed(1.15);
}

void WinningStreakBoosterEffect::Describe(Fields& fields) {
    fields.Add("animator", animator)
        .Operation("TaskCompletion", [this] { taskCompletionSource.SetResult(true); })
        .Operation("PlaySound", [](const std::string& name) { SFXSoundIntervalHelper::Play(name); });
}

void ZazoviZarerEffect::Play() {
    Sequence rise;
    for (Drawable* part : {spriteRenderer, textLabel}) {
        part->SetTint(white);
        rise.Insert(0.1, FadeTo(*part, 0, 1.7).SetEase(Ease::InQuad));
    }
    // The rise ends at 1.6 seconds, the fade at 1.8.
    rise.Insert(0.1, MoveLocalBy(Object(), {0, 100, 0}, 1.5).SetEase(Ease::OutCubic));
}

void ZazoviZarerEffect::Describe(Fields& fields) {
    fields.Add("spriteRenderer", spriteRenderer).Add("textLabel", textLabel);
}

void PlayBoneEffectHandler::Play() {
    animator->Play("get");
}

void PlayBoneEffectHandler::Describe(Fields& fields) {
    fields.Add("animator", animator);
}

}  // namespace game
