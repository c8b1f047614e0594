#pragma once

#include "engine/scene/component.h"

namespace engine {
class LayoutRect;
}

namespace game {

class MainPlayButtonHolder;
class MetaIcon;
class PageBannerHandler;

// Slides the home's five groups in and out: the top, the tab bar, the play button, the meta icon and the
// columns. It only sets offsets, so the template decides where they rest. Any call may come in any state.
class HomeAnimUtility final : public engine::Component {
public:
    static constexpr double IconAnimDuration = 0.5;
    static constexpr double UIAnimDuration = 0.4;
    static constexpr float IconPosXWhenHidden = 250;
    static constexpr float IconPosXWhenShown = 0;

    engine::Task<> AnimShowUI();
    engine::Task<> AnimHideUI();
    // The collect animations of both columns, the right one first.
    engine::Task<> AnimateUpdateIcons();

    void UpdatePlayButtonDirectly(int levelIndex);

    void HideTopUIDirectly();
    void HideBottomUIDirectly();
    void HidePlayButtonDirectly();
    void UpdateMetaIconDirectly();
    void HideMetaIconDirectly();
    void HideIconsDirectly();

    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect& TabsRoot() const;

    engine::Task<> AnimShowTopUI();
    engine::Task<> AnimHideTopUI();
    engine::Task<> AnimShowBottomTabs();
    engine::Task<> AnimHideBottomTabs();
    engine::Task<> ShowPlayButtonPosAnimation();
    engine::Task<> HidePlayButtonPosAnimation();
    engine::Task<> ShowMetaIconPosAnimation();
    engine::Task<> HideMetaIconPosAnimation();
    // Waits only when there is an icon to be seen.
    engine::Task<> MakeIconsAppearFromSide();
    void HideIconsAnimation();

    engine::LayoutRect* playButtonRoot = nullptr;
    MainPlayButtonHolder* playButton = nullptr;
    engine::LayoutRect* metaIconRoot = nullptr;
    MetaIcon* metaIcon = nullptr;
    engine::LayoutRect* topBannerRoot = nullptr;
    PageBannerHandler* leftBannerHandler = nullptr;
    PageBannerHandler* rightBannerHandler = nullptr;
};

}  // namespace game
