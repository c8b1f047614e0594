/*
 * Draws the race as a strip with three parts, of which one at most is shown, together with the
 * background. Data comes in through the base class's subscription, so a fetch made anywhere
 * redraws the strip by way of SetData. A finished race with a reward waiting first shows the final
 * standing, then after a delay the claim button, which opens the reward popup. Joining from the
 * strip goes straight from the invitation to the standing.
 */
#include "game/social/race/treasure/vantrell_race_popup_banner.h"

#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/debugger.h"
#include "platform/utilities/transform_ext.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using foundation::Debugger;

namespace {

constexpr const char* StartDescription = "Join the Race!";
constexpr const char* FinishDescription = "You Finished {0}!";
constexpr const char* ScoreFormat = "{0}/{1}";

}  // namespace

void VantrellRacePopupBannerInfo::SetButtonAction(std::function<void()> action) {
    // The action is set anew each time a part is shown. Without clearing, a single tap would run
    // the actions of all earlier showings too.
    button->RemoveAllListeners();
    button->AddListener(std::move(action));
}

void VantrellRacePopupBannerInfo::SetText(std::string text) {
    textLabel->SetText(std::move(text));
}

void VantrellRacePopupBannerInfo::ShowConnecting(bool isShown) {
    // Hiding the button is also what keeps a second tap from starting another join while one is
    // under way.
    button->Object().SetActive(!isShown);
    buffering->SetActive(isShown);
}

void VantrellRacePopupBannerInfo::Describe(Fields& fields) {
    fields.Add("textLabel", textLabel).Add("button", button).Add("buffering", buffering);
}

void VantrellRacePopupBannerUser::SetName(std::string name) {
    nameLabel->SetText(std::move(name));
}

void VantrellRacePopupBannerUser::SetScore(int score, int maxScore) {
    scoreLabel->SetText(fmt::format(ScoreFormat, score, maxScore));
}

void VantrellRacePopupBannerUser::SetTheme(bool isMyData) {
    // The channels are bytes scaled to fractions, so 156 becomes about 0.61.
    constexpr Color brown{156 / 255.f, 77 / 255.f, 1 / 255.f};
    me->SetActive(isMyData);
    other->SetActive(!isMyData);
    for (TextLabel* label : {nameLabel, scoreLabel})
        label->SetTint(isMyData ? brown : black);
}

void VantrellRacePopupBannerUser::Describe(Fields& fields) {
    fields.Add("nameLabel", nameLabel).Add("scoreLabel", scoreLabel).Add("me", me).Add("other", other);
}

// Puts the first rows of the table into the fixed slots, in table order, and places the slots and
// the goal line by who has arrived. Two slots are needed at least, because the distance between
// neighbours is measured from the first two.
void VantrellRacePopupBannerProgress::SetData(const vantrell::SharedLeaderboard& table) {
    if (bannerUserList.size() < 2) {
        return Debugger::Assert(
            false, "VantrellRacePopupBannerProgress :: SetData : bannerUserList.Count is less than 2");
    }
    if (!table)
        return Debugger::Warning("VantrellRacePopupBannerProgress :: SetData : groupDataArray is not valid");

    // Measured once, before anything is moved. The code below shifts these same objects, so
    // measuring again on a later call would take the shifted places for the resting ones and the
    // row would drift.
    if (!rest) {
        rest = {bannerUserList[0]->Object().LocalPosition().x, bannerUserList[1]->Object().LocalPosition().x,
                goalLine->LocalPosition().x};
    }
    const float spacing = rest->rank1UserPosX - rest->rank2UserPosX;
    const float lead = rest->goalLinePosX - rest->rank1UserPosX;
    const int goal = VantrellRaceHelper::MaxScore();
    float goalX = rest->goalLinePosX;
    for (size_t i = 0; i < bannerUserList.size(); ++i) {
        VantrellRacePopupBannerUser& user = *bannerUserList[i];
        const auto* const row = i < table->itemDatas.size() ? table->itemDatas[i].get() : nullptr;
        // With more slots than rows the spare slots are switched off; rows beyond the last slot
        // are not shown.
        user.Object().SetActive(row);
        if (!row) continue;
        user.SetName(row->Name());
        user.SetScore(row->Score(), goal);
        user.SetTheme(VantrellRaceDataHelper::IsMyItemData(row));

        const float base = rest->rank1UserPosX - spacing * static_cast<float>(i);
        const bool hasArrived = row->Score() >= goal;
        // Each arrival pulls the line back by one spacing, and the racer stands one lead beyond
        // it. With resting places 100 and 40 and the line at 150, spacing is 60 and lead 50. Once
        // the first arrives, the line is at 90, he is at 140 and the second stays at 40. Once both
        // have, the line is at 30 and they are at 140 and 80. This counts on those who have
        // arrived coming first in the table.
        if (hasArrived) goalX = lead + base - spacing;
        platform::TransformExt::SetLocalPositionX(user.Object(), hasArrived ? lead + goalX : base);
    }
    platform::TransformExt::SetLocalPositionX(*goalLine, goalX);
}

void VantrellRacePopupBannerProgress::Describe(Fields& fields) {
    fields.Add("bannerUserList", bannerUserList).Add("goalLine", goalLine);
}

void VantrellRacePopupBanner::WhenEnabled() {
    // Clears the strip before the base class subscribes and fetches, so nothing from the last
    // showing is seen until an answer comes.
    HideAll();
    // A join may have been under way when it was hidden.
    raceStart->ShowConnecting(false);
    RaceDataBanner::WhenEnabled();
}

void VantrellRacePopupBanner::SetData(const SharedRaceData& data) {
    if (!data)
        return Debugger::Assert(false, "VantrellRacePopupBanner :: SetData :: Invalid vantrellRaceData");
    switch (VantrellRaceDataHelper::GetLeaderBoardState(data->leaderboardData)) {
        case LeaderBoardState::NotJoined:
            if (VantrellRaceDataHelper::IsJoinAble(data->rankingDocument)) ShowStart();
            return;
        case LeaderBoardState::Progressing:
            return ShowProgress(data->leaderboardData);
        case LeaderBoardState::Finished:
            Debugger::Assert(VantrellRaceDataHelper::IsValidRewardResult(data->receiveRewardResult),
                             "VantrellRacePopupBanner :: SetData : Invalid rewardResult");
            // Hides the strip even when there is nothing to claim, so a standing shown earlier
            // doesn't outlive its race.
            HideAll();
            if (!VantrellRaceDataHelper::IsRewardWaiting(*data)) return;
            // Each fetch by anyone can lead here again. The former routine is stopped so that two
            // don't run side by side, and the delay starts over.
            StopRoutine(finishing);
            finishing = StartRoutine(ShowProgressAndFinishAsync(data));
    }
}

void VantrellRacePopupBanner::HideAll() {
    for (SceneObject* part : {bg, &raceStart->Object(), &raceProgress->Object(), &raceFinish->Object()})
        part->SetActive(false);
}

void VantrellRacePopupBanner::ShowOnly(Component& part) {
    HideAll();
    bg->SetActive(true);
    part.Object().SetActive(true);
}

void VantrellRacePopupBanner::ShowStart() {
    raceStart->SetButtonAction([this] { OnClickStart(); });
    raceStart->SetText(StartDescription);
    ShowOnly(*raceStart);
}

void VantrellRacePopupBanner::ShowProgress(const vantrell::SharedLeaderboard& table) {
    raceProgress->SetData(table);
    ShowOnly(*raceProgress);
}

void VantrellRacePopupBanner::ShowFinish(const SharedRaceData& data) {
    // The player's own row gives the rank for the text; without it there is nothing to offer, and
    // the strip stays as it is.
    const SharedRacer me = VantrellRaceDataHelper::GetMyItemData(data->leaderboardData);
    if (!me) return Debugger::Assert(false, "VantrellRacePopupBanner :: ShowFinish : myItemData is null");
    // The action keeps its own share of the data, since the tap comes long after this call has
    // returned.
    raceFinish->SetButtonAction([this, data] { OnClickClaimReward(data); });
    raceFinish->SetText(fmt::format(FinishDescription, VantrellRaceDataHelper::RankToString(me->Rank())));
    ShowOnly(*raceFinish);
}

// The data is taken by value because it is used again after the delay, when a caller's reference
// might no longer hold.
Task<> VantrellRacePopupBanner::ShowProgressAndFinishAsync(SharedRaceData data) {
    ShowProgress(data->leaderboardData);
    co_await Delay(3);
    // The reward may have been claimed elsewhere meanwhile.
    if (VantrellRaceDataHelper::IsRaceOver(VantrellRaceHelper::CachedLeaderboardData())) ShowFinish(data);
}

void VantrellRacePopupBanner::OnClickStart() {
    StartRoutine(OnClickStartAsync());
}

Task<> VantrellRacePopupBanner::OnClickStartAsync() {
    raceStart->ShowConnecting(true);
    const vantrell::JoinResultType result = co_await VantrellRaceHelper::JoinAsync();
    // Brings the button back before the result is looked at, so after a failure the invitation can
    // be tapped again.
    raceStart->ShowConnecting(false);
    if (result != vantrell::JoinResultType::Success)
        co_return Debugger::Assert(false,
                                   "VantrellRacePopupBanner Unhandled JoinResultType " + EnumName(result));
    ShowProgress(co_await VantrellRaceHelper::GetLeaderboardDataAsync(RaceFetch::Cached));
}

void VantrellRacePopupBanner::OnClickClaimReward(const SharedRaceData& data) {
    // The banner may be destroyed while the popup is up, so the callback holds a handle and tests
    // it rather than keeping a bare pointer.
    ui::PopupManager::Show("VantrellRaceRewardPopup", data,
                           [banner = Handle<VantrellRacePopupBanner>(this)](const ui::AnyValue&) {
                               if (banner) banner->HideAll();
                           });
}

void VantrellRacePopupBanner::Describe(Fields& fields) {
    fields.Add("raceStart", raceStart)
        .Add("raceFinish", raceFinish)
        .Add("raceProgress", raceProgress)
        .Add("bg", bg);
}

}  // namespace game
