#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "ui/popup/base_popup_handler.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Canvas;
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

// The side of the button at which the arrow stands.
enum class TutorialArrowType { Up, Down, Left, Right };

struct ContentsTutorialParam {
    bool useCurtain = true;
    // They are lifted with the button. None of them may have a canvas of its own.
    std::vector<engine::Handle<engine::SceneObject>> liftObjects = {};
    engine::Handle<engine::Button> button;
    // What the button does afterwards; without it, what it did before. The tutorial's tap does not run it.
    std::function<void()> originButtonEvent = {};
    std::string message;
    float messagePosDistance = 0;  // above the button
    TutorialArrowType arrowType = TutorialArrowType::Up;
};

// Lifts any feature's button above its curtain and points at it. Only a tap on that button closes it.
class ContentsTutorialPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "ContentsTutorialPopup";

    ContentsTutorialPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    // However it is closed, what it borrowed is given back.
    void OnWillLeave() override;
    void Describe(engine::Fields& fields) override;

private:
    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }
    // Opened without a button, it must not hold the player for good.
    bool CanEscape() const override { return !tutorialData.button && BasePopupHandler::CanEscape(); }

    void SetLayer(engine::SceneObject& object);
    void SetButtonAction();
    void SetMessage();
    void SetArrowTransform();
    void SetArrowAnim();
    void ReleaseButton();
    void ReleaseCanvas();

    engine::Image* curtainImage = nullptr;
    engine::LayoutRect* arrowPrentRectTf = nullptr;
    engine::Animator* arrowAnimator = nullptr;
    engine::TextLabel* message = nullptr;
    engine::LayoutRect* messageRectTf = nullptr;
    ContentsTutorialParam tutorialData;
    engine::Button::TakenListeners formerListeners;
    engine::Subscription tap;
    std::vector<engine::Handle<engine::Canvas>> addedCanvases;
};

}  // namespace game
