/*
 * Holds the rules and the stored state of the offers for hard and super hard levels. A fail
 * reserves a popup, CanExposePopup lets it out at home, and closing it uses up the reservation and
 * marks the level. Marks are kept per level, while the times and the reservation are shared by all
 * levels of one key prefix. The record functions reach their fields through member pointers, so
 * both kinds of level run the same code.
 */
#include "game/meta/shop/offers/bundle_data_model_hard_level.h"

#include "engine/core/preferences.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/meta/sync/records/economy_records.h"
#include "platform/time/date_prefs_helper.h"

#include <fmt/format.h>

namespace game {

using platform::DatePrefsHelper;

// -- the rules

bool BundleDataModel_HardLevel::IsHardLevel() const {
    return ThemeHelper::GetThemeType(CurrentLevelIndex()) == ThemeType();
}

bool BundleDataModel_HardLevel::CanShowBanner() const {
    // The buying time has no level in its key: a purchase at 10:00 holds back banner and popup on
    // every level of this kind until after 10:00 the next day. The level's own mark goes on
    // holding them back there.
    return IsHardLevel() && DatePrefsHelper::GetTimeSince(LastBuyTimeKey()) > std::chrono::hours(24) &&
           !HasPurchasedThisLevel();
}

bool BundleDataModel_HardLevel::CanExposePopup() const {
    // Each condition stops something different: no fail yet, a second popup on the same level, one
    // too soon after the last on another level, and whatever already forbids the banner.
    return ReserveExposePopup() && !HasShownPopupThisLevel() &&
           DatePrefsHelper::GetTimeSince(JustClosePopupTimeKey()) > std::chrono::minutes(15) &&
           CanShowBanner();
}

void BundleDataModel_HardLevel::SetFail() {
    if (!IsHardLevel()) return;
    // A level whose popup has been shown reserves no other, however often it is failed.
    if (!HasShownPopupThisLevel()) PrefsHelper::SetBool(ReserveExposePopupKey(), true);
    DataSyncHelper::UploadBundleData();
}

void BundleDataModel_HardLevel::OnClosePopup(bool isPurchase) {
    PrefsHelper::SetBool(HasShownPopupThisLevelKey(), true);
    PrefsHelper::SetBool(ReserveExposePopupKey(), false);
    DatePrefsHelper::SetDidNow(JustClosePopupTimeKey(), true);
    // The purchase is recorded before the upload below, so the record that goes out contains it.
    if (isPurchase) OnPurchaseSuccess();
    DataSyncHelper::UploadBundleData();
}

// Does not upload by itself; OnClosePopup does so after calling it.
void BundleDataModel_HardLevel::OnPurchaseSuccess() {
    PrefsHelper::SetBool(HasPurchasedThisLevelKey(), true);
    PrefsHelper::SetBool(ReserveExposePopupKey(), false);
    DatePrefsHelper::SetDidNow(LastBuyTimeKey(), true);
}

void BundleDataModel_HardLevel::ResetCheat() {
    // The first two keys belong to the current level, so the marks of other levels stay. The other
    // three are shared and are cleared for all.
    for (const std::string& key : {HasPurchasedThisLevelKey(), HasShownPopupThisLevelKey(), LastBuyTimeKey(),
                                   JustClosePopupTimeKey(), ReserveExposePopupKey()})
        engine::Preferences::Current().DeleteKey(key);
    DataSyncHelper::UploadBundleData();
}

// -- what is stored

int BundleDataModel_HardLevel::CurrentLevelIndex() {
    return LevelInformer::LevelIndexToPlayThisTime();
}

std::string BundleDataModel_HardLevel::GetHasPurchasedThisLevelKey(int levelIndex) const {
    // Level index 42 gives "HardLevel_HasPurchasedThisLevel_42", or the same with "SuperHardLevel"
    // in front for the other kind.
    return fmt::format("{}_{}", HasPurchasedThisLevelKeyPrefix(), levelIndex);
}

std::string BundleDataModel_HardLevel::GetHasShownPopupThisLevelKey(int levelIndex) const {
    return fmt::format("{}_{}", HasShownPopupThisLevelKeyPrefix(), levelIndex);
}

bool BundleDataModel_HardLevel::HasPurchasedThisLevel() const {
    return PrefsHelper::GetBool(HasPurchasedThisLevelKey());
}

bool BundleDataModel_HardLevel::HasShownPopupThisLevel() const {
    return PrefsHelper::GetBool(HasShownPopupThisLevelKey());
}

bool BundleDataModel_HardLevel::ReserveExposePopup() const {
    return PrefsHelper::GetBool(ReserveExposePopupKey());
}

engine::DateTime BundleDataModel_HardLevel::LastBuyTime() const {
    return DatePrefsHelper::GetSavedDateTime(LastBuyTimeKey());
}

engine::DateTime BundleDataModel_HardLevel::JustClosePopupTime() const {
    return DatePrefsHelper::GetSavedDateTime(JustClosePopupTimeKey());
}

// -- the cloud's record

BundleDataModel_HardLevel::RecordFields BundleDataModel_HardLevel::OwnFields() const {
    // Filled by position, so the order must be that of RecordFields. Swapping the two flags or the
    // two times would still compile.
    return {&UserBundleData::hardLevelHasPurchasedThisLevel, &UserBundleData::hardLevelHasShownPopupThisLevel,
            &UserBundleData::hardLevelLastBuyTimeStamp, &UserBundleData::hardLevelJustClosePopupTimeStamp};
}

BundleDataModel_HardLevel::RecordFields BundleDataModel_SuperHardLevel::OwnFields() const {
    return {&UserBundleData::superHardLevelHasPurchasedThisLevel,
            &UserBundleData::superHardLevelHasShownPopupThisLevel,
            &UserBundleData::superHardLevelLastBuyTimeStamp,
            &UserBundleData::superHardLevelJustClosePopupTimeStamp};
}

// OwnFields is virtual and picks the fields; the getters pick the keys through the virtual
// KeyPrefix. The two must stand for the same kind of level.
void BundleDataModel_HardLevel::UploadData(UserBundleData& data) const {
    const RecordFields own = OwnFields();
    data.*own.hasPurchased = HasPurchasedThisLevel();
    data.*own.hasShownPopup = HasShownPopupThisLevel();
    data.*own.lastBuyTime = LastBuyTime();
    data.*own.justClosePopupTime = JustClosePopupTime();
}

// No level is read from the record: the marks go to the level that is current when this runs. The
// reservation is not restored either, and the device's own stays as it is.
void BundleDataModel_HardLevel::SaveData(const UserBundleData& data) {
    const RecordFields own = OwnFields();
    PrefsHelper::SetBool(HasPurchasedThisLevelKey(), data.*own.hasPurchased);
    PrefsHelper::SetBool(HasShownPopupThisLevelKey(), data.*own.hasShownPopup);
    // An empty stamp leaves the device's time alone, whereas the flags above are overwritten even
    // with false.
    if (const TimeStamp stamp = data.*own.lastBuyTime)
        DatePrefsHelper::SetDateTime(LastBuyTimeKey(), stamp.Time());
    if (const TimeStamp stamp = data.*own.justClosePopupTime)
        DatePrefsHelper::SetDateTime(JustClosePopupTimeKey(), stamp.Time());
}

void BundleDataModel_HardLevel::ClearDataBeforeSaveToClient() {
    // Of every theme: a restore writes its marks whatever the theme.
    engine::Preferences& preferences = engine::Preferences::Current();
    // Goes down to index 0 inclusive: a current index of 3 clears the marks of 3, 2, 1 and 0.
    // Levels above the current one, the two times and the reservation are not touched.
    for (int levelIndex = CurrentLevelIndex(); levelIndex >= 0; --levelIndex) {
        preferences.DeleteKey(GetHasPurchasedThisLevelKey(levelIndex));
        preferences.DeleteKey(GetHasShownPopupThisLevelKey(levelIndex));
    }
}

}  // namespace game
