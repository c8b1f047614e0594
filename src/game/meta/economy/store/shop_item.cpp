#include "game/meta/economy/store/shop_item.h"

#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "game/meta/economy/wallet/wallet.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

void ShopItem::Package::Fields(engine::JsonFields& fields) {
    fields.Required("itemId", itemId);
    fields.Required("count", count);
}

bool ShopItem::IsInfinite() const {
    if (!rewards.empty()) return rewards.front().IsInfinite();
    engine::Console::Write(engine::ConsoleEntry::Error, "ShopItem \"" + id + "\" rewards is not set");
    return false;
}

bool ShopItem::IsSellable() const {
    if (!enabled || rewards.empty()) return false;
    const InventoryItem* const owned = Wallet::Get(rewards.front().itemId);
    return !owned || (!owned->IsInfinite() && (owned->consumable || owned->count == 0));
}

float ShopItem::PriceValue() const {
    return engine::ParseNumber<float>(price).value_or(0);
}

std::string ShopItem::GetPriceString() const {
    if (serverPrice.find_first_not_of(" \t\r\n") != serverPrice.npos) return serverPrice;
    const engine::Preferences& preferences = engine::Preferences::Current();
    if (!preferences.HasKey(ServerPriceKey())) return "$ " + price;
    serverPrice = preferences.GetString(ServerPriceKey());
    return serverPrice;
}

void ShopItem::SetServerPrice(const std::string& text) {
    serverPrice = text;
    engine::Preferences::Current().SetString(ServerPriceKey(), text);
}

std::string ShopItem::GetBuyButtonName() const {
    return ActionPart(productId, '@', 0);
}

std::string ShopItem::GetActionTarget() const {
    const std::string call = ActionPart(productId, '@', 1);
    return call.empty() ? call : ActionPart(call, '.', 0);
}

std::string ShopItem::GetActionMethod() const {
    return ActionPart(productId, '.', 1);
}

std::string ShopItem::ActionPart(std::string_view text, char separator, size_t part) const {
    if (IsCashPrice()) return "buy";
    if (std::ranges::count(text, separator) == 1) {
        const size_t place = text.find(separator);
        return std::string(part == 0 ? text.substr(0, place) : text.substr(place + 1));
    }
    engine::Console::Write(engine::ConsoleEntry::Error,
                           fmt::format("Action ShopItem \"{}\" PriceID is mal formrmed \n Valid Format : "
                                       "[ButtonName]@[SceneObjectName].[MessageToSend]",
                                       id));
    return "";
}

void ShopItem::Fields(engine::JsonFields& fields) {
    fields.Required("id", id);
    fields("type", type, engine::JsonEnums::Names);
    fields("icon", icon);
    fields("productType", productType, engine::JsonEnums::Names);
    fields("name", name);
    fields("description", description);
    fields("enabled", enabled);
    fields("rewards", rewards);
    fields("price", price);
    fields("serverPrice", serverPrice);
    fields("productId", productId);
    fields("parentId", parentId);
}

}  // namespace game
