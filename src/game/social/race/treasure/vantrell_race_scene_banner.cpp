/*
 * Shows the state of the race on a banner and, on a tap, fetches it anew to choose a popup.
 * SetData picks one of three looks: joined with rank and end time, open to join with the time left
 * for that, or switched off. ClickBannerAsync doesn't rely on what is drawn. It checks the
 * connection, loads the data and decides from the leaderboard's state and the reward.
 */
#include "game/social/race/treasure/vantrell_race_scene_banner.h"

#include "engine/device/device.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/race/treasure/vantrell_race_widgets.h"
#include "ui/lock/screen_wait.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

#include <fmt/format.h>

namespace game {

using engine::Task;
using foundation::Debugger;

void VantrellRaceSceneBanner::ClearDraw() {
    // Nothing is known at creation, so timer and rank stay blank until SetData.
    timer->Object().SetActive(false);
    rankLabel->SetText("");
}

void VantrellRaceSceneBanner::CountTo(engine::Moment finishTime) {
    // The time is set while the timer may still be off. Switching it on then starts the count from
    // the right moment.
    timer->SetFinishTime(finishTime);
    timer->Object().SetActive(true);
}

void VantrellRaceSceneBanner::SetData(const SharedRaceData& data) {
    // A missing season is accepted when IsSeasonGone says so, and then goes on to the branches
    // below.
    if (!data || (!data->rankingDocument && !VantrellRaceHelper::IsSeasonGone()))
        return Debugger::Assert(false, "VantrellRaceSceneBanner :: SetData : Invalid vantrellRaceData");

    const SharedSeason& season = data->rankingDocument;
    if (season && VantrellRaceDataHelper::IsValidLeaderBoard(data->leaderboardData)) {
        CountTo(season->endTime);
        const SharedRacer me = VantrellRaceDataHelper::GetMyItemData(data->leaderboardData);
        if (!me) return Debugger::Assert(false, "VantrellRaceSceneBanner :: SetData : myItemData is null");
        rankLabel->SetText(fmt::format("#{0}", me->Rank()));
    } else if (VantrellRaceDataHelper::IsJoinAble(season)) {
        // Someone who hasn't joined sees the time left to join, not the end of the race, and no
        // rank.
        CountTo(season->lastTimeToJoin);
        rankLabel->SetText("");
    } else {
        Object().SetActive(false);
    }
}

// Not as a routine: its own fetch may switch the banner off.
void VantrellRaceSceneBanner::OnClickBanner() {
    foundation::ApplicationScope().Run(ClickBannerAsync());
}

Task<> VantrellRaceSceneBanner::ClickBannerAsync() {
    if (!engine::Device::IsReachable()) {
        VantrellRaceToastMessageAnimPopup::Show("You need an Internet\n connection to join the race");
        co_return;
    }
    // Forced, as the choice of popup below rests on the answer.
    const std::optional<SharedRaceData> loaded =
        co_await ui::AwaitOnScreen(VantrellRaceHelper::GetVantrellRaceDataAsync(RaceFetch::Forced));
    // Empty when the wait gave no data. The player gets a message and no popup opens.
    if (!loaded) co_return ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::NetworkIsUnstable);
    const SharedRaceData& data = *loaded;
    const LeaderBoardState state = VantrellRaceDataHelper::GetLeaderBoardState(data->leaderboardData);
    // A waiting reward goes to the progress popup too, which shows the result and then queues the
    // reward popup itself.
    if (state == LeaderBoardState::Progressing || VantrellRaceDataHelper::IsRewardWaiting(*data))
        co_return ui::PopupManager::Show("VantrellRaceProgressPopup", data);

    // Here no reward is waiting, so the finished table can be confirmed to make room for a new
    // race.
    if (state == LeaderBoardState::Finished) {
        // After a claim that failed, the confirmation would give up a reward that may be there.
        const auto& claim = data->receiveRewardResult;
        if (!claim || !(claim->IsAllowRemoveCacheBeforeClaim() || claim->IsAllowRemoveCacheAfterClaim()))
            co_return Debugger::Assert(false,
                                       "VantrellRaceSceneBanner :: ClickBannerAsync : Invalid rewardResult");
        // Not awaited, so the enter popup opens without waiting for the answer.
        foundation::ApplicationScope().Run(VantrellRaceHelper::ConfirmAsync());
    }
    ui::PopupManager::Show("VantrellRaceEnterPopup", data);
}

void VantrellRaceSceneBanner::Describe(engine::Fields& fields) {
    fields.Add("rankLabel", rankLabel).Add("timer", timer).Operation("OnClickBanner", [this] {
        OnClickBanner();
    });
}

}  // namespace game
