#pragma once

#include "platform/analytics/action_events/action_event_base.h"

#include <vector>

namespace platform {

// Hands all the game's action events to the ActionEventManager.
void RegisterActionEvents();

// step, 2 × step ... last
std::vector<int> ThresholdsUpTo(int last, int step = 1);

// Its value is the hundredths of the prices that it was given.
class PriceEvent : public ActionEventBase {
public:
    PriceEvent(std::string key, int threshold);

    float TotalPrice() const;
    virtual void AddPrice(float price);
};

// For the wallet, with the unit price of the coin times the count.
class CoinPriceEvent : public PriceEvent {
public:
    using PriceEvent::PriceEvent;
    // One that isn't above 0 is an error, but counts.
    void AddPrice(float price) override;
};

class GainCoinPriceEvent final : public CoinPriceEvent {
public:
    GainCoinPriceEvent() : CoinPriceEvent(AnalyticsConstants::AEO_Events::GAIN_COIN_PRICE, 500) {}
};

class UseCoinPriceEvent final : public CoinPriceEvent {
public:
    UseCoinPriceEvent() : CoinPriceEvent(AnalyticsConstants::AEO_Events::USE_COIN_PRICE, 250) {}
};

// For the store, with the price of each paid purchase.
class PurchaseEvent final : public PriceEvent {
public:
    PurchaseEvent();
};

class ClearLevelEvent final : public ActionEventBase {
public:
    ClearLevelEvent();
    // Versions add thresholds, so the stored place is found again by the stored threshold.
    void Start() override;
};

}  // namespace platform
