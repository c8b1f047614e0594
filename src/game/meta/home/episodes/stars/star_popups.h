#pragma once

#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

// Tells that levels give stars. It closes with true when the player wants to play one.
class StarPopup : public ui::BasePopupHandler, public IOnObjectClickListener {
public:
    void OnClickPlay() { ui::PopupManager::Close(true); }
    virtual void OnClickQuit() { ui::PopupManager::Close(false); }
    void OnClickObject() override { OnClickQuit(); }
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;
};

class EarnStarPopup final : public StarPopup {
public:
    static constexpr const char* Name = "EarnStarPopup";

    EarnStarPopup() : StarPopup(Name) {}
};

// The first time it is a step of the tutorial, and Play is the only way out.
class NotEnoughStarPopup final : public StarPopup {
public:
    static constexpr const char* Name = "NotEnoughStarPopup";

    NotEnoughStarPopup() : StarPopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickQuit() override;
    void Describe(engine::Fields& fields) override;

private:
    bool CanEscape() const override { return !isTutorial && StarPopup::CanEscape(); }

    engine::SceneObject* goQuitButton = nullptr;
    engine::Animator* arrowAnimator = nullptr;
    bool isTutorial = false;
};

}  // namespace game
