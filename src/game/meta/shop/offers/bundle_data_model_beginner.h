#pragma once

#include "foundation/settings/prefs.h"
#include "game/meta/shop/offers/bundle_item.h"

namespace game {

// The offer for a player who has never paid. It is sold once, and gives way to the lucky bundle.
class BundleDataModel_Beginner final : public IBundleItem {
public:
    static constexpr const char* BUY_COUNT_KEY = "BEGINNER_BUNDLE_BUY_COUNT_KEY";
    static constexpr const char* OPEN_FLAG_KEY = "BEGINNER_BUNDLE_OPEN_FLAG_KEY";

    int BuyCount() const;
    void SetBuyCount(int count) { buyCount.Set(count); }
    bool HasEverShownPopup() const { return openFlag.Get() == 1; }
    void SetHasEverShownPopup(bool hasShown) { openFlag.Set(hasShown ? 1 : 0); }

    bool IsPurchasable() const { return BuyCount() < 1; }
    // Asks the lucky bundle, which may open or renew its window.
    bool CanShow() const;
    bool IsPopupShowtime() const { return IsPopupLevel() && !HasEverShownPopup() && CanShow(); }

    void UploadData(UserBundleData& data) const override;
    void SaveData(const UserBundleData& data) override;

private:
    static bool IsPopupLevel();

    foundation::IntPrefs buyCount{BUY_COUNT_KEY};
    foundation::IntPrefs openFlag{OPEN_FLAG_KEY};
};

}  // namespace game
