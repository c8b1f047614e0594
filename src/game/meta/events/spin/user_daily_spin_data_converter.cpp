/*
 * Copies the daily spin's state into its sync record and back, field by field, with the manager as
 * the source on both ways.
 */
#include "game/meta/events/spin/user_daily_spin_data_converter.h"

#include "game/meta/events/spin/daily_spin_manager.h"

namespace game {

void UserDailySpinDataConverter::Read(UserDailySpinData& record) const {
    const DailySpinManager& spin = DailySpinManager::Instance();
    const DailySpinData data = spin.Data();
    record.spinIndex = data.SpinIndex();
    record.hasShownUnlockPopup = data.HasShownUnlockPopup();
    record.hasShownSpinPopupToday = data.HasShownSpinPopupToday();
    record.hasEverOpened = spin.HasEverOpened();
    // Without a timer the record's two stamps stay as they came.
    if (const auto timer = data.GetUserEventTimer()) {
        record.startTimeStamp = timer->StartTime();
        record.destTimeStamp = timer->DestTime();
    }
}

void UserDailySpinDataConverter::Write(const UserDailySpinData& record) {
    DailySpinData data = DailySpinManager::Instance().Data();
    // A period needs both ends. If one is missing, the present timer is kept, while the other
    // fields are still written.
    if (record.startTimeStamp && record.destTimeStamp)
        data.SetUserEventTimer(record.startTimeStamp.Time(), record.destTimeStamp.Time());
    data.SetHasShownUnlockPopup(record.hasShownUnlockPopup);
    data.SetSpinIndex(record.spinIndex);
    data.SetHasShownSpinPopupToday(record.hasShownSpinPopupToday);
    // This flag belongs to ContentsOpenHelper, not to the spin's data.
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::DailySpin, record.hasEverOpened);
}

}  // namespace game
