/*
 * Runs the lucky bundle's recurring window, which is kept as a server timer and open for OpenHours
 * at a time. CanShow first lets CheckOpenTimer open, renew or remove the window and then tests the
 * present against it; popup and banner add their level limits on top. Changes to the window are
 * uploaded, and a restore rebuilds it from its start alone.
 */
#include "game/meta/shop/offers/bundle_data_model_lucky.h"

#include "engine/core/preferences.h"
#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/meta/sync/records/economy_records.h"
#include "platform/profile/profile.h"
#include "platform/time/client_time.h"
#include "platform/time/server_time_manager.h"
#include "platform/time/time_helper.h"
#include "platform/time/utility/timer_manager.h"

namespace game {

using platform::ServerTimeManager;

// Not the timer's own start, which moves up to the present whenever the player leaves the game.
static engine::Moment WindowStart(const platform::utility::Timer& window) {
    return window.End() - BundleDataModel_Lucky::OpenHours;
}

bool BundleDataModel_Lucky::CanShow() {
    if (HasEverPurchased()) return false;
    // Without a time from here the window is left as it stands and is only read below.
    if (const auto trusted = platform::ClientTime::GetTrustedTime()) CheckOpenTimer(*trusted);
    // Fetched after the check, which may have replaced or removed the timer.
    const ServerTimers::TimerPtr window = GetOpenTimer();
    const engine::Moment now = ServerTimeManager::GetUtcCurrentServerTime();
    return window && WindowStart(*window) <= now && now < window->End();
}

void BundleDataModel_Lucky::CheckOpenTimer(engine::Moment now) {
    const ServerTimers::TimerPtr window = GetOpenTimer();
    // No honest one begins later: a wrong clock has set it.
    const bool isNone =
        !window || WindowStart(*window) > now + TermDays + platform::TimeHelper::BetweenFarthestZones;
    // A running window is left alone, even for a player who has become rich in the meantime.
    if (!isNone && WindowStart(*window) <= now && now < window->End()) return;
    if (StoreData::IsRich()) {
        if (window) RemoveOpenTimer();
    } else if (isNone) {
        const bool isUpdated = platform::Profile::CurrentVersion() != platform::Profile::InstallVersion();
        // After an update the first window opens at once; on the version first installed it waits
        // for TermDays.
        RefreshOpenTimer(isUpdated ? now : now + TermDays);
    } else if (now >= window->End()) {
        // Counted from now and not from the old end, so a long absence leads to one new window and
        // no backlog. A window still to come reaches neither branch and is kept.
        RefreshOpenTimer(now + TermDays);
    }
}

bool BundleDataModel_Lucky::CanExposePopup() {
    // CanShow comes last because it can set the timer: below the level limit, or once the popup
    // has been shown, this call leaves the window as it is.
    return PlayerInfo::HighestClearedLevelIndex() >= ExposePopupAvailableLevel && !HasEverShowPopup() &&
           CanShow();
}

bool BundleDataModel_Lucky::CanExposeBanner() {
    // Does not look at the popup's mark, so the banner goes on after the popup has been shown.
    return PlayerInfo::HighestClearedLevelIndex() >= BannerAvailableLevel && CanShow();
}

ServerTimers::TimerPtr BundleDataModel_Lucky::GetOpenTimer() const {
    return platform::utility::TimerManager::GetTimer(LuckyBundleOpenTimerKey);
}

void BundleDataModel_Lucky::SetOpenTimer(engine::Moment start) {
    const platform::utility::Timer window(start + OpenHours, platform::TimeBase::Server);
    // Start and end both come from the timer's DestTime, so they are in the same local time and
    // exactly OpenHours apart.
    ServerTimers::InitTimer(LuckyBundleOpenTimerKey, window.DestTime() - OpenHours, window.DestTime(),
                            window.Offset());
}

void BundleDataModel_Lucky::RefreshOpenTimer(engine::Moment start) {
    SetOpenTimer(start);
    // Saved on the device before the upload is started.
    engine::Preferences::Current().Save();
    DataSyncHelper::UploadBundleData();
}

void BundleDataModel_Lucky::RemoveOpenTimer() {
    ServerTimers::Remove(LuckyBundleOpenTimerKey);
    DataSyncHelper::UploadBundleData();
}

bool BundleDataModel_Lucky::HasEverShowPopup() const {
    return PrefsHelper::GetBool(HasEverShowPopupKey);
}

void BundleDataModel_Lucky::SetHasEverShowPopup(bool hasShown) {
    PrefsHelper::SetBool(HasEverShowPopupKey, hasShown);
}

bool BundleDataModel_Lucky::HasEverPurchased() const {
    return PrefsHelper::GetBool(HasEverPurchasedKey);
}

void BundleDataModel_Lucky::SetHasEverPurchased(bool hasPurchased) {
    PrefsHelper::SetBool(HasEverPurchasedKey, hasPurchased);
}

void BundleDataModel_Lucky::UploadData(UserBundleData& data) const {
    // With no window the record's start and offset stay as they were passed in. The offset is
    // written only when the timer has one.
    if (const auto window = GetOpenTimer()) {
        data.luckyBundleOpenTimeStamp = window->DestTime() - OpenHours;
        if (window->Offset())
            data.luckyBundleOpenUtcOffsetMinutes = static_cast<int>(window->Offset()->count());
    }
    data.luckyBundleHasShowPopup = HasEverShowPopup();
    data.luckyBundlePurchaseSuccess = HasEverPurchased();
}

void BundleDataModel_Lucky::SaveData(const UserBundleData& data) {
    // Without a start the device's window is kept, while the two flags below are overwritten in
    // any case.
    if (data.luckyBundleOpenTimeStamp) {
        const engine::DateTime start = data.luckyBundleOpenTimeStamp.Time();
        // The end is not in the record but worked out again, so a change of OpenHours also alters
        // the length of restored windows.
        ServerTimers::InitTimer(LuckyBundleOpenTimerKey, start, start + OpenHours,
                                platform::utility::Timer::UtcOffset(data.luckyBundleOpenUtcOffsetMinutes));
    }
    SetHasEverShowPopup(data.luckyBundleHasShowPopup);
    SetHasEverPurchased(data.luckyBundlePurchaseSuccess);
}

}  // namespace game
