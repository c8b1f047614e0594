#include "game/social/team/team_screen.h"

#include "engine/core/current_thread.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/popups/notices/service_unavailable_notice.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/social/team/team_tab.h"
#include "game/social/team/troupel_manager.h"
#include "game/startup/newest_game.h"
#include "platform/account/ostrane_helper.h"
#include "services/team/troupel_config.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game::troupel {

using namespace engine;
using foundation::ApplicationScope;
using platform::OstraneHelper;
using services::team::TroupelConfig;

namespace {

bool IsOutage() {
    return OstraneHelper::IsDisconnectedByServiceUnavailable(TroupelConfig::Services());
}

bool IsFirstTeamRewardDue() {
    return game::TeamTab::Shown() && Teams().HasTeam() && !TroupelManager::HasShownFirstTeamTutorialKey();
}

}  // namespace

void TeamTab::WhenEnabled() {
    listeners.push_back(
        Teams().OnConnectionChanged.AddListener([this](bool connected) { OnChangeDBConnection(connected); }));
    listeners.push_back(Teams().OnMyDataValueChanged.AddListener([this](auto&, auto&) { UpdateContent(); }));
}

void TeamTab::Init(std::shared_ptr<services::team::Troupel> settings) {
    Teams().Initialize(std::move(settings));
    UpdateContent();
    if (Teams().Initialized()) ApplicationScope().Run(Teams().ManuallyConnectSocketAsync());
}

void TeamTab::Refresh() {
    StopRoutine(reading);
    reading = StartRoutine(ReadMyInfo());
    ShowPanels();
}

Task<> TeamTab::ReadMyInfo() {
    // When the network has just come back, the account is about to.
    co_await WithCancellation(OstraneHelper::WaitReady(), {}, ApplicationScope());
    co_await Teams().UpdateMyInfoAsync();
    // That an outage has kept it from being read says nothing about the connection after it.
    hasReadFailed = !Teams().IsMembershipKnown() && !IsOutage();
    ShowPanels();
}

void TeamTab::UpdateScore(int level, int crown) {
    lastLevel = level;
    ApplicationScope().Run(Teams().UpdateMyScoreAsync(level, crown));
}

void TeamTab::OnChangeDBConnection(bool connected) {
    constexpr std::string_view line = "team db debug TeamSceneHandler::OnChangeDBConnection ";
    foundation::Debugger::Verbose(fmt::format("{}{}", line, connected));
    foundation::Debugger::Verbose(fmt::format("{}{}", line, CurrentThread()));
    hasReadFailed = false;
    ShowPanels();
    if (!connected) return;
    // What was asked for without a connection came to nothing, and the client has none in its first frame.
    UpdateScore(lastLevel);
    Refresh();
}

// -- the panels

void TeamTab::ShowPanels() {
    const bool isOpen = Teams().IsOpen(), isOutage = IsOutage(), hasTeam = Teams().HasTeam();
    const bool isKnown = Teams().IsMembershipKnown();
    const bool isReachable = Teams().IsConnected() && (isKnown || !hasReadFailed);
    lockUI->SetActive(!isOpen);
    noConnection->SetActive(isOpen && !isReachable && !isOutage);
    // With neither of the two it says that it is loading.
    unLockUI->SetActive(isOpen && isReachable);
    soloGO->SetActive(isKnown && !hasTeam && !isOutage);
    groupGO->SetActive(hasTeam);
    serviceUnavailable->SetActive(isOutage);
    if (isOutage)
        serviceUnavailableText->SetText(
            ServiceUnavailableTextHelper::GetMaintenanceText(TroupelConfig::Services()));
}

bool TeamTab::IsOutOfReach() const {
    return Teams().IsOpen() &&
           (!Teams().IsTeamDBValid() || !Teams().IsMembershipKnown() || Teams().LacksChat() || IsOutage());
}

void TeamTab::UpdateContent() {
    ShowPanels();
    if (game::TeamTab* const tab = game::TeamTab::Shown()) tab->SetTitle();
    if (groupGO->IsActive()) {
        GetTeamUI(std::exchange(currentTabIndex, TabIndex::Join)).Deactivate();
        chatUI->Redraw();
        CheckFirstTeamTutorial();
    } else if (soloGO->IsActive()) {
        OnClickTab(currentTabIndex);
        topNodeHandler->SetCurrentTab(currentTabIndex);
    }
}

void TeamTab::OnClickTab(TabIndex index) {
    if (index == currentTabIndex) return GetTeamUI(index).Redraw();
    GetTeamUI(std::exchange(currentTabIndex, index)).Deactivate();
    GetTeamUI(index).Activate();
}

TeamUIBase& TeamTab::GetTeamUI(TabIndex index) const {
    return *(index == TabIndex::Join ? joinUI : index == TabIndex::Search ? searchUI : createUI);
}

// -- the first team

void TeamTab::CheckFirstTeamTutorial() {
    if (IsFirstTeamRewardDue() && !IsRunning(firstTeamReward))
        firstTeamReward = StartRoutine(GiveFirstTeamReward());
}

Task<> TeamTab::GiveFirstTeamReward() {
    co_await WaitUntil([] { return !ui::PopupManager::CurrentPopup() && !ui::ScreenMultiLock::IsLock(); });
    co_await Delay(0.2);
    co_await NewestGame::AwaitBeforeGift();
    if (!IsFirstTeamRewardDue()) co_return;
    {
        const Preferences::Batch oneWrite;
        TroupelManager::SetHasShownFirstTeamTutorialKey(true);
        ApplicationScope().Run(RewardManager::GiveRewardsAndShowAnim(
            TillwardStatus::EARN, TroupelManager::Instance().GetFirstTeamTutorialRewardInfos(),
            "teamscene_firstjoin"));
    }
    DataSyncHelper::UploadTeamData();
}

void TeamTab::Describe(Fields& fields) {
    fields.Add("noConnection", noConnection)
        .Add("serviceUnavailable", serviceUnavailable)
        .Add("serviceUnavailableText", serviceUnavailableText)
        .Add("lockUI", lockUI)
        .Add("unLockUI", unLockUI)
        .Add("topNodeHandler", topNodeHandler)
        .Add("soloGO", soloGO)
        .Add("joinUI", joinUI)
        .Add("searchUI", searchUI)
        .Add("createUI", createUI)
        .Add("groupGO", groupGO)
        .Add("chatUI", chatUI);
}

}  // namespace game::troupel
