#include "engine/core/clock.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "engine/device/number_format.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/store/iap_helper.h"
#include "game/meta/economy/store/store_constants.h"
#include "game/meta/economy/wallet/wallet.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/platform.h"
#include "platform/player_record/pivrel_helper.h"
#include "platform/profile/profile.h"

#include <cmath>

#include <fmt/format.h>

namespace game {
namespace {

struct Payer : foundation::Singleton<Payer> {
    bool isRich = false;
    bool isRichOver24Hours = false;
};

void StoreIsRich(bool isRich) {
    using store::Constants;
    Payer::Instance().isRich = isRich;
    engine::Preferences::Current().SetString(Constants::IS_RICH_KEY(),
                                             isRich ? Constants::YES : Constants::NO);
}

void AddPurchasePrice(const ShopItem& item) {
    using namespace platform;
    const std::optional<float> price = engine::ParseNumber<float>(item.GetPrice());
    if (!price) return;
    const char* const key = AnalyticsConstants::AEO_Events::PURCHASE;
    if (auto* const event = ActionEventManager::GetActionEvent<PurchaseEvent>(key)) event->AddPrice(*price);
}

}  // namespace

void IAPHelper::GrantPurchase(const ShopItem& item) {
    const engine::Preferences::Batch oneWrite;
    // First, for a bought item that is owned for good would make him a payer without a date.
    SetIsRich(true);
    Wallet::Gain(item, WalletSource::Iap);
    Wallet::Save();
    SetPurchasedUserProperty(item);
    AddPurchasePrice(item);
    foundation::ApplicationScope().Run(
        platform::pivrel::PivrelHelper::UpdatePurchase(item.id, item.GetPrice()));
}

void IAPHelper::InitIsRich() {
    Payer& payer = Payer::Instance();
    payer.isRich =
        engine::Preferences::Current().GetString(store::Constants::IS_RICH_KEY()) == store::Constants::YES;
    const engine::Moment first = FirstRichDateTime();
    payer.isRichOver24Hours =
        first.IsZero() ? payer.isRich : first <= engine::Clock::UtcNow() - std::chrono::hours(24);
}

bool IAPHelper::IsRich() {
    if (!Payer::Instance().isRich && Wallet::HasNonConsumable()) StoreIsRich(true);
    return Payer::Instance().isRich || platform::Profile::IsIapWhale();
}

void IAPHelper::SetIsRich(bool isRich) {
    engine::Preferences& preferences = engine::Preferences::Current();
    if (isRich && !Payer::Instance().isRich) {
        preferences.SetString(store::Constants::FIRST_RICH_DATETIME_KEY,
                              std::to_string(engine::Clock::UtcNow().ToUtc().Ticks()));
    }
    StoreIsRich(isRich);
    preferences.Save();
}

engine::Moment IAPHelper::FirstRichDateTime() {
    const std::string ticks =
        engine::Preferences::Current().GetString(store::Constants::FIRST_RICH_DATETIME_KEY);
    return engine::Moment::FromUtc(
        engine::DateTime::FromTicks(engine::ParseNumber<int64_t>(ticks).value_or(0)));
}

bool IAPHelper::IsRichOver24Hours() {
    return Payer::Instance().isRichOver24Hours;
}

void IAPHelper::SetPurchasedUserProperty(const ShopItem& item) {
    using platform::Platform;
    const engine::Preferences::Batch oneWrite;
    const int dollars = static_cast<int>(std::lrint(item.PriceValue()));
    Platform::SetTotalPurchaseCount(Platform::TotalPurchaseCount() + 1);
    Platform::SetTotalPurchaseAmount(Platform::TotalPurchaseAmount() + dollars);
    Platform::SetLTV(Platform::LTV() + static_cast<float>(dollars));

    using platform::AnalyticsHelper;
    AnalyticsHelper::SetUserProperty("total_purchase_count", std::to_string(Platform::TotalPurchaseCount()));
    AnalyticsHelper::SetUserProperty("total_purchase_amount",
                                     std::to_string(Platform::TotalPurchaseAmount()));
    AnalyticsHelper::SetUserProperty("ltv", engine::InDeviceNumberFormat(fmt::to_string(Platform::LTV())));
}

}  // namespace game
