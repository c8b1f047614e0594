#include "game/social/team/team_open_popup_check.h"

#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/social/team/troupel_manager.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "ui/tabs/tab_swiper.h"

namespace game {

namespace {

ui::TabSwiper& MainTabs() {
    return *ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage);
}

}  // namespace

ui::AnyValue TeamOpenPopupCheck::PopupOpenParam() const {
    return engine::Handle(MainTabs().GetTabInfo(MainPageTabType::Team)->button->Object());
}

bool TeamOpenPopupCheck::CanShow() const {
    return !TroupelManager::HasShownTeamTutorial() && troupel::Teams().IsOpen() &&
           !MetaManager::Instance().CanShowEpisodePageTutorial();
}

engine::Task<ui::AnyValue> TeamOpenPopupCheck::ShowPopup() {
    co_await BaseCheckablePopup::ShowPopup();
    co_await MainTabs().GoToTab(MainPageTabType::Team);
    co_return ui::AnyValue();
}

engine::Task<ResultsOfFlow> TeamOpenPopupCheck::ProcessAfterClosePopup(ui::AnyValue) {
    ConnectionStepLogHelper::SendTeamTutorial(1);
    co_return ResultsOfFlow::StopMainSceneFlow;
}

}  // namespace game
