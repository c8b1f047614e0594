/*
 * Turns fly-away pieces into progress on a ladder of missions. Passing a mission only raises a
 * saved count of unpaid missions; the rewards are worked out from that count and the index, given,
 * and only then shown in a popup. When a player with progress reaches the end of a period, the
 * wipe is held back by a saved flag until ShowEndPopup clears it and runs the reset again. Code
 * that pays must therefore read the reward list before it clears the count.
 */
#include "game/meta/events/rockets/zazovi_zarer_manager.h"

#include "board/model/grid/entity.h"
#include "board/model/rules/merge_condition.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/screens/frozen_bars.h"
#include "game/meta/events/rockets/zazovi_zarer_reward_popups.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "game/ui/rewards/reward_rows.h"
#include "platform/notifications/alarm.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// Both suffixes are joined to TypeName() to form preference keys. With another text here, the
// values already saved would no longer be found.
constexpr const char* endPopupSuffix = "_IS_SHOW_END_POPUP";
constexpr const char* unpaidMissionsSuffix = "_UNPAID_MISSIONS";

// Each goal is the mission's own, not a running total. The order matters twice: the saved index
// points into this list, and the entries with two or more rewards number the gift boxes in
// GetBoxIndex.
std::vector<MissionData> RocketMissions() {
    using R = RewardInfo;
    return {{5, {R::Bomb(1)}},
            {10, {R::Coin(100)}},
            {20, {R::FireCracker(1)}},
            {35, {R::Scoop(1)}},
            {15, {R::InfiniteHeart(15)}},
            {45, {R::Rainbow(1)}},
            {25, {R::InfiniteFireCracker(15)}},
            {40, {R::Bomb(1)}},
            {70, {R::Rocket(1), R::Rainbow(1)}},
            {30, {R::InfiniteHeart(30)}},
            {60, {R::Coin(500)}},
            {80, {R::RollingPin(1)}},
            {50, {R::FireCracker(2)}},
            {110, {R::Scoop(1), R::PastryBag(1)}},
            {60, {R::InfiniteHeart(60)}},
            {90, {R::MixingBowl(2)}},
            {70, {R::Bomb(2)}},
            {100, {R::InfiniteRainbow(60)}},
            {80, {R::Coin(1000)}},
            {120, {R::Rainbow(2)}},
            {90, {R::InfiniteBomb(60)}},
            {150, {R::PastryBag(2)}},
            {100, {R::InfiniteFireCracker(60)}},
            {300, {R::InfiniteHeart(120), R::Scoop(2), R::RollingPin(2), R::PastryBag(2), R::MixingBowl(2)}},
            {500, {R::Coin(5000)}}};
}

// Caps the count at the goal: 3 of 5 gives "3_5", and 7 of 5 gives "5_5".
std::string ProgressForLog(int count, int goal) {
    return fmt::format("{}_{}", std::min(count, goal), goal);
}

}  // namespace

ZazoviZarerManager::ZazoviZarerManager()
    : LadderEvent("ZazoviZarerManager", ContentsOpenHelper::Contents::ZazoviZarer, RocketMissions()) {}

// -- the period

void ZazoviZarerManager::ResetEvent() {
    // The home comes here every second until the end popup was shown.
    if (IsShowEndPopup() && !HasEverOpened()) return;

    const Preferences::Batch oneWrite;
    // Must come before HasEverOpened is cleared, since the condition reads it, and before the
    // index is wiped, since HasProgress looks at that.
    if (HasEverOpened() && HasProgress()) SetIsShowEndPopup(true);
    SetHasEverOpened(false);
    // With the end popup due, the index and the unpaid count stay as they are, so rewards still
    // owed can be worked out.
    if (IsShowEndPopup()) return;
    // Unpaid missions are counted back from the passed ones, so this count has to go together with
    // the index.
    SetUnpaidMissionCount(0);
    SetIndex(0);
    // Or the new period would greet the player with the last one's gain.
    SetDeltaCount(0);
    LadderEvent::ResetEvent();
}

bool ZazoviZarerManager::IsShowEndPopup() const {
    return PrefsHelper::GetBool(TypeName() + endPopupSuffix);
}

void ZazoviZarerManager::SetIsShowEndPopup(bool isDue) {
    PrefsHelper::SetBool(TypeName() + endPopupSuffix, isDue);
}

// Both flags are cleared first, which takes ResetEvent past its two early returns to the full
// wipe. If HasEverOpened stayed set, the progress still there would make the popup due again.
void ZazoviZarerManager::ShowEndPopup() {
    const Preferences::Batch oneWrite;
    SetIsShowEndPopup(false);
    SetHasEverOpened(false);
    ResetEvent();
}

void ZazoviZarerManager::UploadData() {
    DataSyncHelper::UploadZazoviZarerData();
}

// -- a level

bool ZazoviZarerManager::CanUpdateCreateCount(const board::Entity& created) const {
    return created.Index() == board::EntityIndex::FLY_AWAY_PIECE && CanCount();
}

// Both sides of the merge must be fly-aways; one merged with another kind of piece does not count
// here.
bool ZazoviZarerManager::CanUpdateMergeCount(const board::MergeCondition& merge) const {
    return merge.Rule().entityIndex1 == board::EntityIndex::FLY_AWAY_PIECE &&
           merge.Rule().entityIndex2 == board::EntityIndex::FLY_AWAY_PIECE && CanCount();
}

// One line for each mission that the total reaches into.
void ZazoviZarerManager::SendClearLog(const PlayPageParam&, const std::string&) {
    // Two numbers for each week: 3 weeks give 6 while IsBeforeFriday() holds, and 7 otherwise.
    const int phase = WeeksSince(std::chrono::year(2023) / 8 / 4) * 2 + (IsBeforeFriday() ? 0 : 1);
    int rest = TotalCount();
    // At index 0 a total of 12 logs "5_5" and "7_10", then stops at -3. A total of exactly 5 also
    // logs the next mission, as "0_10", because zero still passes the test.
    for (int mission = Index(); mission < MissionCount() && rest >= 0; ++mission) {
        const int goal = MissionDataList()[mission].count;
        LogHelper::SendCustomLog("Collect_mission", {"rocket", TempCountInLevel(), mission + 1,
                                                     ProgressForLog(rest, goal), StagePath(), 0, phase});
        rest -= goal;
    }
}

// -- the missions

void ZazoviZarerManager::SetNextMission() {
    const Preferences::Batch oneWrite;
    // Read before LeaveMission, because the upper bound of this count depends on the index and the
    // total, the very progress that is being left.
    const int unpaid = UnpaidMissionCount();
    LeaveMission();
    SetUnpaidMissionCount(unpaid + 1);
    SendCollectPhaseLog();
}

void ZazoviZarerManager::SendCollectPhaseLog() const {
    LogHelper::SendCustomLog("Collect_Phase",
                             {"rocket", Index() + 1, ProgressForLog(TotalCount(), GoalCount()), StagePath()});
}

int ZazoviZarerManager::UnpaidMissionCount() const {
    // The bound keeps the first mission in GetRewardList from falling below index 0.
    return GetIntInRange(TypeName() + unpaidMissionsSuffix, 0, PassedMissionCount());
}

void ZazoviZarerManager::SetUnpaidMissionCount(int count) {
    PrefsHelper::SetInt(TypeName() + unpaidMissionsSuffix, count);
}

std::vector<RewardInfo> ZazoviZarerManager::GetRewardList() const {
    std::vector<RewardInfo> merged;
    const int passed = PassedMissionCount();
    // The unpaid missions are the last ones passed. With 9 passed and 2 unpaid this takes indexes
    // 7 and 8: a bomb, then a rocket and a rainbow.
    for (int mission = passed - UnpaidMissionCount(); mission < passed; ++mission)
        RewardRows::AddRewardDict(MissionDataList()[mission].rewardInfos, merged);
    return merged;
}

Task<> ZazoviZarerManager::ShowRewardPopup(Handle<SceneObject> tsReward) {
    const std::vector<RewardInfo> rewards = GetRewardList();
    if (rewards.empty()) return {};
    // The number of missions decides before the number of rewards. Indexes 0 and 1 together get
    // the list, index 8 alone with its two rewards gets the gift box, and index 0 alone gets the
    // single reward.
    if (UnpaidMissionCount() > 1) return PayThenShow("ZazoviZarerRewardInfosPopup", rewards);
    if (rewards.size() > 1) return PayThenShowGiftBox(tsReward);
    return PayThenShow("ZazoviZarerRewardPopup", ZazoviZarerRewardPopup::Param{tsReward, rewards.front()});
}

// Before any popup. The cloud's copy knows at once that the missions are passed, so whoever stops meanwhile,
// or plays on with another phone, must have their goods too.
void ZazoviZarerManager::PayMissions() {
    // The goods and the cleared count belong in one write. With a stop between two writes, the
    // same missions could be paid twice or not at all.
    const Preferences::Batch oneWrite;
    const std::vector<RewardInfo> rewards = GetRewardList();
    RewardManager::GiveRewards(TillwardStatus::EARN, rewards, RewardTillwardWhere());
    OnClaimReward(rewards);
}

// Takes its arguments by value: ShowRewardPopup is no coroutine, so its local list is gone once it
// returns, while this one still waits for the popup.
Task<> ZazoviZarerManager::PayThenShow(std::string popupName, ui::AnyValue param) {
    // Made before the payment and kept until the awaited popup is done.
    const FrozenBars frozen;
    PayMissions();
    co_await ui::PopupManager::ShowAsync(std::move(popupName), std::move(param));
}

Task<> ZazoviZarerManager::PayThenShowGiftBox(Handle<SceneObject> tsReward) {
    const FrozenBars frozen;
    // Read before PayMissions, after which the unpaid count is 0 and the list would be empty.
    const std::vector<RewardInfo> rewards = GetRewardList();
    // Exactly one mission is unpaid here, so the last passed one is the one being paid. Index 8
    // gives "dailybox04".
    const std::string box = fmt::format("dailybox{:02}", GetBoxIndex(PassedMissionCount() - 1));
    PayMissions();
    co_await ui::PopupManager::ShowAsync(
        "ZazoviZarerRewardChestPopup",
        ZazoviZarerRewardChestPopup::Param{tsReward, {box + "_head", box + "_body", rewards}});
    co_await IapRewardPopup::Show(rewards);
}

void ZazoviZarerManager::OnClaimReward(const std::vector<RewardInfo>&) {
    // Only the end of the whole ladder sets this mark; until then the unpaid count alone tells
    // what is owed.
    if (PassedMissionCount() == MissionCount()) SetDidReceivedCurrentReward(true);
    SetUnpaidMissionCount(0);
    // Comes last, so that the upload follows the cleared count.
    UploadData();
}

// -- its screens

// The numbers below 4 are the daily gift's boxes.
int ZazoviZarerManager::GetBoxIndex(int missionIndex) const {
    // Any index other than -1 must lie within the list, or at() throws.
    const auto& wanted = MissionDataList().at(missionIndex == -1 ? Index() : missionIndex).rewardInfos;
    int box = 4;
    for (const MissionData& mission : MissionDataList()) {
        const auto& rewards = mission.rewardInfos;
        if (rewards.size() < 2) continue;
        // Compares the items only, not their amounts, and matches when the whole of this mission's
        // list opens the wanted one. The missions at indexes 8, 13 and 23 get boxes 4, 5 and 6; a
        // mission with one reward matches none and ends at 7.
        if (std::ranges::mismatch(rewards, wanted, {}, &RewardInfo::itemId, &RewardInfo::itemId).in1 ==
            rewards.end())
            break;
        ++box;
    }
    return box;
}

// -- reminders

void ZazoviZarerManager::RegisterAlarms() const {
    const auto end = EndOfPeriod();
    if (!end) return;
    platform::Alarm::Register("ZazoviZarerOpen", "🚀 Time to zazovi zarer!🚀",
                              "Join the zazovi zarer and get amazing rewards!  🐶🎁",
                              engine::Moment::FromLocal(*end + std::chrono::hours(12)));
    // Without progress there is only the reminder for the next period, 12 hours after this one
    // ends. The second one comes 5 hours before the end.
    if (!HasProgress()) return;
    platform::Alarm::Register("ZazoviZarerEnd", "Last 1 day for zazovi zarer!⌛",
                              "The more rocket you collect, the more rewards you get! !🚀⌛",
                              engine::Moment::FromLocal(*end - std::chrono::hours(5)));
}

}  // namespace game
