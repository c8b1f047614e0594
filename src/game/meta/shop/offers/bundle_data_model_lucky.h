#pragma once

#include "game/meta/economy/server_timers.h"
#include "game/meta/shop/offers/bundle_item.h"

namespace game {

// The offer that is open for a day and then rests for a week, until it is bought. Who has paid for anything
// gets no further window.
class BundleDataModel_Lucky final : public IBundleItem {
public:
    static constexpr std::chrono::days TermDays{7};
    static constexpr std::chrono::hours OpenHours{24};
    static constexpr int BannerAvailableLevel = 7;
    static constexpr int ExposePopupAvailableLevel = 9;
    static constexpr const char* LuckyBundleOpenTimerKey = "LuckyBundleTimerKey";
    static constexpr const char* HasEverShowPopupKey = "LuckyBundleHasEverShowPopupKey";
    static constexpr const char* HasEverPurchasedKey = "LuckyBundleHasEverPurchasedKey";

    // Asking is what makes, renews and removes the window, once the time is known for sure, and uploads it.
    bool CanShow();
    bool CanExposePopup();
    bool CanExposeBanner();
    void OnPurchaseSuccess() { SetHasEverPurchased(true); }

    // None without a window. It changes nothing.
    ServerTimers::TimerPtr GetOpenTimer() const;
    void SetOpenTimer(engine::Moment start);

    bool HasEverShowPopup() const;
    void SetHasEverShowPopup(bool hasShown);
    bool HasEverPurchased() const;
    void SetHasEverPurchased(bool hasPurchased);

    void UploadData(UserBundleData& data) const override;
    void SaveData(const UserBundleData& data) override;

private:
    void CheckOpenTimer(engine::Moment now);
    void RefreshOpenTimer(engine::Moment start);
    void RemoveOpenTimer();
};

}  // namespace game
