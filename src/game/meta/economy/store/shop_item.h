#pragma once

#include "game/meta/economy/store/inventory_item.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

enum class ItemType { Cash2Item, Action2Item };
constexpr std::string_view EnumNames(ItemType) {
    return "Cash2Item, Action2Item";
}

enum class ProductType { Consumable, NonConsumable, Subscription };
constexpr std::string_view EnumNames(ProductType) {
    return "Consumable, NonConsumable, Subscription";
}

enum class PriceType { Cash, Action };

struct Price {
    std::string name;
    std::string priceId;
};

// An offer of the catalogue: packages of items, for money or for something that the player does.
class ShopItem {
public:
    struct Package {
        bool IsInfinite() const { return IsInfiniteCount(count); }
        void Fields(engine::JsonFields& fields);

        std::string itemId;
        int count = 0;
    };

    bool Consumable() const { return productType == ProductType::Consumable; }
    bool IsCashPrice() const { return type == ItemType::Cash2Item; }
    bool IsTangibleItem() const { return IsCashPrice(); }
    bool IsActionPrice() const { return type == ItemType::Action2Item; }
    PriceType GetPriceType() const { return IsCashPrice() ? PriceType::Cash : PriceType::Action; }
    const std::string& GetPrice() const { return price; }
    const std::string& GetProductID() const { return productId; }
    const std::string& GetPriceID() const { return productId; }
    const std::string& GetParentID() const { return parentId; }

    // These two go by the first package.
    bool IsInfinite() const;
    // Not what the player owns for good already.
    bool IsSellable() const;

    // The catalogue's price as a number; 0 when it is none.
    float PriceValue() const;
    // What the phone's store last said, in an earlier run too; until then the catalogue's price in dollars.
    std::string GetPriceString() const;
    void SetServerPrice(const std::string& text);
    std::string ServerPriceKey() const { return "QORVI_SISP_" + id; }

    // The parts of an action's product id, "Button@Object.Message". All are "buy" for what costs money.
    std::string GetBuyButtonName() const;
    std::string GetActionTarget() const;
    std::string GetActionMethod() const;

    void Fields(engine::JsonFields& fields);

    std::string id;  // also the product's id in the phone's store
    ItemType type = ItemType::Cash2Item;
    std::string icon;  // a sprite's name
    ProductType productType = ProductType::Consumable;
    std::string name;
    std::string description;
    bool enabled = true;
    std::vector<Package> rewards;
    std::string price;  // in dollars: "0.99"
    std::string productId;
    std::string parentId;  // a shop item's id, not its product's

private:
    std::string ActionPart(std::string_view text, char separator, size_t part) const;

    mutable std::string serverPrice;
};

}  // namespace game
