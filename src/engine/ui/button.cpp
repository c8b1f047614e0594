#include "engine/ui/button.h"

#include "engine/core/console.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"

#include <fmt/format.h>

namespace engine {
namespace {

// The nearest component upwards that knows the operation.
bool CallUpwards(SceneObject* object, std::string_view operation) {
    for (; object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            if (component->Call(operation)) return true;
        }
    }
    return false;
}

}  // namespace

void Button::WhenCreated() {
    if (!target) target = Object().Get<Image>();
    ShowState(state);
}

void Button::WhenDisabled() {
    isHeld = isUnderPointer = false;
    Refresh();
}

void Button::SetInteractable(bool yes) {
    interactable = yes;
    Refresh();
}

void Button::Click() {
    if (!interactable || !IsActive()) return;
    clicked.Call();
    if (!operation.empty() && !CallUpwards(&Object(), operation)) {
        Console::Write(ConsoleEntry::Error,
                       fmt::format("{}: nothing above knows \"{}\"", Object().FullName(), operation));
        operation.clear();
    }
}

void Button::OnPointerDown(const PointerEvent&) {
    isHeld = isUnderPointer = true;
    Refresh();
}

void Button::OnPointerUp(const PointerEvent&) {
    isHeld = false;
    Refresh();
}

void Button::OnPointerEnter(const PointerEvent&) {
    isUnderPointer = true;
    Refresh();
}

void Button::OnPointerExit(const PointerEvent&) {
    isUnderPointer = false;
    Refresh();
}

void Button::Refresh() {
    const bool pressed = isHeld && isUnderPointer;
    const ButtonState now = !interactable ? ButtonState::Disabled
                            : pressed     ? ButtonState::Pressed
                                          : ButtonState::Normal;
    if (now == state) return;
    state = now;
    ShowState(state);
}

void Button::ShowState(ButtonState shown) {
    if (!target) return;
    // What others gave the image is its own look from now on.
    if (target->Shown() != shownSprite) normalSprite = target->Shown();
    if (target->Tint() != shownTint) ownTint = target->Tint();

    shownSprite = normalSprite;
    shownTint = ownTint;
    const bool isPressed = shown == ButtonState::Pressed;
    if (shown == ButtonState::Normal) {
        shownTint = ownTint * normalTint;
    } else if (const SpriteRef& sprite = isPressed ? pressedSprite : disabledSprite) {
        shownSprite = sprite;
    } else {
        shownTint = ownTint * (isPressed ? pressedTint : disabledTint);
    }
    if (shownSprite != target->Shown()) target->SetSprite(shownSprite);
    target->SetTint(shownTint);
}

void Button::Describe(Fields& fields) {
    fields.Add("target", target)
        .Add("pressedSprite", pressedSprite)
        .Add("disabledSprite", disabledSprite)
        .Add("normalTint", normalTint)
        .Add("pressedTint", pressedTint)
        .Add("disabledTint", disabledTint)
        .Add("onClick", operation);
    fields.Set<bool>("interactable", [this](bool yes) { SetInteractable(yes); });
}

}  // namespace engine
