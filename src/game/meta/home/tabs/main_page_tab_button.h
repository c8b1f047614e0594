#pragma once

#include "engine/motion/tween.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/ui/status/gain/gain_animatable.h"
#include "game/ui/tutorial_button_holder.h"
#include "ui/tabs/tab_button.h"

namespace engine {
class LayoutRect;
class ParticleEffect;
class TextLabel;
}  // namespace engine

namespace game {

// A button of the main page's bar. That of the tab on screen is twice as wide as the others, and alone shows
// its background, a raised icon and its title.
class MainPageTabButton : public ui::TabButton, public ITutorialButtonHolder {
public:
    ui::TabSwiperType TabSwiperType() const override { return CustomTabSwiperType::MainPage; }
    ui::TabType TabType() const override { return tabType; }
    bool WillInteractWhenFocus() const override { return false; }

    void OnClickTab() override;
    void Initialize(int tabIndex, ui::TabSwiper& swiper) override;
    void ToggleTabButton(int activeButtonIndex, ui::PlayAnim playAnim = ui::PlayAnim::Yes) override;

    T_Page PageType() const override { return T_Page::MAIN; }
    std::string TypeName() const override { return "MainTabButton"; }
    long InstanceID() const override;
    engine::LayoutRect& ButtonTransform() const override;
    std::function<void()> OnClickTutorialButton() override;

    void Describe(engine::Fields& fields) override;

protected:
    void UpdateButtonWidth(int activeButtonIndex, ui::PlayAnim playAnim) override;
    void UpdateButtonPosition(int activeButtonIndex, ui::PlayAnim playAnim) override;
    float GetButtonWidth(int activeButtonIndex) const override;
    float GetButtonPositionX(int activeButtonIndex) const override;

    engine::TextLabel* titleText = nullptr;

private:
    float NarrowWidth() const;
    void PlayGrowingAnim(ui::PlayAnim playAnim);

    ui::TabType tabType = MainPageTabType::Home;
    engine::LayoutRect* iconPivot = nullptr;
    engine::SceneObject* background = nullptr;
    engine::Vec3 onDownScale{0.75f, 0.75f, 0.75f};
    bool isFocused = false;
    engine::Tween resizing, moving, growing;
};

// Gained things can fly to it.
class MainPageHomeTabButton final : public MainPageTabButton, public IGainAnimatable {
public:
    engine::SceneObject& GainObject() const override { return Object(); }
    // Keeps nothing, and says so in a warning.
    void GainItem(const RewardInfo&) override;
    void OnArrived() override;
    engine::Vec3 GetDestPos() const override;
    engine::Vec3 GetDestScale() const override;

    void Describe(engine::Fields& fields) override;

private:
    engine::ParticleEffect* gainEffect = nullptr;
    engine::SceneObject* gainDestPosition = nullptr;
};

}  // namespace game
