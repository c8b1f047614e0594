/*
 * Runs the season pass: it keeps the record of the season in play, turns collected keys into
 * steps, decides what may be offered, follows the calendar and sends logs and reminders. Almost
 * everything is derived from myUserData, whose period number picks the content in setting. Load
 * brings in a record, repairs it and moves it to a new season if one is due. New keys raise only
 * the total; the icon and the popup catch up later through their own update methods. Changes to
 * progress are saved before arrangeIcon is called.
 */
#include "game/meta/pass/premium_pass_controller.h"

#include "engine/core/guid.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/play_page.h"
#include "platform/analytics/common_log/tillward_logger.h"
#include "platform/notifications/alarm.h"
#include "platform/time/client_time.h"
#include "platform/time/time_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

void PremiumPassController::Start() {
    // The callback captures this, so the controller must not go away while the subscription lives.
    serverSelections = DataSyncHelper::OnServerSelectedCallback().Add([this] { CheckSeason(); });
    RegulatEventInvoker::Worker::AddEvent(*this);
    Load();
}

// -- content

const PremiumPassData* PremiumPassController::CurrentPlayingData() const {
    // Periods count from 1, and 0 means none: number 1 is the first entry. A number past the end
    // gives null as well.
    const int number = myUserData.playingPeriodNumber;
    if (number < 1 || number > std::ssize(setting.allSeasonData)) return nullptr;
    return &setting.allSeasonData[number - 1];
}

const PremiumPassPeriod* PremiumPassController::CurrentPlayingPeriod() const {
    return CurrentPlayingData() ? CurrentPlayingData()->period.get() : nullptr;
}

const PremiumPassSeasonalUIData& PremiumPassController::CurrentPlayingSeasonalUIData() const {
    // Throws for a type without an entry, which is why Repair replaces an unknown one first.
    return setting.seasonalUIData.at(myUserData.playingSeasonType);
}

const PremiumPassStep* PremiumPassController::GetStartStep(StepType type) const {
    const PremiumPassData* const data = CurrentPlayingData();
    if (!data) return nullptr;
    if (type == StepType::Free) return &data->freeStartStep;
    return &data->premiumStartStep;
}

const PremiumPassStep* PremiumPassController::GetStep(int stepIndex) const {
    // Without a season StepCount is 0, so every index is turned away here and the next line never
    // meets a null.
    if (stepIndex < 0 || stepIndex >= StepCount()) return nullptr;
    return CurrentPlayingData()->stepDatas[stepIndex].get();
}

int PremiumPassController::StepCount() const {
    return CurrentPlayingData() ? static_cast<int>(CurrentPlayingData()->stepDatas.size()) : 0;
}

std::vector<int> PremiumPassController::AccumulatedGoals() const {
    // Running sums: goals of 2, 3 and 5 keys give 2, 5 and 10.
    std::vector<int> sums(StepCount());
    for (int i = 0, sum = 0; i < std::ssize(sums); ++i)
        sums[i] = sum += GetLocalGoal(i);
    return sums;
}

int PremiumPassController::KeysBefore(int stepIndex) const {
    // With those goals index 2 gives 5. An index beyond the number of steps throws.
    return stepIndex > 0 ? AccumulatedGoals().at(stepIndex - 1) : 0;
}

// -- progress

int PremiumPassController::SwitchProgressTypeToCount(ProgressType type) const {
    switch (type) {
        case ProgressType::Icon:
            return IconCount();
        case ProgressType::Popup:
            return PopupCount();
        case ProgressType::Delta:
            return DeltaCount();
        case ProgressType::Total:
            break;
    }
    return TotalCount();
}

int PremiumPassController::GetStepIndex(ProgressType type) const {
    const std::vector<int> goals = AccumulatedGoals();
    if (goals.empty()) return 0;
    // A goal that is just reached belongs to the next step: with sums 2, 5 and 10, a count of 1
    // gives index 0 and a count of 2 gives 1. The last sum is left out of the search, so a count
    // of 10 stays on index 2 instead of running past the end.
    const auto inProgress = std::upper_bound(goals.begin(), goals.end() - 1, SwitchProgressTypeToCount(type));
    return static_cast<int>(inProgress - goals.begin());
}

int PremiumPassController::GetLocalCount(ProgressType type) const {
    // With sums 2, 5 and 10, a total of 4 is 2 keys into the second step. A full track shows its
    // last step as 5 of 5.
    return SwitchProgressTypeToCount(type) - KeysBefore(GetStepIndex(type));
}

int PremiumPassController::GetLocalGoal(int stepIndex) const {
    const PremiumPassStep* const step = GetStep(stepIndex);
    return step ? step->Goal() : 0;
}

bool PremiumPassController::IsAllClear(ProgressType type) const {
    return SwitchProgressTypeToCount(type) >= GetMaxTotalCountToCollect();
}

bool PremiumPassController::IsStepUpgraded(ProgressType type) const {
    const int shown = GetStepIndex(type), real = GetStepIndex(ProgressType::Total);
    if (shown != real) return shown < real;
    // On the same step only the last one can still be news: the icon at 6 and the total at 10
    // share index 2, yet the track has been completed in between.
    return SwitchProgressTypeToCount(type) < TotalCount() && IsAllClear(ProgressType::Total);
}

int PremiumPassController::CalculateDeltaCount() const {
    const PlayPage* const page = PlayPage::Instance();
    // Outside a level there is nothing to earn.
    if (!page) return 0;
    // Throws if the setting has no entry for the level's difficulty.
    return setting.deltaCollectDict.at(
        LevelDifficultyHelper::Instance().GetLevelDifficulty(page->LevelIndex()));
}

void PremiumPassController::UpdateProgress(int deltaCount) {
    // The full gain is kept even where the total is capped: at 9 of 10, a gain of 3 gives a total
    // of 10 and a delta of 3. The icon's count stays behind until UpdateIconProgress.
    myUserData.deltaCount = deltaCount;
    myUserData.totalCount = std::min(TotalCount() + deltaCount, GetMaxTotalCountToCollect());
    SaveAndArrangeIcon();
}

void PremiumPassController::UpdateIconProgress() {
    myUserData.deltaCount = 0;
    myUserData.iconCount = TotalCount();
    SaveAndArrangeIcon();
}

void PremiumPassController::UpdatePopupProgress() {
    myUserData.popupCount = TotalCount();
    SaveAndArrangeIcon();
}

void PremiumPassController::CheckIconOpenView() {
    // Has to be asked before UpdateIconProgress, which levels the two counts and so removes the
    // difference.
    if (IsStepUpgraded(ProgressType::Icon)) needToShowIconOpenView = true;
}

// -- gates

bool PremiumPassController::HasEverOpened() const {
    return ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::PremiumPass);
}

bool PremiumPassController::IsPlaying() const {
    // A record whose reset is reserved no longer counts as playing, though its numbers are still
    // there.
    return myUserData.playingSeasonLocalNumber != 0 && myUserData.playingPeriodNumber != 0 &&
           !myUserData.hasReservedReset && HasEverOpened();
}

bool PremiumPassController::IsAvailableLevel() {
    return PlayerInfo::HighestClearedLevelIndex() >= UnlockLevel;
}

bool PremiumPassController::AreLevelsLeft() {
    return !LevelInformer::IsClearAllLevel();
}

bool PremiumPassController::IsAvailableDay() const {
    // Looks through all periods, not just the recorded one, so it also answers for a player who
    // has no season yet.
    return std::ranges::any_of(setting.allSeasonData, [](const PremiumPassData& data) {
        return data.period->IsThereAnySeasonCanOpenNowInPeriod();
    });
}

// Takes a recorded season that starts on 1 June: if local time falls back to 31 May, the calendar
// names another season, but the start has not been passed and the season goes on. The period is
// used unchecked at the end because HasRecordedSeasonBegunAnywhere has then already found it.
bool PremiumPassController::IsSeasonEnd() const {
    // A phone's wrong clock ends no season.
    if (!platform::ClientTime::GetTrustedTime() || CurrentSeason() == RecordedSeason()) return false;
    // Midnight comes later in the west: a journey may lead back into the season before, and then this one
    // goes on. One that has begun nowhere yet was never honestly played.
    return !HasRecordedSeasonBegunAnywhere() ||
           PremiumPassPeriod::Now() >
               CurrentPlayingPeriod()->CalculateSeasonStartTime(RecordedSeason().second);
}

bool PremiumPassController::HasRecordedSeasonBegunAnywhere() const {
    const PremiumPassPeriod* const period = CurrentPlayingPeriod();
    // The start may lie ahead of local time by as much as the farthest zones are apart. Without a
    // period the answer is false, which IsSeasonEnd takes as an end.
    return period && period->CalculateSeasonStartTime(RecordedSeason().second) <=
                         PremiumPassPeriod::Now() + platform::TimeHelper::BetweenFarthestZones;
}

bool PremiumPassController::CanProcessOpen() const {
    // Stays due until both the start popup and the tutorial have been seen, so a flow broken off
    // between them is taken up again.
    return CanOpen() && IsRunning() &&
           !(myUserData.hasEverExposedStartPopup && myUserData.hasEverSeenTutorial);
}

bool PremiumPassController::CanProcessPurchase() const {
    return IsPlaying() && IsPremiumUser() && !myUserData.hasEverSeenPurchaseFlow;
}

bool PremiumPassController::CanShowHeartStoreBanner() const {
    return CanShowBundle() && InboxSystem::MailCount() == 0;
}

bool PremiumPassController::CanShowFailInfo() const {
    // A premium step holds no promise for a free player, so nothing is shown for it.
    if (!CanCollect() || (GetCurrentStep(ProgressType::Total)->IsPremium() && !IsPremiumUser())) return false;
    // Tells whether winning this level would fill the step: 3 of 5 keys and a level worth 2 do, a
    // level worth 1 does not.
    return CalculateDeltaCount() + GetLocalCount(ProgressType::Total) >= GetLocalGoal(ProgressType::Total);
}

// -- the calendar

int PremiumPassController::CalculatePeriodNumber() const {
    int number = static_cast<int>(setting.allSeasonData.size());
    // Searched from the back, so of two periods that cover today the later one wins. If none does,
    // the result is 0.
    while (number > 0 && !setting.allSeasonData[number - 1].period->IsInvolvedPeriodNow())
        --number;
    return number;
}

int PremiumPassController::CalculateLocalSeasonNumber() const {
    const int number = CalculatePeriodNumber();
    return number > 0 ? setting.allSeasonData[number - 1].period->SumSeasonLocalNumber() : 0;
}

int PremiumPassController::TotalSeasonNumber() const {
    if (CalculatePeriodNumber() == 0) return 0;
    int sum = 0;
    for (const PremiumPassData& data : setting.allSeasonData)
        sum += data.period->SumSeasonLocalNumber();
    return sum;
}

engine::DateTime PremiumPassController::StartTime() const {
    if (!IsPlaying()) return {};
    return CurrentPlayingPeriod()->CalculateSeasonStartTime(myUserData.playingSeasonLocalNumber);
}

engine::DateTime PremiumPassController::EndTime() const {
    if (!IsPlaying()) return {};
    return CurrentPlayingPeriod()->CalculateSeasonEndTime(myUserData.playingSeasonLocalNumber);
}

void PremiumPassController::SetTimer() {
    // Dropped even when no season follows. The times are fixed when the timer is made, so this
    // must be called again whenever the season's numbers change, as Load and Reset do.
    timer.reset();
    if (!IsPlaying()) return;
    timer = std::make_shared<platform::utility::Timer>(EndTime(), platform::TimeBase::Server);
    timer->SetStartTime(StartTime());
}

// Three outcomes: a running premium season raises the maximum, a free player who already has the
// default is left alone, and every other case goes back to the default. It can be called
// repeatedly, before and after a reset.
void PremiumPassController::CheckMaxHeartValue() const {
    HeartManager& hearts = HeartManager::Instance();
    // At the very tick of midnight the calendar still names the old season, and no later day change comes.
    const bool isOver = platform::ClientTime::GetTrustedTime() && PremiumPassPeriod::Now() >= EndTime();
    if (IsPremiumUser() && IsRunning() && !isOver)
        return hearts.ChangeMaxHeartValue(MaxHeart, "premiumpass_buy");
    // A free player's maximum is raised only when a restored record has taken his premium track away.
    if (IsPlaying() && !IsPremiumUser() && hearts.MaxHeart() == HeartManager::DefaultMaxHeart) return;

    // Read before the maximum is lowered, to know whether the player held more lives than the
    // default allows; only then is the wallet saved.
    const int lives = Wallet::GetItemCount(ItemId::Heart);
    hearts.ChangeMaxHeartValueToDefault("premiumpass_end");
    if (lives > HeartManager::DefaultMaxHeart) Wallet::Save();
}

// -- what it is told

void PremiumPassController::CheckSeason() {
    // The reset comes first, so that the maximum is judged by the season that now runs.
    CheckReset();
    CheckMaxHeartValue();
}

void PremiumPassController::OnEnterMainPage() {
    needToShowIconOpenView = false;
    CheckReset();
}

void PremiumPassController::OnLevelClear() {
    if (!CanCollect()) return;
    const int before = GetStepIndex(ProgressType::Total);
    UpdateProgress(CalculateDeltaCount());
    // One level can finish several steps, and each gets its own entry: with sums 2, 5 and 10,
    // going from 1 to 6 keys logs steps 1 and 2.
    for (int reached = before + 1; reached <= GetStepIndex(ProgressType::Total); ++reached)
        SendLog("Ing", {reached, {}, {}, PremiumFlag()});
}

void PremiumPassController::OnEnterPopup() {
    needToShowIconOpenView = false;
    SendLog("Open", {GetStepIndex(ProgressType::Total) + 1, CountUnreceivedReward(ProgressType::Total),
                     GetLocalCount(ProgressType::Total), PremiumFlag()});
}

void PremiumPassController::OnLeavePopup() const {
    // The unclaimed count takes the first place here, but the second in the "Open" entry.
    SendLog("Close", {CountUnreceivedReward(ProgressType::Total), {}, {}, PremiumFlag()});
}

void PremiumPassController::SendLog(const char* logName, platform::EventValues values) const {
    // Padded with empty values or cut to four, so that with the four common ones in front each
    // entry has eight.
    values.resize(4);
    values.insert(values.begin(), {engine::NewGuid(), logName, TotalSeasonNumber(),
                                   platform::commonlog::TillwardStage::StageName()});
    LogHelper::SendCustomLog("Premiumpass", std::move(values));
}

// -- the record

void PremiumPassController::CheckReset() {
    // Without trusted time nothing is reset, whatever the phone's clock says.
    if (platform::ClientTime::GetTrustedTime() && CanReset()) Reset();
}

void PremiumPassController::Reset() {
    // Still judges the old record, whose premium track and season numbers are replaced below.
    CheckMaxHeartValue();
    // Read before the record is reset. No value counts as not paid.
    const bool isPaid = myUserData.hasPaidForNextSeason.value_or(false);
    myUserData.Reset();
    myUserData.isPremiumUser = isPaid;
    myUserData.playingPeriodNumber = CalculatePeriodNumber();
    myUserData.playingSeasonLocalNumber = CalculateLocalSeasonNumber();
    // Comes after the period number, on which StepCount depends: one unclaimed flag for each step
    // of the new season.
    myUserData.rewardClaimList.emplace(StepCount());
    SetTimer();
    Save();
    // The call above dealt with the old season; this one raises the maximum for a premium track
    // paid in advance.
    if (isPaid) CheckMaxHeartValue();
}

void PremiumPassController::SaveUserDataOnDataSync(const PremiumPassUserData& otherData) {
    PremiumPassUserData restored = otherData;
    // Compared before the restored record replaces the current one, since a payment may be carried
    // over only within the same season.
    const bool isSameSeason = restored.playingPeriodNumber == myUserData.playingPeriodNumber &&
                              restored.playingSeasonLocalNumber == myUserData.playingSeasonLocalNumber;
    // What an older build has left out is no news.
    if (!restored.hasPaidForNextSeason && isSameSeason)
        restored.hasPaidForNextSeason = myUserData.hasPaidForNextSeason;
    PremiumPassUserData::Save(restored);
    // Loading it again sends the restored record through the same repair and season check as one
    // from the disk.
    ForceRefreshDataFromLocalSave();
}

void PremiumPassController::ForceRefreshDataFromLocalSave() {
    Load();
    arrangeIcon.Call();
}

void PremiumPassController::Load() {
    myUserData = PremiumPassUserData::Initialize();
    // Comes first because the steps after it index the setting by the record's numbers. The timer
    // is last, so it follows a reset and is also set when none was due.
    Repair();
    CheckMaxHeartValue();
    CheckReset();
    SetTimer();
}

// A record comes from the disk or the cloud. All else here relies on its numbers.
void PremiumPassController::Repair() {
    PremiumPassUserData& record = myUserData;
    // Compared at the end, so that a record in good order is neither reported nor written.
    const PremiumPassUserData found = record;
    std::vector<std::string> faults;

    if (!setting.seasonalUIData.contains(record.playingSeasonType)) {
        faults.push_back(
            fmt::format("unknown playingSeasonType {}", static_cast<int>(record.playingSeasonType)));
        record.playingSeasonType = SeasonType::None;
    }
    // Period 0 is a valid state, no season, and is left alone.
    if (record.playingPeriodNumber != 0 && (!CurrentPlayingData() || record.playingSeasonLocalNumber < 0)) {
        faults.push_back(fmt::format("no season {} of period {}", record.playingSeasonLocalNumber,
                                     record.playingPeriodNumber));
        // Keys and premium track go over to the season that runs.
        record.playingPeriodNumber = CalculatePeriodNumber();
        record.playingSeasonLocalNumber = CalculateLocalSeasonNumber();
    }
    // Without a season there are no steps or maximum to measure by, and the counts stay as they
    // are.
    if (CurrentPlayingData()) {
        std::vector<bool>& claims =
            record.rewardClaimList ? *record.rewardClaimList : record.rewardClaimList.emplace();
        if (std::ssize(claims) != StepCount())
            faults.push_back(fmt::format("rewardClaimList has {} of {} flags", claims.size(), StepCount()));
        // Flags that exist are kept and new ones are unclaimed: two flags for four steps become
        // four, the last two false. Surplus flags are cut off.
        claims.resize(StepCount());

        for (const auto& [name, count] :
             {std::pair("totalCount", &record.totalCount), std::pair("deltaCount", &record.deltaCount),
              std::pair("iconCount", &record.iconCount), std::pair("popupCount", &record.popupCount)}) {
            // With a maximum of 10 keys, 14 becomes 10 and -3 becomes 0.
            const int inRange = std::clamp(*count, 0, GetMaxTotalCountToCollect());
            if (*count != inRange) faults.push_back(fmt::format("{} is {}", name, *count));
            *count = inRange;
        }
    }
    if (record == found) return;
    foundation::Debugger::Warning(
        fmt::format("{} was repaired: {}", PremiumPassUserData::SaveKey, fmt::join(faults, "; ")));
    // Writes the record alone, without the upload that the controller's Save makes.
    record.Save();
}

void PremiumPassController::Save() const {
    const engine::Preferences::Batch oneWrite;
    myUserData.Save();
    // The record is already saved here, so a failed upload costs a warning and not the progress.
    try {
        DataSyncHelper::UploadPremiumPassData();
    } catch (const std::exception& error) {
        foundation::Debugger::Warning(
            fmt::format("[PremiumPassController] Premium Pass data sync failed, but local save was "
                        "successful. Error: {0}",
                        error.what()));
    }
}

void PremiumPassController::SaveAndArrangeIcon() {
    Save();
    arrangeIcon.Call();
}

// -- reminders

void PremiumPassController::RegisterAlarms() const {
    using std::chrono::days, std::chrono::hours;
    if (!CanSendLocalPush()) return;
    const std::string& season = CurrentPlayingSeasonalUIData().title;
    // Only while a start reward waits. A season that starts at midnight on the 1st is announced at
    // 13:00 on the 2nd.
    if (CanGetStartReward(PremiumPassStep::Type::Free) || CanGetStartReward(PremiumPassStep::Type::Premium)) {
        platform::Alarm::Register("PremiumPassOpen", fmt::format("🔑 {} has started!! 🔑", season),
                                  fmt::format("Join the {} to enjoy amazing rewards! 🎁", season),
                                  engine::Moment::FromLocal(StartTime() + days(1) + hours(13)));
    }
    // The last calls go to players who have had a reward and can still earn more. For an end at
    // midnight on the 30th they come at 18:00 on the 23rd and the 29th.
    if (!HasEverGotAnyReward() || IsAllClear(ProgressType::Total) || !AreLevelsLeft()) return;
    platform::Alarm::Register("PremiumPassEnd_1", fmt::format("Last 7 day for {}!⏰", season),
                              fmt::format("{} is nearly over! Don’t miss amazing rewards! ⌛", season),
                              engine::Moment::FromLocal(EndTime() - days(7) + hours(18)));
    platform::Alarm::Register("PremiumPassEnd_2", fmt::format("Last 1 day for {}!⌛", season),
                              "The more keys you collect, the more rewards you get! 🔑🎁",
                              engine::Moment::FromLocal(EndTime() - days(1) + hours(18)));
}

}  // namespace game
