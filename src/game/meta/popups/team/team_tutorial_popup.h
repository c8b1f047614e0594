#pragma once

#include "ui/popup/popup_handler.h"

namespace engine {
class Animator;
class LayoutRect;
}  // namespace engine

namespace game {

// Points at the team's tab when teams have opened. It is opened with that tab's button, as a
// Handle<SceneObject>.
class TeamTutorialPopup final : public ui::PopupHandler {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickPlayButton();
    void Describe(engine::Fields& fields) override;

private:
    void SetPos(const engine::SceneObject& target);
    void PlayHandAnim();

    engine::SceneObject* tsTutorial = nullptr;
    engine::LayoutRect* tsTabTeam = nullptr;
    engine::Animator* handAnimator = nullptr;
};

}  // namespace game
