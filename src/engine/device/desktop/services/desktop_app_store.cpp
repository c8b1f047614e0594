/*
 * Turns the game's listings into priced products for the phone's country. Connect waits out the
 * delay, fails on a fault or without a network, and otherwise rebuilds the list that Products
 * hands out.
 */
#include "engine/device/desktop/services/desktop_app_store.h"

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/number_format.h"

#include <map>

#include <fmt/format.h>

namespace engine {
namespace {

struct Currency {
    const char* code;
    const char* form;
    double perDollar;
    double under;  // how far a price stays under the sum that is a cent more in dollars
    int decimals;
};

// Rounds the dollar price up by a cent, converts it, then takes off what the currency stays under.
// For 4.99 dollars that makes 5 * 160 = 800 yen, or 5 * 11 - 0.5 = 54.5 kronor. A price of zero or
// less becomes 0.
StoreProduct PriceProduct(const StoreListing& listing) {
    constexpr Currency dollar{"USD", "${}", 1, 0.01, 2}, euro{"EUR", "{} €", 1, 0.01, 2};
    static const std::map<std::string, Currency> currencies{{"DE", euro},
                                                            {"FR", euro},
                                                            {"GB", {"GBP", "£{}", 1, 0.01, 2}},
                                                            {"JP", {"JPY", "¥{}", 160, 0, 0}},
                                                            {"KR", {"KRW", "₩{}", 1500, 0, 0}},
                                                            {"SE", {"SEK", "{} kr", 11, 0.5, 2}}};
    const auto found = currencies.find(Device::Facts().country);
    const Currency& currency = found == currencies.end() ? dollar : found->second;
    const double price =
        listing.dollars > 0 ? (listing.dollars + 0.01) * currency.perDollar - currency.under : 0;
    const std::string number = InDeviceNumberFormat(fmt::format("{:.{}f}", price, currency.decimals));
    return {listing.productId, fmt::format(fmt::runtime(currency.form), number), currency.code, price};
}

}  // namespace

// Takes the listings by value, since they are read only after the coroutine has been suspended.
Task<bool> DesktopAppStore::Connect(std::vector<StoreListing> listings) {
    const PhoneFault fault = Note("Connect");
    if (fault == PhoneFault::Silence) co_await WaitForEver({});
    co_await Delay(delay);
    if (fault == PhoneFault::Error || !Device::IsReachable()) co_return false;
    // Cleared only once the connection stands: a failed attempt keeps the earlier products, and a
    // second success doesn't double them.
    products.clear();
    for (const StoreListing& listing : listings)
        products.push_back(PriceProduct(listing));
    co_return true;
}

}  // namespace engine
