/*
 * Keeps the spin's day in the preferences: the spins used, two flags for popups and a timer. The
 * class has no fields, so its copies share the same stored values. Reset begins a day.
 */
#include "game/meta/events/spin/daily_spin_data.h"

#include "engine/core/preferences.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/events/core/event_controller.h"
#include "game/meta/sync/data_sync_helper.h"
#include "platform/time/server_time_manager.h"

namespace game {

int DailySpinData::SpinIndex() const {
    return EventController::GetIntInRange(SpinCountKey, 0, SpinsADay);
}

void DailySpinData::SetSpinIndex(int index) {
    PrefsHelper::SetInt(SpinCountKey, index);
}

bool DailySpinData::HasShownUnlockPopup() const {
    return PrefsHelper::GetBool(HasShownUnlockPopupKey);
}

void DailySpinData::SetHasShownUnlockPopup(bool hasShown) {
    PrefsHelper::SetBool(HasShownUnlockPopupKey, hasShown);
}

bool DailySpinData::HasShownSpinPopupToday() const {
    return PrefsHelper::GetBool(HasShownSpinPopupTodayKey);
}

void DailySpinData::SetHasShownSpinPopupToday(bool hasShown) {
    PrefsHelper::SetBool(HasShownSpinPopupTodayKey, hasShown);
}

// At 15:00 on the 4th this gives 00:00 on the 5th.
engine::DateTime DailySpinData::EndTime() const {
    return platform::ServerTimeManager::GetLocalTime(platform::TimeBase::Server).Midnight() +
           std::chrono::days(1);
}

void DailySpinData::ResetTimer() {
    ServerTimers::Remove(TimerKey);
    ServerTimers::SetByCalendar(TimerKey, EndTime());
}

// The unlock popup's flag stays, as it isn't bound to the day. The upload comes last, so that it
// follows the new values.
void DailySpinData::Reset() {
    const engine::Preferences::Batch oneWrite;
    SetSpinIndex(0);
    SetHasShownSpinPopupToday(false);
    ResetTimer();
    DataSyncHelper::UploadDailySpinData();
}

}  // namespace game
