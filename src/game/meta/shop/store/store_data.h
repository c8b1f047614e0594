#pragma once

#include "game/meta/shop/store/store_item_info.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace game {

class ShopItem;

// What the shop can show, and in which order. Entries and shop items last for the run.
class StoreData {
public:
    using Entries = std::vector<std::unique_ptr<StoreItemInfo>>;

    // Once the store's catalogue is loaded; nothing is on sale before. An offer whose shop item is missing or
    // empty is named in an error, and is not sold.
    static void Initialize();

    static const Entries& AvailableCoinItems();
    static const Entries& DefaultBundleItems();
    static const Entries& SpecialBundleItems();
    // Offered by popups and banners alone.
    static const Entries& ConditionalBundleItems();

    static const std::map<std::string, StoreItemInfo*>& ShopItemInfos();
    static const std::map<std::string, const ShopItem*>& ShopItems();
    // None for an id that these two lack.
    static StoreItemInfo* FindInfo(const std::string& itemId);
    static const ShopItem* FindShopItem(const std::string& shopItemId);
    // It has both.
    static bool IsOnSale(const std::string& itemId) { return FindInfo(itemId) && FindShopItem(itemId); }

    // The player has bought something.
    static bool IsRich();
    static void SetIsRich(bool isRich);
};

}  // namespace game
