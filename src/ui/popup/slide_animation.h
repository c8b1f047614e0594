#pragma once

#include "engine/motion/ease.h"
#include "engine/scene/component.h"
#include "ui/popup/popup_handler.h"

namespace ui {

// The content slides in from an edge of the screen, and out to one.
class SlideAnimation final : public engine::Component, public IPopupAnimation {
public:
    enum class DIRECTION { RANDOM, LEFT, RIGHT, UP, DOWN };

    engine::Task<> AnimationIn() override;
    engine::Task<> AnimationOut() override;

    // What the screen shows now, in design units.
    engine::Vec2 GetPixelSize() const;
    // A screen away from the middle. RANDOM draws anew each time.
    engine::Vec2 GetTargetPosition(DIRECTION direction);

    // One unit that way.
    static engine::Vec2 StepTowards(DIRECTION direction);
    static void AddDirectionField(engine::Fields& fields, std::string_view name, DIRECTION& direction);

    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* root = nullptr;
    DIRECTION inDirection = DIRECTION::RANDOM;
    float inDuration = 0.5f;
    engine::Ease inEaseType = engine::Ease::OutBack;
    DIRECTION outDirection = DIRECTION::RANDOM;
    float outDuration = 0.5f;
    engine::Ease outEaseType = engine::Ease::InBack;
};

}  // namespace ui
