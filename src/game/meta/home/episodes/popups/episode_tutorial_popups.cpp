/*
 * Runs two tutorial popups, one for the home's meta icon and one for the episode tab. The first
 * borrows the real icon: on entering it notes where the icon sits, moves it below its own button
 * root and places a bubble and an arrow by it, and on leaving it puts the icon back. The second
 * leaves the display to its base class and adds the mark that it has been shown.
 */
#include "game/meta/home/episodes/popups/episode_tutorial_popups.h"

#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/episodes/scenery/meta_icon.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/main_page_tab_type.h"
#include "ui/popup/popup_manager.h"
#include "ui/tabs/tab.h"
#include "ui/tabs/tab_swiper.h"

namespace game {

using namespace engine;

namespace {

// None while another tab is shown.
MetaIcon* MetaIconInView() {
    // The chain also ends in null when there is no swiper or when the tab holds no icon.
    // OnWillEnter then lifts nothing, and metaIconTransform stays empty.
    const ui::TabSwiper* const swiper = ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage);
    const ui::Tab* const tab = swiper ? swiper->CurrentTab() : nullptr;
    return tab ? tab->Object().GetBelow<MetaIcon>() : nullptr;
}

}  // namespace

void MetaIconTutorialPopup::OnWillEnter(const ui::AnyValue&) {
    ConnectionStepLogHelper::SendMetaTutorial(1);
    if (MetaIcon* const icon = MetaIconInView()) Lift(icon->Object());
    arrowAnimator->SetTrigger("ArrowMoveDown");
}

void MetaIconTutorialPopup::Lift(SceneObject& icon) {
    metaIconTransform = icon;
    // Parent, position and sibling index are noted before SetParent, which changes the first and
    // the last of them.
    originParent = icon.Parent();
    originPosition = icon.WorldPosition();
    originSiblingIndex = icon.SiblingIndex();
    icon.SetParent(*buttonRoot, KeepPlace::World);
    icon.SetWorldPosition(originPosition);
    // The bubble is centred across at x = 0 and takes just its height from the icon, six units up.
    // The arrow follows the icon in both directions, one unit above it.
    tsTutorialBubble->SetWorldPosition({0, originPosition.y + 6 * worldUnit, 0});
    arrowAnimator->Object().SetWorldPosition(originPosition + Vec3{0, worldUnit, 0});
}

void MetaIconTutorialPopup::OnWillLeave() {
    // True when no icon was lifted, and then there is nothing to give back.
    if (!metaIconTransform || !originParent) return;
    metaIconTransform->SetParent(*originParent, KeepPlace::World);
    metaIconTransform->SetWorldPosition(originPosition);
    // Comes after SetParent, because the index counts among the children of the parent the icon
    // has at that moment.
    metaIconTransform->SetSiblingIndex(originSiblingIndex);
}

void MetaIconTutorialPopup::OnClickMetaIcon() {
    ui::PopupManager::CloseByName(Name);
}

void MetaIconTutorialPopup::Describe(Fields& fields) {
    fields.Add("buttonRoot", buttonRoot)
        .Add("arrowAnimator", arrowAnimator)
        .Add("tsTutorialBubble", tsTutorialBubble)
        // While the icon is lifted, its button finds this popup above it in place of the home.
        .Operation("OnClickMetaIcon", [] { HomeTab::Current()->OnClickMetaIcon(); })
        // With no icon to tap, the curtain is the only way out.
        .Operation("OnClickCurtain", [this] {
            if (!metaIconTransform) OnClickMetaIcon();
        });
}

void EpisodeSceneTutorialPopup::OnWillEnter(const ui::AnyValue& param) {
    // Marked on entering, so the way the popup is left makes no difference.
    MetaManager::Instance().SetHasShownEpisodeSceneTutorial(true);
    TabTutorialPopup::OnWillEnter(param);
}

void EpisodeSceneTutorialPopup::Describe(Fields& fields) {
    TabTutorialPopup::Describe(fields);
    fields.Add("tsTabEpisode", tsTab);
}

}  // namespace game
