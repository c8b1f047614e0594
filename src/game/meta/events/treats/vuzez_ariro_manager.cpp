/*
 * Runs the treats event, a ladder of five steps climbed with what is collected in levels. Each
 * step has a state in the preferences: SetNextMission lifts it from NONE to CAN_CLAIMED, and
 * OnClaim to COMPLETED while it grants the rewards. UpdateState does the climbing and must be
 * called after the counts have grown. A new round starts with ResetEvent, either when NeedReset
 * allows it or through a reservation made on leaving a popup and carried out on the main page.
 */
#include "game/meta/events/treats/vuzez_ariro_manager.h"

#include "engine/core/preferences.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/sync/data_sync_helper.h"
#include "platform/notifications/alarm.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace game {
namespace {

// These strings are part of the keys under which progress is stored; changing one loses what
// players have saved there. This key is whole, the two below are joined to TypeName().
constexpr const char* reservedResetKey = "VuzezAriroHasReservedReset";
constexpr const char* infoTutorialSuffix = "_HAS_SHOWN_INFO_TUTORIAL";
constexpr const char* playTutorialSuffix = "_HAS_SHOWN_PLAY_TUTORIAL";

std::vector<MissionData> TreatLadder() {
    using R = RewardInfo;
    // States are stored by a step's place in this list, so reordering it would attach them to
    // other rewards. A sixth step would also need a bowl colour in GetBowlSpriteName.
    return {{80, {R::Rocket(1), R::Scoop(1)}},
            {180, {R::FireCracker(1), R::RollingPin(1)}},
            {300, {R::Coin(500), R::Bomb(1), R::MixingBowl(1)}},
            {500, {R::Rocket(1), R::FireCracker(1), R::Rainbow(1), R::PastryBag(1)}},
            {750, {R::Coin(1000), R::Scoop(1), R::RollingPin(1), R::PastryBag(1), R::MixingBowl(1)}}};
}

int DrawTreatPercentage(int levelNumber, engine::Random& random) {
    // The limits belong to the lower band: level 100 still draws from the first range, level 300
    // from the second.
    if (levelNumber <= 100) return random.Next(15, 41);
    return levelNumber <= 300 ? random.Next(20, 36) : random.Next(15, 31);
}

}  // namespace

VuzezAriroManager::VuzezAriroManager()
    : LadderEvent("VuzezAriroManager", ContentsOpenHelper::Contents::VuzezAriro, TreatLadder()) {}

// -- the week

// Not under a popup, which may be the very one in which the last step was just claimed.
bool VuzezAriroManager::NeedReset() {
    // The flag is set by OnClaimReward once everything has been received, so a ladder with open
    // rewards is not reset on this path.
    return !ui::PopupManager::CurrentPopup() && DidReceivedCurrentReward() && LadderEvent::NeedReset();
}

void VuzezAriroManager::ResetEvent() {
    // Gathers the writes of this scope, so that the many keys are not saved one by one.
    const engine::Preferences::Batch oneWrite;
    SetIndex(0);
    // Without this, OnEnterMainPage would reset the event again on the next visit.
    SetHasReservedReset(false);
    for (int step = 0; step < MissionCount(); ++step)
        SetRewardState(step, RewardState::NONE);
    LadderEvent::ResetEvent();
}

bool VuzezAriroManager::HasReservedReset() const {
    return PrefsHelper::GetBool(reservedResetKey);
}

void VuzezAriroManager::SetHasReservedReset(bool has) {
    PrefsHelper::SetBool(reservedResetKey, has);
}

void VuzezAriroManager::OnEnterMainPage() {
    // Until IsTimeTrusted() holds, the reservation stays stored and is tried again on the next
    // entry.
    if (HasReservedReset() && IsTimeTrusted()) ResetEvent();
}

// A popup that was closed over the player's head comes again: the reset would drop what it still holds.
void VuzezAriroManager::OnLeavePopup() {
    const engine::Preferences::Batch oneWrite;
    // Nothing may be left to claim, nor a cleared step that UpdateState has not yet made
    // claimable. The upload below happens with or without a reservation.
    if (IsEventOver() && !CanClaimReward() && !IsMissionClear()) ReserveReset();
    UploadData();
}

void VuzezAriroManager::UploadData() {
    DataSyncHelper::UploadVuzezAriroData();
}

// -- a level

float VuzezAriroManager::GetValue(int levelNumber) const {
    if (!Instance().CanCollectInGame(ProgressType::Icon)) return 0;
    // Turns a percentage into a share: a draw of 27 gives 0.27.
    return static_cast<float>(DrawTreatPercentage(levelNumber, random)) * 0.01f;
}

bool VuzezAriroManager::CanCollectInGame(ProgressType) {
    if (!CanCollect()) return false;
    // The argument is ignored; the icon's status always decides. CLAIM counts as well, so rewards
    // still waiting do not stop the collecting.
    const Status status = GetCurrentStatus(ProgressType::Icon);
    return (status == Status::NORMAL || status == Status::CLAIM) && HasEverOpened() && HasShowUnlockPopup();
}

bool VuzezAriroManager::CanUpdateDestroyCount(const board::Entity& destroyed) const {
    const auto* const cube = destroyed.As<CustomNormalPiece>();
    // A piece of another type gives null from As and is not counted.
    return cube && cube->IsVuzezAriro() && CanCollect();
}

void VuzezAriroManager::SendClearLog(const PlayPageParam&, const std::string&) {
    // A level that brought no treats leaves no entry.
    if (TempCountInLevel() < 1) return;
    std::vector<int> reached;
    // Claimable and claimed steps both count as reached: with two steps done, the log has
    // "1_1_0_0_0".
    for (int step = 0; step < MissionCount(); ++step)
        reached.push_back(GetRewardState(step) == RewardState::NONE ? 0 : 1);
    // Weeks are counted from 1, so the starting week is not 0.
    const int week = WeeksSince(std::chrono::year(2023) / 9 / 18) + 1;
    LogHelper::SendCustomLog(
        "Duze_treat", {std::to_string(TempCountInLevel()), fmt::format("{}_{}", TotalCount(), GoalCount()),
                       StagePath(), fmt::format("{}", fmt::join(reached, "_")), "0", std::to_string(week)});
}

// -- the steps

std::string VuzezAriroManager::RewardStateKey(int index) const {
    // The index has two digits: step 3 is stored under TypeName() and "_REWARD_03_STATE".
    return fmt::format("{}_REWARD_{:02}_STATE", TypeName(), index);
}

VuzezAriroManager::RewardState VuzezAriroManager::GetRewardState(int index) const {
    constexpr int none = static_cast<int>(RewardState::NONE);
    // The stored number is held between NONE and COMPLETED, so the cast gives a real state even if
    // a synced record brought something else.
    return RewardState{
        GetIntInRange(RewardStateKey(index), none, static_cast<int>(RewardState::COMPLETED), none)};
}

void VuzezAriroManager::SetRewardState(int index, RewardState state) {
    PrefsHelper::SetInt(RewardStateKey(index), static_cast<int>(state));
}

int VuzezAriroManager::CountSteps(RewardState state) const {
    int count = 0;
    for (int step = 0; step < MissionCount(); ++step)
        count += GetRewardState(step) == state;
    return count;
}

void VuzezAriroManager::SetNextMission() {
    const engine::Preferences::Batch oneWrite;
    // Only NONE is lifted, so a claimed step cannot become claimable again. It must be done before
    // LeaveMission, while Index() still means the cleared step.
    if (GetRewardState(Index()) == RewardState::NONE) SetRewardState(Index(), RewardState::CAN_CLAIMED);
    LeaveMission();
}

void VuzezAriroManager::UpdateState() {
    // Noted before the loop, after which it would be false. One level may clear several steps, so
    // the loop goes on until a goal is out of reach.
    const bool advances = IsMissionClear();
    while (IsMissionClear())
        SetNextMission();
    UpdateShownProgress();
    if (advances) UploadData();
}

std::vector<RewardInfo> VuzezAriroManager::GetRewardList(int index) const {
    if (index < 0 || index >= MissionCount()) return {};
    return MissionDataList()[index].rewardInfos;
}

void VuzezAriroManager::OnClaim(int index) {
    // A second claim of the same step ends here, as the first has made it COMPLETED.
    if (GetRewardState(index) != RewardState::CAN_CLAIMED) return;
    const engine::Preferences::Batch oneWrite;
    const std::vector<RewardInfo> rewards = GetRewardList(index);
    // Marked before the rewards are given, and in the same batch, so that state and rewards are
    // saved together. The upload in OnClaimReward then sends the new state.
    SetRewardState(index, RewardState::COMPLETED);
    RewardManager::GiveRewards(TillwardStatus::EARN, rewards, RewardTillwardWhere());
    OnClaimReward(rewards);
}

void VuzezAriroManager::OnClaimReward(const std::vector<RewardInfo>&) {
    if (IsAllGetReward()) SetDidReceivedCurrentReward(true);
    UploadData();
}

void VuzezAriroManager::CheatStepAllClear() {
    // Climbs without collecting: every step passed becomes claimable, but nothing is granted.
    while (TotalCount() != AllClearTotal)
        SetNextMission();
}

// -- its screens

std::string VuzezAriroManager::GetBowlSpriteName(int index) const {
    static constexpr const char* colours[] = {"blue", "pink", "orange", "purple", "red"};
    // -1 stands for the current step. Outside the list the first colour is used, so index 5, past
    // the last step, gives "blue".
    const int step = index == -1 ? Index() : index;
    return colours[step >= 0 && step < std::ssize(colours) ? step : 0];
}

bool VuzezAriroManager::HasShownInfoTutorial() const {
    return PrefsHelper::GetInt(TypeName() + infoTutorialSuffix) == 1;
}

void VuzezAriroManager::SetHasShownInfoTutorial(bool has) {
    PrefsHelper::SetBool(TypeName() + infoTutorialSuffix, has);
}

bool VuzezAriroManager::HasShownPlayTutorial() const {
    return PrefsHelper::GetInt(TypeName() + playTutorialSuffix) == 1;
}

void VuzezAriroManager::SetHasShownPlayTutorial(bool has) {
    PrefsHelper::SetBool(TypeName() + playTutorialSuffix, has);
}

// -- reminders

void VuzezAriroManager::RegisterAlarms() const {
    using namespace std::chrono;
    const auto end = EndOfPeriod();
    // Without a period there is no time to count from, and neither reminder is set.
    if (!end) return;
    // Three days and 13 hours after the end, in local time: an end at Monday midnight gives
    // Thursday, 13:00. It announces the next round, so it is set for those who have finished as
    // well.
    platform::Alarm::Register("VuzezAriroOpen", "🦴Time to collect Vuze'z Ariro!🦴",
                              "Collect Vuze'z ariro to enjoy amazing rewards! 🐶 🎁",
                              engine::Moment::FromLocal(*end + days(3) + hours(13)));
    // Who has cleared every step needs no warning of the end. For the others it comes seven hours
    // before, at 17:00 for an end at midnight.
    if (IsAllClear()) return;
    platform::Alarm::Register("VuzezAriroEnd", "Vuze'z ariro is ending soon!⏰",
                              "Vuze'z ariro is nearly over! Don’t miss amazing rewards!⌛",
                              engine::Moment::FromLocal(*end - hours(7)));
}

}  // namespace game
