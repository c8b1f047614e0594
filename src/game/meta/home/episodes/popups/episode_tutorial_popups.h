#pragma once

#include "engine/scene/scene_object.h"
#include "game/meta/popups/tab_tutorial_popup.h"
#include "ui/popup/popup_handler.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

// Lifts the home's meta icon above its curtain and points at it. The icon keeps the home's own tap, which
// has to call OnClickMetaIcon.
class MetaIconTutorialPopup final : public ui::PopupHandler {
public:
    static constexpr const char* Name = "MetaIconTutorialPopup";

    void OnWillEnter(const ui::AnyValue&) override;
    // However it is closed, the icon goes home first.
    void OnWillLeave() override;
    void OnClickMetaIcon();
    void Describe(engine::Fields& fields) override;

private:
    void Lift(engine::SceneObject& icon);

    engine::SceneObject* buttonRoot = nullptr;
    engine::Animator* arrowAnimator = nullptr;
    engine::SceneObject* tsTutorialBubble = nullptr;
    engine::Handle<engine::SceneObject> metaIconTransform, originParent;
    engine::Vec3 originPosition;
    int originSiblingIndex = 0;
};

// Points once at the episode tab.
class EpisodeSceneTutorialPopup final : public TabTutorialPopup {
public:
    static constexpr const char* Name = "EpisodeSceneTutorialPopup";

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;
};

}  // namespace game
