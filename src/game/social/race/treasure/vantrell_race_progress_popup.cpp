/*
 * Shows the racers of a table in lanes and, when a reward is waiting, leads on to the reward
 * popup. SetData runs on entering: it sets timer and text, puts the player first, hands each lane
 * a racer or null, and may start ShowEndingAsync. That routine sets willBeClosed, which both ways
 * of closing by hand check through Interactable. On leaving, the lanes return their medals to the
 * pool.
 */
#include "game/social/race/treasure/vantrell_race_progress_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/social/race/treasure/vantrell_race_widgets.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using foundation::Debugger;
using ui::PopupManager;

void VantrellRaceProgressPopup::SetData(const SharedRaceData& data) {
    if (!data)
        return Debugger::Assert(false, "VantrellRaceProgressPopup :: SetData : Invalid vantrellRaceData");
    if (data->rankingDocument) {
        timer->SetFinishTime(data->rankingDocument->endTime);
        descriptionLabel->SetText(fmt::format("Beat {0} levels faster than others\nto win amazing rewards!",
                                              VantrellRaceHelper::MaxScore()));
    }
    const LeaderBoardState state = VantrellRaceDataHelper::GetLeaderBoardState(data->leaderboardData);
    Debugger::Assert(state != LeaderBoardState::NotJoined,
                     "VantrellRaceProgressPopup :: SetData : Invalid leaderboardData");
    Debugger::Assert(state != LeaderBoardState::Finished || data->receiveRewardResult,
                     "VantrellRaceProgressPopup :: SetData : Invalid rewardResult");

    const auto racers = SortItemList(VantrellRaceDataHelper::RacersOf(data->leaderboardData));
    // Lanes without a racer get null and hide: with five lanes and three racers the last two go.
    // Racers beyond the number of lanes are not drawn.
    for (size_t i = 0; i < raceLineList.size(); ++i)
        raceLineList[i]->SetData(i < racers.size() ? racers[i].get() : nullptr, data->rankingDocument);
    if (VantrellRaceDataHelper::IsRewardWaiting(*data)) StartRoutine(ShowEndingAsync(data));
}

std::vector<SharedRacer> VantrellRaceProgressPopup::SortItemList(std::vector<SharedRacer> racers) {
    // Stable, so the others keep their order: A, B, me, C becomes me, A, B, C.
    std::ranges::stable_partition(
        racers, [](const SharedRacer& racer) { return VantrellRaceDataHelper::IsMyItemData(racer.get()); });
    return racers;
}

// The data is taken by value, so the routine holds its own share of it through the delay.
engine::Task<> VantrellRaceProgressPopup::ShowEndingAsync(SharedRaceData data) {
    // Set ahead of the delay, so that a tap in those 2.5 seconds can't close the popup before the
    // reward popup is queued.
    willBeClosed = true;
    co_await engine::Delay(2.5);
    PopupManager::Queue("VantrellRaceRewardPopup", data);
    PopupManager::Close();
}

void VantrellRaceProgressPopup::OnDidLeave() {
    // The medals belong to the pool and not to this popup, so they go back before it is gone.
    for (VantrellRaceProgressPopupRaceLine* line : raceLineList)
        line->ReturnMedal();
}

void VantrellRaceProgressPopup::OnClickQuit() {
    OnClickCurtain();
}

void VantrellRaceProgressPopup::OnClickCurtain() {
    if (Interactable()) PopupManager::Close();
}

void VantrellRaceProgressPopup::Describe(engine::Fields& fields) {
    fields.Add("timer", timer)
        .Add("descriptionLabel", descriptionLabel)
        .Add("raceLineList", raceLineList)
        .Operation("OnClickQuit", [this] { OnClickQuit(); });
}

}  // namespace game
