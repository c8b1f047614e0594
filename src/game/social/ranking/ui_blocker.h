#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <functional>
#include <string>

namespace engine {
class Image;
}

namespace game {

// Lies over the whole screen just below something that floats, and takes every press that misses that. There
// is at most one for each key, for which the id of the floating object serves. Who sets one up hides it, at
// the latest when he is switched off.
//
// The templates "VantrellRush_UIBlocker" and "Marquel_UIBlocker" are clear; "Troupel_UIBlocker" dims.
class UIBlocker final : public engine::Component, public engine::PressListener {
public:
    static void Setup(const std::string& templateName, long key, std::function<void()> onClick,
                      const std::string& sortingLayer, int sortingOrder);
    // A key without a blocker does nothing.
    static void Hide(long key);

    void OnPointerDown(const engine::PointerEvent&) override;
    void OnPointerUp(const engine::PointerEvent&) override {}
    void Describe(engine::Fields& fields) override;

private:
    void ShowInternal();

    engine::Canvas* canvas = nullptr;
    engine::Image* image = nullptr;
    float dimming = 0;

    std::function<void()> onClick;
    engine::Tween fading;
};

}  // namespace game
