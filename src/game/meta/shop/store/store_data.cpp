#include "game/meta/shop/store/store_data.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/store/tillward.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/pass/offers/premium_pass_store_item.h"
#include "game/meta/pass/premium_pass_controller.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/tillward_constant.h"

#include <fmt/format.h>

namespace game {
namespace {

constexpr const char* isRichKey = "STOREPOPUP_ISRICH_KEY";

template <typename Info>
Info& AddEntry(StoreData::Entries& entries, const char* itemId, const char* templateName = "") {
    entries.push_back(std::make_unique<Info>(itemId, templateName));
    return static_cast<Info&>(*entries.back());
}

struct ShopCatalogue : foundation::Singleton<ShopCatalogue> {
    ShopCatalogue() {
        using Packs = TillwardConstant;
        for (const char* id : {Packs::coins1000Id, Packs::coins5000Id, Packs::coins10000Id,
                               Packs::coins25000Id, Packs::coins50000Id, Packs::coins100000Id})
            AddEntry<StoreCoinInfo>(coins, id);

        using enum CoinSprite;
        AddRegular("glintbundle", "GlintBundle", BUNDLE1);
        AddRegular("yummybundle", "StoreItemBundle_4_4", BUNDLE2);
        AddRegular("tastybundle", "StoreItemBundle_4_4_heart", BUNDLE3, BonusBadgeTextType::MostValue);
        AddRegular("creamybundle", "StoreItemBundle_4_4_heart", BUNDLE4);
        AddRegular("sugarybundle", "StoreItemBundle_4_4_heart", BUNDLE5);
        AddRegular("deliciousbundle", "StoreItemBundle_4_4_heart", BUNDLE6, BonusBadgeTextType::BestValue);

        AddEntry<PremiumPassStoreBundleInfo>(specials, PremiumPassController::BundleId,
                                             "PremiumPassStoreItemBundle")
            .hasTimer = true;
        StoreBundleInfo& lucky = AddBargain(specials, BundleId::Lucky, 90, "LuckyBundle");
        lucky.badgeSprite = BundleBadgeSprite::Orange;
        lucky.hasTimer = true;
        AddBargain(specials, BundleId::Beginner, 85, "BeginnerBundle").isOnlyOneChance = true;

        AddBargain(conditionals, BundleId::DontGiveUp1, 70);
        AddBargain(conditionals, BundleId::DontGiveUp2, 65);
        AddBargain(conditionals, BundleId::HardLevel, 70);
        AddBargain(conditionals, BundleId::SuperHardLevel, 75);
    }

    void AddRegular(const char* itemId, const char* templateName, CoinSprite coinSprite,
                    BonusBadgeTextType praise = BonusBadgeTextType::None) {
        auto& bundle = AddEntry<StoreDefaultBundleInfo>(regulars, itemId, templateName);
        bundle.coinSprite = coinSprite;
        bundle.badgeTextType = praise;
        if (bundle.IsValueBadge()) bundle.badgeSprite = BundleBadgeSprite::Purple;
    }

    static StoreBundleInfo& AddBargain(StoreData::Entries& entries, const char* itemId, int bonusPercent,
                                       const char* templateName = "") {
        auto& bundle = AddEntry<StoreBundleInfo>(entries, itemId, templateName);
        bundle.badgeSprite = BundleBadgeSprite::Red;
        bundle.badgeTextType = BonusBadgeTextType::Percent;
        bundle.coinSprite = CoinSprite::BUNDLE2;
        bundle.bonusPercent = bonusPercent;
        return bundle;
    }

    StoreData::Entries coins, regulars, specials, conditionals;
    std::map<std::string, StoreItemInfo*> shopItemInfos;
    std::map<std::string, const ShopItem*> shopItems;
};

template <typename T>
T* FindInIndex(const std::map<std::string, T*>& index, const std::string& id) {
    const auto found = index.find(id);
    return found == index.end() ? nullptr : found->second;
}

void ReportUnsold(const std::string& id, std::string_view reason) {
    foundation::Debugger::Error(fmt::format("TillwardScriptable: the shop item \"{}\" {}", id, reason));
}

}  // namespace

bool StoreBundleInfo::IsAvailable() const {
    return BundleItemManager::IsAvailableOf(itemId);
}

void StoreData::Initialize() {
    ShopCatalogue& shop = ShopCatalogue::Instance();
    TillwardInstance& store = TillwardInstance::Required();
    for (const Entries* entries : {&shop.coins, &shop.regulars, &shop.specials, &shop.conditionals}) {
        for (const auto& info : *entries) {
            shop.shopItemInfos[info->itemId] = info.get();
            if (!store.GetShopItemByID(info->shopItemId)) ReportUnsold(info->shopItemId, "is missing");
        }
    }
    shop.shopItems.clear();
    for (const ShopItem& item : store.ShopItems()) {
        if (item.rewards.empty() && item.id != PiggyBankManager::ShopId) {
            ReportUnsold(item.id, "has no packages");
        } else {
            shop.shopItems[item.id] = &item;
        }
    }
}

const StoreData::Entries& StoreData::AvailableCoinItems() {
    return ShopCatalogue::Instance().coins;
}

const StoreData::Entries& StoreData::DefaultBundleItems() {
    return ShopCatalogue::Instance().regulars;
}

const StoreData::Entries& StoreData::SpecialBundleItems() {
    return ShopCatalogue::Instance().specials;
}

const StoreData::Entries& StoreData::ConditionalBundleItems() {
    return ShopCatalogue::Instance().conditionals;
}

const std::map<std::string, StoreItemInfo*>& StoreData::ShopItemInfos() {
    return ShopCatalogue::Instance().shopItemInfos;
}

const std::map<std::string, const ShopItem*>& StoreData::ShopItems() {
    return ShopCatalogue::Instance().shopItems;
}

StoreItemInfo* StoreData::FindInfo(const std::string& itemId) {
    return FindInIndex(ShopItemInfos(), itemId);
}

const ShopItem* StoreData::FindShopItem(const std::string& shopItemId) {
    return FindInIndex(ShopItems(), shopItemId);
}

bool StoreData::IsRich() {
    return PrefsHelper::GetBool(isRichKey, Tillward::IsRich());
}

void StoreData::SetIsRich(bool isRich) {
    PrefsHelper::SetBool(isRichKey, isRich);
}

}  // namespace game
