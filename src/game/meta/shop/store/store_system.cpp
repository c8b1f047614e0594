#include "game/meta/shop/store/store_system.h"

#include "engine/core/preferences.h"
#include "engine/core/stack_trace.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/screens/frozen_bars.h"
#include "game/meta/economy/store/tillward.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/startup/newest_game.h"
#include "game/ui/pages/page_utility.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "platform/ads/ad_manager.h"
#include "platform/device/storage_alert.h"
#include "platform/time/date_prefs_helper.h"
#include "platform/time/server_time_manager.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"
#include "ui/tabs/tab_swiper.h"

#include <optional>
#include <typeinfo>

#include <fmt/format.h>

namespace game {

using engine::Task;
using platform::DatePrefsHelper;
using ui::PopupManager;

namespace {

struct StoreEvents : foundation::Singleton<StoreEvents> {
    engine::Listeners<const std::string&> onShopItemStatusChanged;
};

void GrantAtOnce(const ShopItem& shopItem, const std::string& where) {
    const engine::Preferences::Batch oneWrite;
    // A failure that left the batch would take back the stored wallet, but not the one in memory.
    foundation::Guard("StoreSystem.GiveIapItem", [&] {
        // Before the payer's flag, which would hide that this is the first purchase.
        StoreSystem::RefreshDataWhenIapPurchase(shopItem);
        Tillward::GrantPurchase(shopItem);
        BoosterData::CheckUnlockBoosters(RewardManager::ShopItemToRewardInfos(shopItem));
        LogHelper::SendBuyIap(shopItem.id, where);
        StoreSystem::OnShopItemStatusChanged().Call(shopItem.id);
    });
}

Task<> SwipeHome() {
    const ui::ScreenMultiLock lock;
    if (ui::TabSwiper* const tabs = ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage))
        co_await tabs->GoToTab(MainPageTabType::Home);
}

Task<> GrantAndShow(const ShopItem* shopItem, std::string where, GainAnimation gain, SuccessPopup success) {
    const bool animates = gain == GainAnimation::Yes && PageUtility::IsOn("MainPage") &&
                          !PopupManager::CurrentPopup<ShopPopup>();
    std::optional<FrozenBars> frozen;
    std::vector<RewardInfo> animTargets;
    if (animates) {
        frozen.emplace();
        animTargets = RewardManager::CreateRewardInfosFromShopItemRewards(shopItem->rewards);
    }
    GrantAtOnce(*shopItem, where);

    if (success == SuccessPopup::Yes) {
        // The seller may just be closing, and would have it refused.
        co_await PopupManager::WaitWhileChanging();
        co_await PopupManager::ShowAsync("BuySuccessPopup");
    }
    if (animTargets.empty()) co_return;
    co_await SwipeHome();
    co_await IapRewardPopup::Show(animTargets);
}

}  // namespace

int StoreSystem::Coin() {
    return Wallet::GetItemCount(ItemId::Coin);
}

int StoreSystem::Heart() {
    return Wallet::GetItemCount(ItemId::Heart);
}

std::string StoreSystem::GetServerPriceString(const ShopItem& shopItem) {
    return shopItem.GetPriceString();
}

Task<bool> StoreSystem::AwaitOwnGame() {
    return NewestGame::AwaitBeforeGoods();
}

Task<bool> StoreSystem::BuyItem(const ShopItem* shopItem, std::string where, BuyCallback callback,
                                GainAnimation showGainAnimation, SuccessPopup showBuySuccessPopup) {
    // The piggy bank's coins are its callback's to give.
    const bool hasGoods =
        shopItem && (!shopItem->rewards.empty() || shopItem->id == PiggyBankManager::ShopId);
    if (!hasGoods) foundation::Debugger::Error("StoreSystem.BuyItem: " + where + " has nothing to sell");
    // What can't be stored would be gone at the next start.
    const bool isBought = hasGoods && engine::Preferences::Current().Save();
    if (hasGoods && !isBought) platform::StorageAlert::ShowAgain();
    Task<> showing;
    {
        const engine::Preferences::Batch oneWrite;
        if (callback) foundation::Guard("StoreSystem.BuyItem", [&] { callback(isBought); });
        if (!isBought) co_return false;
        SetAdFree();
        showing = GiveIapItem(*shopItem, where, showGainAnimation, showBuySuccessPopup);
    }
    co_await showing;
    co_return true;
}

Task<> StoreSystem::GiveIapItem(const ShopItem& shopItem, const std::string& where,
                                GainAnimation showGainAnimation, SuccessPopup showBuySuccessPopup) {
    Task<> grant = GrantAndShow(&shopItem, where, showGainAnimation, showBuySuccessPopup);
    return engine::WithCancellation(foundation::GuardStep("StoreSystem.GiveIapItem", std::move(grant)), {},
                                    foundation::ApplicationScope());
}

void StoreSystem::SetAdFree() {
    try {
        auto* const ads = platform::promotion::AdManager::Instance();
        if (ads && ads->Running()) ads->Stop();
    } catch (const std::exception& error) {
        foundation::Debugger::Assert(
            false, fmt::format("Fail to Set Ad Free : {} / {} / {}", engine::NameOf(typeid(error)),
                               error.what(), engine::CurrentStackTrace()));
    }
}

void StoreSystem::RefreshDataWhenIapPurchase(const ShopItem& shopItem) {
    SetLastPurchasedTime(platform::ServerTimeManager::GetLocalCurrentServerTime());
    SetLastBuyTimeNow(shopItem.id);
    const bool wasRich = StoreData::IsRich();
    StoreData::SetIsRich(true);
    if (!wasRich) DataSyncHelper::UploadBundleData();
}

engine::Listeners<const std::string&>& StoreSystem::OnShopItemStatusChanged() {
    return StoreEvents::Instance().onShopItemStatusChanged;
}

void StoreSystem::SetLastBuyTimeNow(const std::string& itemId) {
    DatePrefsHelper::SetDidNow(GetBuyTimeKey(itemId), true);
}

engine::DateTime StoreSystem::LastPurchasedTime() {
    return DatePrefsHelper::GetSavedDateTime(BuyTimeKey);
}

void StoreSystem::SetLastPurchasedTime(engine::DateTime time) {
    DatePrefsHelper::SetDateTime(BuyTimeKey, time);
}

}  // namespace game
