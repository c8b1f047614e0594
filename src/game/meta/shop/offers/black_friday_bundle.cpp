/*
 * Works out the sale's window for the current year, counts the purchases in the preferences and
 * answers whether the bundle can be bought. The count rises when the store reports a grant of the
 * item, and starts again at zero when the year changes.
 */
#include "game/meta/shop/offers/black_friday_bundle.h"

#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/store/store_system.h"
#include "platform/utilities/prefs_util.h"

namespace game {
namespace {

constexpr const char* saleBuyCountKey = "BlackFridayBundle";
constexpr const char* lastBlackFridayYearKey = "LastBlackFridayYear";

}  // namespace

BlackFridayBundle::BlackFridayBundle() {
    const std::chrono::year year = engine::Clock::Now().Date().year();
    startDate = engine::DateTime(year / std::chrono::November / 20);
    endDate = engine::DateTime(year / std::chrono::November / 26);
    grants = StoreSystem::OnShopItemStatusChanged().Add(
        [this](const std::string& itemId) { OnShopItemStatusChanged(itemId); });

    // The stored year marks the count as this year's. Any other stored year resets the count and
    // stores the new one, so the reset happens once.
    if (PrefsHelper::GetInt(lastBlackFridayYearKey) == static_cast<int>(year)) return;
    const engine::Preferences::Batch oneWrite;
    PrefsHelper::SetInt(saleBuyCountKey, 0);
    PrefsHelper::SetInt(lastBlackFridayYearKey, static_cast<int>(year));
}

const ShopItem* BlackFridayBundle::Item() {
    return StoreData::FindShopItem(ID);
}

int BlackFridayBundle::BuyCount() const {
    return platform::PrefsUtil::GetCount(saleBuyCountKey);
}

bool BlackFridayBundle::CanBuy() const {
    // Cut to midnight so that the last day counts in full: 26 November at 18:00 becomes its
    // midnight, which equals endDate.
    const engine::DateTime today = engine::Clock::Now().Midnight();
    return Item() && PlayerInfo::HighestClearedLevelIndex() >= UnlockLevel && today >= startDate &&
           today <= endDate && BuyCount() < 1;
}

engine::TimeSpan BlackFridayBundle::GetRemainTime() const {
    // endDate is where the last day begins, hence the extra day. On 26 November at 18:00 six hours
    // remain; after the sale the result is negative.
    return endDate + std::chrono::days(1) - engine::Clock::Now();
}

std::string BlackFridayBundle::GetPriceString() {
    return Item() ? StoreSystem::GetServerPriceString(*Item()) : "";
}

void BlackFridayBundle::OnShopItemStatusChanged(const std::string& itemId) const {
    if (itemId != ID) return;
    PrefsHelper::SetInt(saleBuyCountKey, BuyCount() + 1);
    engine::Preferences::Current().Save();
}

}  // namespace game
