/*
 * Puts the store's prices on shop items, switches items off, and sends the player to a store's
 * page or search. OpenStore and SearchStore build a link for the store in use and pass it to
 * LeaveForStore, which does nothing with an empty one, so a build without a store stays where it
 * is. The disabling methods only clear enabled on the shared shop items, and nothing here sets it
 * again.
 */
#include "game/meta/economy/store/iap_helper.h"

#include "engine/device/app_store.h"
#include "engine/device/links.h"
#include "engine/device/number_format.h"
#include "engine/net/url.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "platform/ads/ad_manager.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

using foundation::Assertion;
using foundation::QorviLogger;
using platform::ApplicationUtil;

// The currencies whose signs our fonts have.
constexpr std::array<std::string_view, 16> symbolSupportIsoTable{"USD", "CAD", "AUD", "JPY", "EUR", "GBP",
                                                                 "KRW", "RUB", "BRL", "MXN", "CNY", "TWD",
                                                                 "HKD", "INR", "EGP", "TRY"};
constexpr const char* storeRecoverPoint = "tillward";
// No interstitial may greet who comes back from the store.
constexpr float secondsWithoutAds = 50;

std::string WithoutSymbols(std::string price) {
    const char* const blanks = " \t\r\n";
    price.erase(0, price.find_first_not_of(blanks));
    price.erase(price.find_last_not_of(blanks) + 1);
    std::erase_if(price, [](char c) {
        return !(c >= 'A' && c <= 'Z') && !(c >= '0' && c <= '9') &&
               std::string_view(".,+ \t\r\n").find(c) == std::string_view::npos;
    });
    return price;
}

// Takes the store's own text if the fonts can draw the currency's sign, else the currency code and
// a number: 4.5 in CHF gives "CHF 4.50" before the device's number format is applied.
std::string PriceText(const engine::StoreProduct& product) {
    const std::string& currency = product.isoCurrencyCode;
    if (std::ranges::count(symbolSupportIsoTable, currency) > 0) return product.localizedPriceString;
    // That store may know the price as a text only.
    if (product.price == 0 && ApplicationUtil::IsRuntimeWindowsStore())
        return currency + " " + WithoutSymbols(product.localizedPriceString);
    return currency + " " + engine::InDeviceNumberFormat(fmt::format("{:.2f}", product.price));
}

// Empty where the build has no store.
std::string StorePageUrl(const std::string& parameter, StorePage page) {
    // The table can be null, which leaves the key empty.
    const platform::ConfigurationTable* const table = platform::PlatformContext::ConfigurationTable();
    const std::string storeKey = table ? table->storekey : "";
    const std::string& applicationId = engine::Device::Facts().applicationId;
    const std::string app = engine::PercentEncode(parameter);
    const bool isReview = page == StorePage::Review;
    if (ApplicationUtil::IsRuntimeAppleStore()) {
        // A given parameter takes the place of this app's own id. The Google link does the same
        // but has no form for reviews; the Amazon and Windows links ignore the parameter.
        return "https://apps.apple.com/app/id" + (app.empty() ? storeKey : app) +
               (isReview ? "?mt=8&action=write-review" : "?mt=8");
    }
    if (ApplicationUtil::IsRuntimeGoogleStore())
        return "market://details?id=" + (app.empty() ? applicationId : app);
    if (ApplicationUtil::IsRuntimeAmazonStore()) return "amzn://apps/android?p=" + applicationId;
    if (!ApplicationUtil::IsRuntimeWindowsStore()) return "";
    return (isReview ? "ms-windows-store://review/?ProductId=" : "ms-windows-store://pdp/?ProductId=") +
           storeKey;
}

// Only the Apple and Google stores have a search link here; elsewhere the result is empty and
// LeaveForStore does nothing.
std::string StoreSearchUrl(const std::string& keyword) {
    const std::string term = engine::PercentEncode(keyword);
    if (ApplicationUtil::IsAppleStore())
        return "https://apps.apple.com/search?media=software&submit=media&term=" + term;
    return ApplicationUtil::IsGoogleStore() ? "market://search?c=apps&q=" + term : "";
}

// Without a page to come back from, a recover point would swallow the next real return from the background.
void LeaveForStore(const char* operation, const std::string& url) {
    if (url.empty()) return;
    // The store opens even when there is no ad manager.
    if (auto* const ads = platform::promotion::AdManager::Instance())
        ads->SkipInterstitial(secondsWithoutAds);
    // Set before the link is opened, for the app may go to the background at once.
    platform::Platform::SetRecoverPoint(storeRecoverPoint);
    platform::ModuleGuard(operation, [&] { engine::Links::Required().OpenUrl(url); });
}

}  // namespace

// Stops at the first product without a shop item and returns false, but keeps what was set before.
// With three products and the second unknown, the first has its new price and the third is not
// reached.
bool IAPHelper::UpdateServerPrices() {
    try {
        for (const engine::StoreProduct& product : engine::AppStore::Required().Products()) {
            ShopItem* const item = TillwardInstance::Required().GetShopItemByID(product.id);
            if (!item) throw std::runtime_error("the product " + product.id + " has no shop item");
            item->SetServerPrice(PriceText(product));
        }
        return true;
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(std::string("IAPHelper.UpdateServerPrices::exception.Message: ") +
                                error.what());
        return false;
    }
}

void IAPHelper::DisableCashPurchase() {
    QorviLogger::Log("IAPHelper.DisableCashPurchase::");
    platform::ModuleGuard("IAPHelper.DisableCashPurchase", [] {
        // Taken by reference, or only a copy would be disabled.
        for (ShopItem& item : TillwardInstance::Required().ShopItems()) {
            if (item.IsCashPrice()) item.enabled = false;
        }
    });
}

void IAPHelper::DisableShopItemByPriceID(const std::string& priceId) {
    const std::string entry = "IAPHelper.DisableShopItemByPriceID::priceID: " + priceId;
    QorviLogger::Log(entry);
    Assertion::Check(!priceId.empty(), "IAPHelper.DisableShopItemByPriceID priceId is null or empty");
    platform::ModuleGuard("IAPHelper.DisableShopItemByPriceID", [&] {
        // Looked up by price id, whereas UpdateServerPrices goes by product id.
        ShopItem* const item = TillwardInstance::Required().GetShopItemByPriceID(priceId);
        // An unknown id is reported with the text of the log entry, and no item changes.
        if (Assertion::Check(item, entry)) item->enabled = false;
    });
}

void IAPHelper::OpenStore(const std::string& storeParameter, StorePage page) {
    QorviLogger::Log("IAPHelper.OpenStore");
    LeaveForStore("IAPHelper.OpenStore", StorePageUrl(storeParameter, page));
}

void IAPHelper::SearchStore(const std::string& keyword) {
    Assertion::Check(!keyword.empty(), "IAPHelper.SearchStore - keywork is null");
    QorviLogger::Log("IAPHelper.SearchStore: " + keyword);
    LeaveForStore("IAPHelper.SearchStore", StoreSearchUrl(keyword));
}

}  // namespace game
