/*
 * Describes the game's analytics counters as rules and typed events and hands them to
 * ActionEventManager, which then owns them. RegisterActionEvents has to run before
 * ActionEventManager::BeforeSceneLoad, which starts what is registered by then. The price events
 * turn sums of money into the whole numbers that thresholds are compared with, and keep the
 * running total in a preference of its own.
 */
#include "platform/analytics/action_events/action_event_catalogue.h"

#include "engine/core/preferences.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/action_events/play_time_events.h"
#include "platform/core/module_guard.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

using Keys = AnalyticsConstants::AEO_Events;
using BoundaryKeys = AnalyticsConstants::AEO_CV30_Events;

constexpr const char* totalPriceSuffix = "_TotalPrice";

// A bare braced list of rules couldn't be deduced as an argument here, which is why the helpers
// below return a finished ActionEventRules.
template <typename T = ActionEventBase, typename... Args>
void RegisterEvent(Args... args) {
    ActionEventManager::SetActionEvent(std::make_unique<T>(std::move(args)...));
}

ActionEventRules CountedToTen(const char* key) {
    return {.key = key, .allowedPostfixes = ThresholdsUpTo(10)};
}

ActionEventRules CountedByTheGame(const char* key, std::vector<int> thresholds, const char* description) {
    return {.key = key,
            .responsibility = CallResponsibility::STUDIO,
            .allowedPostfixes = std::move(thresholds),
            .description = description};
}

// With Plain a rise already sends the bare key, so the sending on change is switched off, or one
// purchase would send that name twice.
ActionEventRules PurchaseOfOneOffer(const char* key, const char* description) {
    ActionEventRules rules = CountedByTheGame(key, {}, description);
    rules.sendRule = SendRule::Plain;
    rules.useSendWithOnChangeValue = false;
    return rules;
}

}  // namespace

void RegisterActionEvents() {
    // The watched event is given by its key, so it may be registered later. Without a configured
    // boundary its first threshold counts: 500 for GAIN_COIN_PRICE, which is 5.00 in prices.
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::CLEAR_LEVEL, Keys::CLEAR_LEVEL);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::CONTINUE, Keys::CONTINUE);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::GAIN_COIN_PRICE, Keys::GAIN_COIN_PRICE);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::INTERSTITIAL, Keys::INTERSTITIAL);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::PLAY_TIME, Keys::PLAY_TIME);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::PURCHASE, Keys::PURCHASE);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::SESSION, Keys::SESSION);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::USE_COIN_PRICE, Keys::USE_COIN_PRICE);
    RegisterEvent<ActionEventCV30Base>(BoundaryKeys::VIDEO, Keys::VIDEO);

    RegisterEvent<FirstDayPlayTimeEvent>();
    RegisterEvent<ClearLevelEvent>();
    RegisterEvent(PurchaseOfOneOffer(Keys::COINS_500_PURCHASE,
                                     "- AEO_Events.COINS_500_PURCHASE: 500 코인 구매 이벤트"));
    RegisterEvent(
        CountedByTheGame(Keys::CONTINUE, ThresholdsUpTo(10), "- AEO_Events.CONTINUE : total continue 횟수"));
    RegisterEvent<GainCoinPriceEvent>();
    RegisterEvent(CountedToTen(Keys::INTERSTITIAL));
    RegisterEvent(PurchaseOfOneOffer(
        Keys::NEW_HARD_LEVEL_BUNDLE_PURCHASE,
        "- AEO_Events.NEW_HARD_LEVEL_BUNDLE_PURCHASE : 새로운 하드 레벨 번들 구매 이벤트"));
    RegisterEvent<PlayTimeEvent>();
    RegisterEvent(PurchaseOfOneOffer(Keys::PREMIUMPASS_PURCHASE,
                                     "- AEO_Events.PREMIUMPASS_PURCHASE: 프리미엄 패스 구매 이벤트"));
    RegisterEvent<PurchaseEvent>();
    RegisterEvent(CountedToTen(Keys::SESSION));
    RegisterEvent(PurchaseOfOneOffer(Keys::STARTER_BUNDLE_PURCHASE,
                                     "- AEO_Events.STARTER_BUNDLE_PURCHASE: 스타터 번들 구매 이벤트"));
    RegisterEvent<UseCoinPriceEvent>();
    RegisterEvent(
        CountedByTheGame(Keys::USE_ITEM, {5, 10, 15}, "- AEO_Events.USE_ITEM: 아이템 누적 사용 횟수"));
    RegisterEvent(CountedToTen(Keys::VIDEO));
}

// step must be above 0, or the loop wouldn't advance. A last that is no multiple of step is left
// out, so (25, 10) gives 10 and 20, and a last below step gives an empty list.
std::vector<int> ThresholdsUpTo(int last, int step) {
    std::vector<int> thresholds;
    for (int threshold = step; threshold <= last; threshold += step)
        thresholds.push_back(threshold);
    return thresholds;
}

PriceEvent::PriceEvent(std::string key, int threshold)
    : ActionEventBase({.key = std::move(key), .allowedPostfixes = {threshold}}) {}

float PriceEvent::TotalPrice() const {
    return engine::Preferences::Current().GetFloat(Key() + totalPriceSuffix);
}

void PriceEvent::AddPrice(float price) {
    ModuleGuard("PriceEvent.AddPrice", [&] {
        constexpr float highestValue = 2e9F;
        const float total = TotalPrice() + price;
        // Checked before anything is written, so a price that makes the sum infinite or NaN leaves
        // the stored total as it was.
        if (!std::isfinite(total))
            throw std::invalid_argument("the total of " + Key() + " would be no number");
        const engine::Preferences::Batch oneWrite;
        engine::Preferences::Current().SetFloat(Key() + totalPriceSuffix, total);
        // The clamp keeps the cast within int, even when the product overflows to infinity, and
        // turns a negative total into 0. A total of 0.99 gives 99, the threshold of PurchaseEvent.
        // As SetValue ignores falls, a negative price lowers the total but not the value.
        SetValue(static_cast<int>(std::clamp(total * 100, 0.F, highestValue)));
    });
}

void CoinPriceEvent::AddPrice(float price) {
    foundation::Assertion::Check(price > 0, "must price > 0f, check coin's unit price");
    PriceEvent::AddPrice(price);
}

PurchaseEvent::PurchaseEvent() : PriceEvent(Keys::PURCHASE, 99) {}

ClearLevelEvent::ClearLevelEvent()
    : ActionEventBase(CountedByTheGame(Keys::CLEAR_LEVEL,
                                       {1,   5,   10,  20,  23,  30,  40,  50,  60,  70,  75,  80,   90,  100,
                                        150, 158, 200, 247, 300, 400, 500, 600, 700, 800, 900, 1000, 1500},
                                       "- AEO_Events.CLEAR_LEVEL: Level clear 횟수")) {}

void ClearLevelEvent::Start() {
    // Suppose 30 was sent from the list 1, 5, 10, 20, 30: its stored place is 4, where 23 stands
    // now. Six thresholds are at or below 30 here, so the place becomes 5 and 30 isn't sent again.
    // The added 23 is passed over for that install.
    SetSentIndex(CountReached(SendValue()) - 1);
}

}  // namespace platform
