/*
 * Shows one kind of reward from a shop item, or hides its cell if the item has none. Show looks
 * for the package whose id fits the cell's type and then sets the picture, the mark, the text's
 * place and the text. The type is both the index into the table of ids and sprites and the switch
 * between coins, timed rewards and plain counts.
 */
#include "game/meta/shop/views/store_item_count.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/store/shop_item.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {
namespace {

// The type's number is the index, so a new type needs its row at the same place. Infinite boosters
// share a sprite with the plain ones and are told apart by the mark. The coin's sprite name is not
// read.
struct CountKind {
    const char* itemId;
    const char* spriteName;
};

// In the order of StoreItemCountType.
constexpr CountKind countKinds[] = {
    {ItemId::Coin, ""},
    {ItemId::InfiniteHeart, "shop_heart"},
    {ItemId::Rocket, "shop_rocket"},
    {ItemId::Bomb, "shop_bomb"},
    {ItemId::FireCracker, "shop_firecracker"},
    {ItemId::Rainbow, "shop_rainbow"},
    {ItemId::InfiniteRocket, "shop_rocket"},
    {ItemId::InfiniteFireCracker, "shop_firecracker"},
    {ItemId::InfiniteBomb, "shop_bomb"},
    {ItemId::InfiniteRainbow, "shop_rainbow"},
    {ItemId::PastryBag, "shop_pastrybag"},
    {ItemId::MixingBowl, "shop_mixingbowl"},
    {ItemId::RollingPin, "shop_rollingpin"},
    {ItemId::Scoop, "shop_scoop"},
};

}  // namespace

// Relies on the infinite boosters standing side by side in the enum. The infinite heart lies
// outside the range and is tested for separately.
bool StoreItemCount::IsInfiniteBooster(StoreItemCountType type) {
    return type >= StoreItemCountType::INFINITE_ROCKET && type <= StoreItemCountType::INFINITE_RAINBOW;
}

std::string StoreItemCount::GetInfinityTime(int minutes) {
    const int hours = minutes / 60, rest = minutes % 60;
    // Tested before the hours, so 0 minutes gives "0h". Days are not split off: 1500 minutes give
    // "25h".
    if (rest < 1) return fmt::format("{}h", hours);
    return hours < 1 ? fmt::format("{}m", rest) : fmt::format("{}h {}m", hours, rest);
}

std::string StoreItemCount::ItemID() const {
    return countKinds[static_cast<size_t>(type)].itemId;
}

void StoreItemCount::Show(const ShopItem& shopItem, CoinSprite coinSprite) {
    const auto package = std::ranges::find(shopItem.rewards, ItemID(), &ShopItem::Package::itemId);
    // Set both ways, as a reused cell may have been hidden for the item before.
    Object().SetActive(package != shopItem.rewards.end());
    if (package == shopItem.rewards.end()) return;
    UpdateItemImage(coinSprite);
    UpdateInfiniteBooster();
    UpdateTextPos();
    UpdateCountText(package->count);
}

void StoreItemCount::UpdateItemImage(CoinSprite coinSprite) {
    if (type != StoreItemCountType::COIN) {
        rewardImage->SetSprite(countKinds[static_cast<size_t>(type)].spriteName);
    } else if (coinSprite != CoinSprite::NONE) {
        // The enum's number goes into the name, so a value of 3 gives bundle3. With NONE the coin
        // keeps the picture it has.
        rewardImage->SetSprite(fmt::format("bundle{}", static_cast<int>(coinSprite)));
    }
}

void StoreItemCount::UpdateInfiniteBooster() {
    if (goInfiniteMark) goInfiniteMark->SetActive(IsInfiniteBooster(type));
}

void StoreItemCount::UpdateTextPos() {
    if (!textRectTs) return;
    if (IsInfiniteBooster(type)) return textRectTs->SetAnchoredPosition({2, -18});
    if (type == StoreItemCountType::INFINITEHEART) return textRectTs->SetAnchoredPosition({0, -25});
    textRectTs->SetAnchoredPosition({20, -15});
}

void StoreItemCount::UpdateCountText(int count) {
    if (type == StoreItemCountType::COIN) {
        countText->SetText(std::to_string(count));
        countText->SetFontSize(45);
        return;
    }
    // For timed rewards the count is in minutes: 90 reads "1h 30m" on an infinite rocket but "x90"
    // on a plain one.
    const bool isTime = IsInfiniteBooster(type) || type == StoreItemCountType::INFINITEHEART;
    countText->SetText(isTime ? GetInfinityTime(count) : fmt::format("x{}", count));
    constexpr int hundredHours = 6000;
    // From 100 hours on the text grows longer and the font smaller: 5999 gives "99h 59m" at 30,
    // 6030 gives "100h 30m" at 25. Hearts stay at 30.
    countText->SetFontSize(IsInfiniteBooster(type) && count >= hundredHours ? 25 : 30);
}

void StoreItemCount::Describe(engine::Fields& fields) {
    using enum StoreItemCountType;
    fields.Add("rewardImage", rewardImage)
        .Add("countText", countText)
        .Add("textRectTs", textRectTs)
        .Add("goInfiniteMark", goInfiniteMark)
        .Choice("type", type,
                {{"COIN", COIN},
                 {"INFINITEHEART", INFINITEHEART},
                 {"ROCKET", ROCKET},
                 {"BOMB", BOMB},
                 {"FIRECRACKER", FIRECRACKER},
                 {"RAINBOW", RAINBOW},
                 {"INFINITE_ROCKET", INFINITE_ROCKET},
                 {"INFINITE_FIRECRACKER", INFINITE_FIRECRACKER},
                 {"INFINITE_BOMB", INFINITE_BOMB},
                 {"INFINITE_RAINBOW", INFINITE_RAINBOW},
                 {"PASTRYBAG", PASTRYBAG},
                 {"MIXINGBOWL", MIXINGBOWL},
                 {"ROLLINGPIN", ROLLINGPIN},
                 {"SCOOP", SCOOP}});
}

}  // namespace game
