/*
 * Scales the offsets of drop shadows down while a control is both pressed and hovered, and back up
 * afterwards. Pointer events set a flag and start one routine for each shadow; the routines test
 * IsHeld every frame, so a sweep ends by itself when the state turns. Entries of shadows and
 * baseDistances belong together by index.
 */
#include "ui/effects/selectable_effect_shadow.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/drop_shadow.h"
#include "engine/ui/selectable.h"

#include <algorithm>

namespace ui {

using namespace engine;

void SelectableEffectShadow::WhenCreated() {
    selectableTarget = Object().Get<Selectable>();
    if (!selectableTarget || !selectableTarget->Target()) return;
    for (DropShadow* shadow : selectableTarget->Target()->Object().AllBelow<DropShadow>()) {
        shadows.emplace_back(shadow);
        baseDistances.push_back(shadow->Offset());
    }
}

void SelectableEffectShadow::WhenEnabled() {
    // Routines that were stopped never reached their erase. Left in the sets, their entries would
    // keep new sweeps from starting.
    downTweens.clear();
    upTweens.clear();
    ResetDistance();
}

void SelectableEffectShadow::WhenDisabled() {
    StopRoutines();
    // It will not hear the finger leave.
    hovered = pressed = false;
}

void SelectableEffectShadow::ResetDistance() {
    for (size_t i = 0; i < shadows.size(); ++i) {
        if (shadows[i]) shadows[i]->SetOffset(baseDistances[i]);
    }
}

void SelectableEffectShadow::Follow(bool& flag, bool value) {
    flag = value;
    for (size_t i = 0; i < shadows.size(); ++i) {
        // Either flag may start a sweep, but CoDown ends without moving anything until both are
        // set.
        if (shadows[i]) StartRoutine(value ? CoDown(i) : CoUp(i));
    }
}

float SelectableEffectShadow::ShareOf(size_t shadow) const {
    const float whole = baseDistances[shadow].Length();
    // A base of (3, 4) has length 5, so an offset of (1.5, 2) gives 0.5.
    return whole > 0 ? shadows[shadow]->Offset().Length() / whole : 0;
}

float SelectableEffectShadow::Advance(float& elapsed, float share) const {
    elapsed += static_cast<float>(FrameLoop::Current().DeltaTime());
    // A share of 0.5 with a fade of 0.2 seconds leaves 0.1. Without a duration the sweep is over
    // at once.
    const float duration = selectableTarget ? share * selectableTarget->Colors().fadeDuration : 0;
    return duration > 0 ? std::min(elapsed / duration, 1.0f) : 1;
}

Task<> SelectableEffectShadow::CoDown(size_t shadow) {
    // One sweep down for each shadow at a time: a second start finds the index taken and ends.
    if (!downTweens.insert(shadow).second) co_return;
    const auto& effect = shadows[shadow];
    const float share = ShareOf(shadow);
    for (float elapsed = 0; effect && IsHeld() && (effect->Offset().x > 0 || effect->Offset().y > 0);) {
        effect->SetOffset(baseDistances[shadow] * (1 - Advance(elapsed, share)));
        co_await FrameAfterThis();
    }
    downTweens.erase(shadow);
}

Task<> SelectableEffectShadow::CoUp(size_t shadow) {
    if (!upTweens.insert(shadow).second) co_return;
    const auto& effect = shadows[shadow];
    const Vec2 base = baseDistances[shadow];
    const float share = 1 - ShareOf(shadow);
    // Advance is capped at 1, so the last step sets exactly the base and ends the loop.
    for (float elapsed = 0;
         effect && !IsHeld() && (effect->Offset().x < base.x || effect->Offset().y < base.y);) {
        effect->SetOffset(base * Advance(elapsed, share));
        co_await FrameAfterThis();
    }
    upTweens.erase(shadow);
}

}  // namespace ui
