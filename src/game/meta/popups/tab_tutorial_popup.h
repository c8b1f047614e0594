#pragma once

#include "ui/popup/popup_handler.h"

namespace engine {
class Animator;
class LayoutRect;
}  // namespace engine

namespace game {

// Points at a button of the main page's bar, which it is opened with as a Handle<SceneObject>. Only a tap on
// the frame that it lays over that button closes it.
class TabTutorialPopup : public ui::PopupHandler {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickPlayButton();
    void Describe(engine::Fields& fields) override;

protected:
    engine::LayoutRect* tsTab = nullptr;  // the frame

private:
    void SetPos(const engine::SceneObject& target);
    void PlayHandAnim();

    engine::SceneObject* tsTutorial = nullptr;
    engine::Animator* handAnimator = nullptr;
};

}  // namespace game
