#include "game/social/team/team_tab.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/player_info.h"
#include "game/meta/sync/network_recovery_helper.h"
#include "game/social/team/team_screen.h"
#include "game/social/team/troupel_custom.h"
#include "ui/tabs/tab_swiper.h"

namespace game {

using troupel::Teams;

TeamTab* TeamTab::Shown() {
    const ui::TabSwiper* const swiper = ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage);
    return swiper ? dynamic_cast<TeamTab*>(swiper->CurrentTab()) : nullptr;
}

void TeamTab::GoTo() {
    if (ui::TabSwiper* const swiper = ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage))
        swiper->StartGoToTab(MainPageTabType::Team);
}

std::string TeamTab::Title() {
    return Teams().HasTeam() ? "Team" : "Teams";
}

void TeamTab::Initialize(ui::TabSwiper& swiper) {
    Tab::Initialize(swiper);
    tab->Init(std::make_shared<TroupelCustom>());
    UpdateScoreAndRefresh();
}

void TeamTab::Refresh() {
    SetTitle();
    tab->Refresh();
}

void TeamTab::OnWillLoad() {
    Tab::OnWillLoad();
    UpdateScoreAndRefresh();
    StopRoutine(recovery);
    recovery = StartRoutine(KeepInReach());
}

engine::Task<bool> TeamTab::OnDidLoad() {
    tab->CheckFirstTeamTutorial();
    return Tab::OnDidLoad();
}

void TeamTab::OnDidUnload() {
    StopRoutine(recovery);
    Tab::OnDidUnload();
}

void TeamTab::SetTitle() {
    textTitle->SetText(Title());
}

void TeamTab::UpdateScoreAndRefresh() {
    tab->UpdateScore(PlayerInfo::HighestClearedLevelIndex() + 1);
    Refresh();
}

engine::Task<> TeamTab::KeepInReach() {
    constexpr double pause = 5;
    for (;;) {
        co_await TryRecoverTroupelAsync();
        co_await engine::Delay(pause);
        co_await engine::WaitUntil([this] { return tab->IsOutOfReach(); });
        UpdateScoreAndRefresh();
    }
}

engine::Task<> TeamTab::TryRecoverTroupelAsync() {
    // The account's start must not end with this page.
    const bool isReady = co_await engine::WithCancellation(NetworkRecoveryHelper::EnsureOstraneReadyAsync(),
                                                           {}, foundation::ApplicationScope());
    if (!isReady || Teams().IsSocketConnected()) co_return;
    co_await Teams().ManuallyConnectSocketAsync();
    UpdateScoreAndRefresh();
}

void TeamTab::Describe(engine::Fields& fields) {
    fields.Add("textTitle", textTitle).Add("tab", tab).Operation("OnClickHowToPlay", [this] {
        OnClickHowToPlay();
    });
}

}  // namespace game
