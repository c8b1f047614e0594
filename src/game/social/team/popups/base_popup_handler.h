#pragma once

#include "ui/popup/popup_handler.h"

namespace game::troupel {

// The base of the team popups, whose templates build on "TeamPopup". It lies above the popups that are open,
// with a dimming blocker behind it. An override of a hook or of Describe calls this one.
class BasePopupHandler : public ui::PopupHandler {
public:
    // Whether "popup_in" and "popup_out" join the team's own sound.
    enum class Slide { Silent, Sounds };

    engine::Canvas* Canvas();

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    void OnEscape() override { HandleEscapeKey(); }

    virtual bool UseBlocker() const { return true; }
    virtual bool HandleClickOutside() const { return false; }
    virtual bool AutoSetSortingOrder() const { return true; }
    // It is on top, and nothing is locked.
    virtual bool CanEscape() const;
    virtual void OnClickOutside();
    virtual void HandleEscapeKey();
    virtual void OnClickClose();
    virtual void OnClickCloseReturnBool(bool b);

    void WhenDestroyed() override;
    void Describe(engine::Fields& fields) override;

protected:
    explicit BasePopupHandler(Slide slide) : slide(slide) {}

private:
    const Slide slide;
    engine::Canvas* canvas = nullptr;
};

// How the team popups open: with a small bounce. They close at once.
class CustomScaleAnimation final : public engine::Component, public ui::IPopupAnimation {
public:
    engine::Task<> AnimationIn() override;
    engine::Task<> AnimationOut() override { return {}; }

    void WhenCreated() override { originScale = root->LocalScale(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* root = nullptr;
    engine::Vec3 originScale;
};

}  // namespace game::troupel
