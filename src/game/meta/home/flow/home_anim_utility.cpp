#include "game/meta/home/flow/home_anim_utility.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/meta/home/episodes/scenery/meta_icon.h"
#include "game/meta/home/episodes/stars/page_overlays.h"
#include "game/meta/home/icons/page_banner_handler.h"
#include "game/meta/home/main_page.h"
#include "game/play/popups/entry/main_play_button_holder.h"
#include "game/ui/status/status_overlay.h"

namespace game {

using namespace engine;

namespace {

constexpr double quickSlide = 0.2;
constexpr float hiddenTabsY = -250;
constexpr float hiddenButtonY = -500;
constexpr Vec2 metaIconPlace{270, 20};

float HiddenTopY() {
    return 300 + StarOverlay::NotchHeight();
}

// A slower slide that still runs would bring the group back.
void PlaceGroup(LayoutRect& group, Vec2 position) {
    Tweens::KillTarget(group.Object());
    group.SetAnchoredPosition(position);
}

Tween SlideGroup(LayoutRect& group, Axis axis, float end, double seconds, Ease ease) {
    Tweens::KillTarget(group.Object());
    return MoveAnchored(group, axis, end, seconds).SetEase(ease, 1);
}

Tween SlideGroupIn(LayoutRect& group, Axis axis, float end, double seconds) {
    return SlideGroup(group, axis, end, seconds, Ease::OutBack);
}

Tween SlideGroupOut(LayoutRect& group, Axis axis, float end) {
    return SlideGroup(group, axis, end, quickSlide, Ease::InBack);
}

}  // namespace

// -- all groups

Task<> HomeAnimUtility::AnimShowUI() {
    Task<> slides[] = {ShowPlayButtonPosAnimation(), ShowMetaIconPosAnimation(), AnimShowTopUI(),
                       AnimShowBottomTabs()};
    for (Task<>& slide : slides)
        co_await slide;
    co_await MakeIconsAppearFromSide();
}

Task<> HomeAnimUtility::AnimHideUI() {
    Task<> slides[] = {HidePlayButtonPosAnimation(), HideMetaIconPosAnimation(), AnimHideTopUI(),
                       AnimHideBottomTabs()};
    HideIconsAnimation();
    for (Task<>& slide : slides)
        co_await slide;
}

// -- the top

void HomeAnimUtility::HideTopUIDirectly() {
    StatusOverlay::HideDirectly();
    if (LayoutRect* const stars = MainPageOverlay::RootTransform()) PlaceGroup(*stars, {0, HiddenTopY()});
    PlaceGroup(*topBannerRoot, {0, HiddenTopY()});
}

Task<> HomeAnimUtility::AnimShowTopUI() {
    StatusOverlay::AnimShow(UIAnimDuration);
    if (LayoutRect* const stars = MainPageOverlay::RootTransform())
        SlideGroupIn(*stars, Axis::Y, 0, UIAnimDuration);
    return SlideGroupIn(*topBannerRoot, Axis::Y, 0, UIAnimDuration).AsTask();
}

Task<> HomeAnimUtility::AnimHideTopUI() {
    StatusOverlay::AnimHide(quickSlide);
    if (LayoutRect* const stars = MainPageOverlay::RootTransform())
        SlideGroupOut(*stars, Axis::Y, HiddenTopY());
    return SlideGroupOut(*topBannerRoot, Axis::Y, HiddenTopY()).AsTask();
}

// -- the bottom

LayoutRect& HomeAnimUtility::TabsRoot() const {
    return Object().GetAbove<MainPage>()->TabsRoot();
}

void HomeAnimUtility::HideBottomUIDirectly() {
    PlaceGroup(TabsRoot(), {0, hiddenTabsY});
}

Task<> HomeAnimUtility::AnimShowBottomTabs() {
    return SlideGroupIn(TabsRoot(), Axis::Y, 0, UIAnimDuration).AsTask();
}

Task<> HomeAnimUtility::AnimHideBottomTabs() {
    return SlideGroupOut(TabsRoot(), Axis::Y, hiddenTabsY).AsTask();
}

void HomeAnimUtility::UpdatePlayButtonDirectly(int levelIndex) {
    playButton->UpdateButtons(levelIndex);
}

void HomeAnimUtility::HidePlayButtonDirectly() {
    PlaceGroup(*playButtonRoot, {0, hiddenButtonY});
}

Task<> HomeAnimUtility::ShowPlayButtonPosAnimation() {
    return SlideGroupIn(*playButtonRoot, Axis::Y, 0, quickSlide).AsTask();
}

Task<> HomeAnimUtility::HidePlayButtonPosAnimation() {
    return SlideGroupOut(*playButtonRoot, Axis::Y, hiddenButtonY).AsTask();
}

void HomeAnimUtility::UpdateMetaIconDirectly() {
    metaIcon->Init();
}

void HomeAnimUtility::HideMetaIconDirectly() {
    PlaceGroup(*metaIconRoot, {metaIconPlace.x, hiddenButtonY});
}

Task<> HomeAnimUtility::ShowMetaIconPosAnimation() {
    return SlideGroupIn(*metaIconRoot, Axis::Y, metaIconPlace.y, quickSlide).AsTask();
}

Task<> HomeAnimUtility::HideMetaIconPosAnimation() {
    return SlideGroupOut(*metaIconRoot, Axis::Y, hiddenButtonY).AsTask();
}

// -- the columns

void HomeAnimUtility::HideIconsDirectly() {
    const float y = leftBannerHandler->RectTransform().AnchoredPosition().y;
    PlaceGroup(leftBannerHandler->RectTransform(), {-IconPosXWhenHidden, y});
    PlaceGroup(rightBannerHandler->RectTransform(), {IconPosXWhenHidden, y});
}

Task<> HomeAnimUtility::MakeIconsAppearFromSide() {
    SlideGroupIn(leftBannerHandler->RectTransform(), Axis::X, IconPosXWhenShown, IconAnimDuration);
    const Tween slide =
        SlideGroupIn(rightBannerHandler->RectTransform(), Axis::X, IconPosXWhenShown, IconAnimDuration);
    if (leftBannerHandler->CanShowAnyIcon() || rightBannerHandler->CanShowAnyIcon()) co_await slide;
}

void HomeAnimUtility::HideIconsAnimation() {
    SlideGroupOut(leftBannerHandler->RectTransform(), Axis::X, -IconPosXWhenHidden);
    SlideGroupOut(rightBannerHandler->RectTransform(), Axis::X, IconPosXWhenHidden);
}

Task<> HomeAnimUtility::AnimateUpdateIcons() {
    const bool isRightAhead = rightBannerHandler->CanAnim();
    Task<> right = rightBannerHandler->AnimIcons();
    if (isRightAhead) co_await Delay(0.3);
    co_await leftBannerHandler->AnimIcons();
    co_await right;
}

void HomeAnimUtility::Describe(Fields& fields) {
    fields.Add("playButtonRoot", playButtonRoot)
        .Add("playButton", playButton)
        .Add("metaIconRoot", metaIconRoot)
        .Add("metaIcon", metaIcon)
        .Add("topBannerRoot", topBannerRoot)
        .Add("leftBannerHandler", leftBannerHandler)
        .Add("rightBannerHandler", rightBannerHandler);
}

}  // namespace game
