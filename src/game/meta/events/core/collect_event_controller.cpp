/*
 * Keeps a collecting event that runs in periods, with its timer, counters and flags held in
 * storage. CheckAndReset begins a period by clearing the progress and setting a new timer. Within
 * a level UpdateTempProgress gathers a count, which a win adds to the total; the icon's count
 * follows the total, and the popup's is brought up after it, so that screens can animate the gain.
 * GetCurrentStatus works out the state afresh from level, day, timer and reward flag, and most of
 * the screen checks rest on it.
 */
#include "game/meta/events/core/collect_event_controller.h"

#include "engine/core/enum_names.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/storage/prefs_helper.h"
#include "platform/time/time_helper.h"

#include <algorithm>

namespace game {

// -- the period

void CollectEventController::CheckAndReset() {
    if (IsTimeTrusted() && MayBegin() && (CanEventStart() || NeedReset())) ResetEvent();
}

bool CollectEventController::MayBegin() const {
    const engine::DateTime last = LastResetDate();
    // A last reset dated after today holds back a new period, as after a journey west. A date
    // further ahead than time zones can explain comes from a wrong clock and holds back nothing.
    return Today() >= last || last > Now() + platform::TimeHelper::BetweenFarthestZones;
}

CollectEventController::Status CollectEventController::GetCurrentStatus(ProgressType type) {
    if (!IsAvailableLevel()) return Status::NOT_AVAILABLE_LEVEL;

    // The progress type decides which counter is judged, so the icon may still be NORMAL while the
    // total already gives CLAIM.
    const bool isClear = IsClearCurrentQuest(type);
    if (!IsEventOver()) {
        if (!IsAvailableDay()) return Status::NOT_AVAILABLE_DATE;
        if (!isClear) return Status::NORMAL;
        return DidReceivedCurrentReward() ? Status::CLEAR : Status::CLAIM;
    }
    // An earned reward stays claimable after the period ends, which is why this is tested before
    // any reset state.
    if (isClear && !DidReceivedCurrentReward()) return Status::CLAIM_PAST;
    // FINISHED needs the old timer to be there still; without one, an unfinished event goes on to
    // the reset states.
    if (!isClear && GetUserEventTimer()) return Status::FINISHED;
    return IsAvailableDay() ? Status::NEED_RESET : Status::NOT_AVAILABLE_DATE;
}

bool CollectEventController::CanClaim(ProgressType type) {
    const Status status = GetCurrentStatus(type);
    return status == Status::CLAIM || status == Status::CLAIM_PAST;
}

bool CollectEventController::IsEventOver() const {
    const auto timer = GetUserEventTimer();
    // No timer counts as over. With a timer, the end is judged just when IsTimeTrusted holds;
    // until then the period goes on.
    return !timer || (IsTimeTrusted() && Now() > timer->DestTime());
}

ServerTimers::TimerPtr CollectEventController::GetUserEventTimer() const {
    const ServerTimers::TimerPtr timer = ServerTimers::Get(TimerKey());
    // A timer made under a wrong clock is treated as absent, though it stays stored until
    // ResetTimer removes it.
    return timer && IsOfWrongClock(*timer) ? nullptr : timer;
}

bool CollectEventController::IsOfWrongClock(const platform::utility::Timer& timer) const {
    if (!IsTimeTrusted()) return false;
    const engine::DateTime latest = Now() + platform::TimeHelper::BetweenFarthestZones;
    // A start may lie ahead by the time zone span at most, and an end by that span plus the
    // longest period.
    return timer.StartTime() > latest || timer.DestTime() > latest + LongestPeriod();
}

void CollectEventController::OnDayChanged() {
    CheckAndReset();
    SendRedraw();
}

void CollectEventController::ResetEvent() {
    foundation::Debugger::Verbose("Reset Event: " + TypeName());
    const engine::Preferences::Batch oneWrite;
    SetTotalCount(0);
    SetIconCount(0);
    SetPopupCount(0);
    SetDidReceivedCurrentReward(false);
    SetDidCheckClearStatus(false);
    // Must come before ResetTimer, which removes the former timer whose end is read here.
    NoteReset();
    SetHasShowUnlockPopup(false);
    ResetTimer();
    SendRedraw();
    UploadData();
}

// The day of this reset, or a later one on which the last period ended further east.
void CollectEventController::NoteReset() {
    const auto former = GetUserEventTimer();
    engine::DateTime latest = Today();
    // Without a former timer the second entry is today, which changes nothing. If today is the
    // 10th and the former period ended on the 11th, the 11th is stored.
    for (const engine::DateTime day : {LastResetDate(), former ? former->DestTime().Midnight() : latest}) {
        if (day <= Now() + platform::TimeHelper::BetweenFarthestZones) latest = std::max(latest, day);
    }
    SetLastResetDate(latest);
}

void CollectEventController::ResetTimer() {
    ServerTimers::Remove(TimerKey());
    // MayBegin now sees the date stored by NoteReset. If that is a later day, no timer is set yet,
    // although the counters are already cleared.
    if (IsTimeTrusted() && IsAvailableDay() && MayBegin())
        ServerTimers::SetByCalendar(TimerKey(), CalculateEventEndTime());
    UploadData();
}

void CollectEventController::SetUserEventTimer(engine::DateTime startTime, engine::DateTime destTime) {
    ServerTimers::InitTimer(TimerKey(), startTime, destTime);
}

// -- the counters

std::string CollectEventController::ProgressKey(ProgressType type) const {
    // The enumerator's name is part of the key, so renaming it or changing TypeName would lose
    // sight of stored progress.
    return TypeName() + "_" + engine::EnumName(type) + "_PROGRESS_KEY";
}

int CollectEventController::GetCurrentProgress(ProgressType type) const {
    const std::string key = ProgressKey(type);
    // The delta is the last gain and has no upper limit; the other counts are kept between 0 and
    // MostCount.
    return type == ProgressType::Delta ? PrefsHelper::GetInt(key) : GetIntInRange(key, 0, MostCount());
}

void CollectEventController::SetCurrentProgress(ProgressType type, int value) {
    PrefsHelper::SetInt(ProgressKey(type),
                        type == ProgressType::Delta ? value : std::clamp(value, 0, MostCount()));
}

void CollectEventController::UpdateProgress(int deltaCount) {
    if (deltaCount < 1) return;
    SetDeltaCount(deltaCount);
    const int total = TotalCount();
    // The gain is cut to the room left, which also avoids overflow: at 95 of 100 a gain of 20 adds
    // 5. The delta above still keeps the full 20.
    SetTotalCount(total + std::min(deltaCount, MostCount() - total));
    UploadData();
}

void CollectEventController::UpdateIconProgress() {
    // The total may run past the goal up to MostCount, but the icon stops at the goal. The gain
    // has then been shown, so the delta is cleared.
    SetIconCount(std::min(TotalCount(), GoalCount()));
    SetDeltaCount(0);
}

void CollectEventController::UpdatePopupProgress() {
    SetPopupCount(std::min(TotalCount(), GoalCount()));
}

void CollectEventController::SetProgressForCheat(int totalProgress) {
    // The popup's count is lowered if need be but not raised: with 8 shown, a cheat to 5 gives 5,
    // and one to 20 leaves 8 for the gauge to animate from.
    SetPopupCount(std::min(PopupCount(), totalProgress));
    SetDeltaCount(0);
    SetTotalCount(totalProgress);
    SetIconCount(totalProgress);
    UploadData();
}

// -- a level

bool CollectEventController::CanCollect() const {
    return engine::Device::IsReachable();
}

void CollectEventController::UpdateTempProgress(int oneDeltaCount) {
    if (CanCollectInGame(ProgressType::Total)) tempCountInLevel += oneDeltaCount;
}

void CollectEventController::ProcessOnWin(const PlayPageParam& playParam, const std::string& stageName) {
    // The level's count has to be added before ResetProgressInLevel. A win with nothing gathered
    // leaves the total as it is.
    UpdateProgress(tempCountInLevel);
    SendClearLog(playParam, stageName);
    ResetProgressInLevel();
}

// -- its screens

bool CollectEventController::CanShow() {
    const Status status = GetCurrentStatus(ProgressType::Icon);
    return CanCollect() && (status == Status::NORMAL || status == Status::CLAIM ||
                            status == Status::FINISHED || status == Status::CLAIM_PAST);
}

bool CollectEventController::CanShowUnlockPopup() {
    return IsAvailableLevel() && CanShowPopup() && !HasShowUnlockPopup();
}

bool CollectEventController::CanShowCompletePopup() {
    // DidCheckClearStatus keeps this popup from coming back until ResetEvent clears the flag.
    return CanShowPopup() && IsClearCurrentQuest(ProgressType::Icon) && !DidReceivedCurrentReward() &&
           !DidCheckClearStatus();
}

bool CollectEventController::CanShowEndPopup() {
    const Status status = GetCurrentStatus(ProgressType::Icon);
    return (status == Status::FINISHED || status == Status::CLAIM_PAST) && CanShowPopup();
}

bool CollectEventController::CanAnimIcon() {
    return CanShow() && !IsClearCurrentQuest(ProgressType::Icon) && IconCount() < TotalCount();
}

bool CollectEventController::CanAnimPopupGauge() const {
    // The popup's gauge is measured against the icon's count and not the total, so new coins reach
    // it after the icon has taken them.
    return !IsClearCurrentQuest(ProgressType::Popup) && PopupCount() < IconCount();
}

bool CollectEventController::DidReceivedCurrentReward() const {
    return PrefsHelper::GetBool(RewardGainCheckKey());
}

void CollectEventController::SetDidReceivedCurrentReward(bool did) {
    PrefsHelper::SetBool(RewardGainCheckKey(), did);
}

bool CollectEventController::DidCheckClearStatus() const {
    return PrefsHelper::GetBool(CheckClearStatusKey());
}

void CollectEventController::SetDidCheckClearStatus(bool did) {
    PrefsHelper::SetBool(CheckClearStatusKey(), did);
}

bool CollectEventController::HasShowUnlockPopup() const {
    return PrefsHelper::GetBool(ShowUnlockPopupKey());
}

void CollectEventController::SetHasShowUnlockPopup(bool has) {
    PrefsHelper::SetBool(ShowUnlockPopupKey(), has);
    // This flag is uploaded as soon as it is set, unlike the two flags above.
    UploadData();
}

// -- reminders

std::optional<engine::DateTime> CollectEventController::EndOfPeriod() const {
    // Below the required level, or without a usable timer, there is no end to report.
    const auto timer = IsAvailableLevel() ? GetUserEventTimer() : nullptr;
    return timer ? std::optional(timer->End().ToLocal()) : std::nullopt;
}

}  // namespace game
