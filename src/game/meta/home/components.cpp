/*
 * Ties each component class of the main page to the string by which templates name it. It is one
 * flat run of calls without state of its own, and it has to run before a template that uses one of
 * these names is built.
 */
#include "game/meta/home/components.h"

#include "engine/scene/template_library.h"
#include "game/meta/home/flow/home_anim_utility.h"
#include "game/meta/home/flow/home_default_flow_strategy.h"
#include "game/meta/home/flow/home_flow_controller.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/icons/collect_anim_strategy.h"
#include "game/meta/home/icons/page_banner_handler.h"
#include "game/meta/home/main_page.h"
#include "game/meta/home/main_page_caller.h"
#include "game/meta/home/tabs/main_page_tab_button.h"
#include "game/meta/home/tabs/tab_swiper_main_page.h"
#include "game/meta/home/widgets/badge_data_assignor.h"
#include "game/meta/home/widgets/level_scroll_rect.h"
#include "game/meta/home/widgets/level_star_holder.h"
#include "game/meta/home/widgets/scroll_page.h"
#include "game/meta/home/widgets/second_scroll_rect.h"

namespace game {

// A new component needs its header above and a line here. Each string repeats the name of its
// class, but the compiler does not compare the two, so a rename has to change both. No call uses
// another's result; the order is alphabetical.
void RegisterHomeComponents() {
    engine::RegisterComponent<BadgeDataAssignor>("BadgeDataAssignor");
    engine::RegisterComponent<CollectAnimStrategy>("CollectAnimStrategy");
    engine::RegisterComponent<HomeAnimUtility>("HomeAnimUtility");
    engine::RegisterComponent<HomeDefaultFlowStrategy>("HomeDefaultFlowStrategy");
    engine::RegisterComponent<HomeFlowController>("HomeFlowController");
    engine::RegisterComponent<HomeTab>("HomeTab");
    engine::RegisterComponent<LevelScrollRect>("LevelScrollRect");
    engine::RegisterComponent<LevelStarHolder>("LevelStarHolder");
    engine::RegisterComponent<MainPage>("MainPage");
    engine::RegisterComponent<MainPageCaller>("MainPageCaller");
    // No header above bears this name, so the class comes in with one of the others.
    engine::RegisterComponent<MainPageHomeTabButton>("MainPageHomeTabButton");
    engine::RegisterComponent<MainPageTabButton>("MainPageTabButton");
    engine::RegisterComponent<PageBannerHandler>("PageBannerHandler");
    engine::RegisterComponent<ScrollPage>("ScrollPage");
    engine::RegisterComponent<SecondScrollRect>("SecondScrollRect");
    engine::RegisterComponent<TabSwiperMainPage>("TabSwiperMainPage");
}

}  // namespace game
