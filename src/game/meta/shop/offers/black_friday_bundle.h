#pragma once

#include "engine/core/date_time.h"
#include "engine/core/listeners.h"
#include "foundation/diagnostics/singleton.h"

#include <string>

namespace game {

class ShopItem;

// The sale of 20 to 26 November, bought once a year. It goes by the device's clock and is not in the cloud.
// Its year is that of its first use in a run, and from then on every grant of its item counts.
class BlackFridayBundle : public foundation::Singleton<BlackFridayBundle> {
public:
    static constexpr const char* ID = "blackbundle";
    static constexpr int UnlockLevel = 20;

    BlackFridayBundle();

    engine::DateTime StartDate() const { return startDate; }
    // The midnight at which its last day begins.
    engine::DateTime EndDate() const { return endDate; }
    // None when the catalogue lacks it; it can't be bought then.
    static const ShopItem* Item();
    int BuyCount() const;

    bool CanBuy() const;
    engine::TimeSpan GetRemainTime() const;
    static std::string GetPriceString();

private:
    void OnShopItemStatusChanged(const std::string& itemId) const;

    engine::DateTime startDate, endDate;
    engine::Subscription grants;
};

}  // namespace game
