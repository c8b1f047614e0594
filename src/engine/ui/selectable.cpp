/*
 * Turns presses, hovering and selection into one look for a control. The listener methods set
 * flags and call Refresh, which stores the state that StateNow derives and, if it changed while
 * the control is active, passes it to ShowState. That swaps the image's sprite or picks a tint,
 * and CrossFade sets the shade at once or queues a fade for LateEachFrame to advance. Nothing is
 * drawn until WhenCreated has settled the target.
 */
#include "engine/ui/selectable.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>

namespace engine {

Color ColorBlock::Of(ControlState state) const {
    switch (state) {
        case ControlState::Highlighted:
            return highlighted.value_or(normal);
        case ControlState::Pressed:
            return pressed;
        case ControlState::Selected:
            return selected.value_or(normal);
        case ControlState::Disabled:
            return disabled;
        case ControlState::Normal:
            break;
    }
    return normal;
}

// The flag changes first, so that a Refresh set off by giving up the selection already finds
// Disabled.
void Selectable::SetInteractable(bool yes) {
    interactable = yes;
    if (!interactable) GiveUpSelection();
    Refresh();
}

// The state itself stays the same, so Refresh would return early; the new look is drawn directly.
void Selectable::SetTransitionMode(Transition mode) {
    transition = mode;
    if (IsActive()) ShowState(state, Pace::Instant);
}

void Selectable::SetColors(const ColorBlock& block) {
    colors = block;
    if (IsActive()) ShowState(state, Pace::Instant);
}

void Selectable::SetPressedSprite(SpriteRef sprite) {
    pressedSprite = std::move(sprite);
    SetTransitionMode(Transition::SpriteSwap);
}

void Selectable::SetDisabledSprite(SpriteRef sprite) {
    disabledSprite = std::move(sprite);
    SetTransitionMode(Transition::SpriteSwap);
}

Drawable* Selectable::Target() const {
    return target ? target : Object().Get<Image>();
}

void Selectable::WhenCreated() {
    target = Target();
}

void Selectable::WhenEnabled() {
    state = StateNow();
    ShowState(state, Pace::Instant);
}

// The flags and the selection go before StateNow is asked, or a control disabled under a finger
// would keep Pressed or Selected as its state.
void Selectable::WhenDisabled() {
    isHeld = isUnderPointer = false;
    GiveUpSelection();
    state = StateNow();
    ShowState(state, Pace::Instant);
}

void Selectable::GiveUpSelection() {
    if (!isSelected) return;
    // By now another control may be the selected one, and its selection must stay.
    if (GetScene().Touches().Selected() == &Object()) GetScene().Touches().Select(nullptr);
    // A control that was switched off is not told.
    if (isSelected) OnDeselect();
}

void Selectable::OnPointerDown(const PointerEvent&) {
    isHeld = isUnderPointer = true;
    Refresh();
}

void Selectable::OnPointerUp(const PointerEvent&) {
    isHeld = false;
    Refresh();
}

void Selectable::OnPointerEnter(const PointerEvent&) {
    isUnderPointer = true;
    Refresh();
}

void Selectable::OnPointerExit(const PointerEvent&) {
    isUnderPointer = false;
    Refresh();
}

void Selectable::OnSelect() {
    isSelected = true;
    Refresh();
}

void Selectable::OnDeselect() {
    isSelected = false;
    Refresh();
}

// The order is the precedence. A held finger that slides off no longer counts as Pressed, but
// isHeld stays set, so sliding back in presses again.
ControlState Selectable::StateNow() const {
    if (!interactable) return ControlState::Disabled;
    if (isHeld && isUnderPointer) return ControlState::Pressed;
    if (isSelected) return ControlState::Selected;
    return isUnderPointer ? ControlState::Highlighted : ControlState::Normal;
}

// The state is stored even while inactive, so State() follows the flags; only the drawing waits
// for WhenEnabled.
void Selectable::Refresh() {
    if (StateNow() == state) return;
    state = StateNow();
    if (IsActive()) ShowState(state, Pace::Fade);
}

void Selectable::ShowState(ControlState shown, Pace pace) {
    if (!target) return;
    const bool isSwapped = SwapSprite(shown);
    // White stays for None and for a state shown by its sprite. SpriteSwap without a pressed
    // sprite gets the pressed tint, 0.85 by default.
    Color tint = white;
    if (transition != Transition::None && !isSwapped) tint = colors.Of(shown) * colors.multiplier;
    CrossFade(*target, tint, pace);
}

bool Selectable::SwapSprite(ControlState shown) {
    auto* image = dynamic_cast<Image*>(target);
    if (!image) return false;
    // What others gave the image is its own look from now on.
    if (image->Shown() != shownSprite) normalSprite = image->Shown();
    SpriteRef wanted;
    if (transition == Transition::SpriteSwap && shown == ControlState::Pressed) wanted = pressedSprite;
    if (transition == Transition::SpriteSwap && shown == ControlState::Disabled) wanted = disabledSprite;
    // A state without its own sprite gets the normal one back. Remembering what was given lets the
    // next call tell a sprite set from outside.
    shownSprite = wanted ? wanted : normalSprite;
    if (shownSprite != image->Shown()) image->SetSprite(shownSprite);
    return wanted != nullptr;
}

void Selectable::CrossFade(Drawable& drawable, Color color, Pace pace) {
    // An older fade of the same drawable would go on overwriting the shade. The new one starts
    // from wherever that left it.
    std::erase_if(fades, [&](const Fade& fade) { return fade.drawable.Get() == &drawable; });
    if (pace == Pace::Instant || colors.fadeDuration <= 0) {
        drawable.SetShade(color);
    } else if (drawable.Shade() != color) {
        fades.push_back({drawable, drawable.Shade(), color});
    }
}

void Selectable::LateEachFrame() {
    for (Fade& fade : fades) {
        fade.elapsed += static_cast<float>(FrameLoop::Current().UnscaledDeltaTime());
        // Time is counted before this, so the entry of a vanished drawable also runs out and is
        // erased.
        if (!fade.drawable) continue;
        // The duration may have changed since the fade began: at 0 it is over and the division
        // isn't reached. At 0.08, an elapsed 0.02 is a quarter of the way.
        const bool isOver = fade.elapsed >= colors.fadeDuration;
        fade.drawable->SetShade(
            isOver ? fade.to : fade.from + (fade.to - fade.from) * (fade.elapsed / colors.fadeDuration));
    }
    std::erase_if(fades, [this](const Fade& fade) { return fade.elapsed >= colors.fadeDuration; });
}

// Asks the components of this object, then those of each parent, until one returns true. The name
// comes by reference, so that clearing it keeps a failure from being reported again.
void Selectable::CallUpwards(std::string& operation, std::string_view argument) {
    if (operation.empty()) return;
    for (SceneObject* object = &Object(); object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            if (component->Call(operation, argument)) return;
        }
    }
    Console::Write(ConsoleEntry::Error,
                   fmt::format("{}: nothing above knows \"{}\"", Object().FullName(), operation));
    operation.clear();
}

void Selectable::Describe(Fields& fields) {
    fields.Add("target", target)
        .Add("normalTint", colors.normal)
        .Add("pressedTint", colors.pressed)
        .Add("disabledTint", colors.disabled)
        .Add("tintMultiplier", colors.multiplier)
        .Add("fadeDuration", colors.fadeDuration);
    fields.Set<Color>("highlightedTint", [this](Color tint) { colors.highlighted = tint; });
    fields.Set<Color>("selectedTint", [this](Color tint) { colors.selected = tint; });
    fields.Set<SpriteRef>("pressedSprite", [this](SpriteRef sprite) { SetPressedSprite(std::move(sprite)); });
    fields.Set<SpriteRef>("disabledSprite",
                          [this](SpriteRef sprite) { SetDisabledSprite(std::move(sprite)); });
    fields.Set<bool>("interactable", [this](bool yes) { SetInteractable(yes); });
    fields.Choice(
        "transition", transition,
        {{"none", Transition::None}, {"tint", Transition::ColorTint}, {"sprite", Transition::SpriteSwap}});
}

}  // namespace engine
