#pragma once

#include "engine/motion/ease.h"
#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace game {

// The base of the popups that explain a feature, one item after another. Their animation calls ShowTutorial,
// and AppearTapToClaim when the prompt to go on shows; only then can they be closed by key or curtain.
class SequentialInfoPopup : public ui::BasePopupHandler {
public:
    void OnWillEnter(const ui::AnyValue& param) override;

    // Lets the items grow from whatever scale they have. Touches are locked meanwhile.
    engine::Task<> ShowTutorial();
    void AppearTapToClaim() { canClose = true; }

    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }
    bool CanEscape() const override { return canClose && BasePopupHandler::CanEscape(); }

private:
    std::vector<engine::SceneObject*> animateTargetRects;
    float titleAnimEndTime = 0.2f;
    float interval = 0.1f;  // from the start of one item to that of the next
    float duration = 0.2f;
    engine::Ease ease = engine::Ease::OutBack;
    bool canClose = false;
};

}  // namespace game
