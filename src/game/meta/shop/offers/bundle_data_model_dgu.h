#pragma once

#include "engine/core/moment.h"
#include "foundation/settings/prefs.h"
#include "game/meta/shop/offers/bundle_item.h"

namespace game {

// "Don't give up": the two offers for a player who is about to. Who took the last one gets the larger one.
class BundleDataModel_DGU final : public IBundleItem {
public:
    enum class Type { NONE = 0, DGU1 = 1, DGU2 = 2 };

    static constexpr int AvailableLevel = 9;
    static constexpr const char* LastDGUShowTimeKey = "LAST_DGU_SHOW_TIME_KEY";
    static constexpr const char* LastPurchaseKey = "PURCHASED_LAST_DGU_KEY";

    Type GetBundleType() const;
    void OnClose(bool isPurchased);

    bool HasEverSeenPopup() const;
    // By the server's clock, and unlike the other offers' times in UTC.
    engine::Moment LastDGUShowTime() const;
    void SetLastDGUShowTime(engine::Moment time);
    bool IsPurchasedLastDgu() const { return lastPurchasedDGU.Get() == 1; }
    void SetIsPurchasedLastDgu(bool isPurchased) { lastPurchasedDGU.Set(isPurchased ? 1 : 0); }

    void UploadData(UserBundleData& data) const override;
    void SaveData(const UserBundleData& data) override;

private:
    foundation::IntPrefs lastPurchasedDGU{LastPurchaseKey};
};

}  // namespace game
