#pragma once

namespace game {

// The ids of the catalogue's inventory items. The count of an infinite one is in minutes.
struct ItemId {
    static constexpr const char* Coin = "coin";
    static constexpr const char* Heart = "heart";
    static constexpr const char* InfiniteHeart = "infinity_heart";

    static constexpr const char* Rocket = "booster_rocket";
    static constexpr const char* FireCracker = "booster_firecracker";
    static constexpr const char* Bomb = "booster_bomb";
    static constexpr const char* Rainbow = "booster_rainbow";
    static constexpr const char* InfiniteRocket = "infinity_rocket";
    static constexpr const char* InfiniteFireCracker = "infinity_firecracker";
    static constexpr const char* InfiniteBomb = "infinity_bomb";
    static constexpr const char* InfiniteRainbow = "infinity_rainbow";

    static constexpr const char* Scoop = "item_scoop";
    static constexpr const char* RollingPin = "item_rollingpin";
    static constexpr const char* PastryBag = "item_pastrybag";
    static constexpr const char* MixingBowl = "item_mixingbowl";

    static constexpr const char* ChangeLollipop = "change_lollipop";
    static constexpr const char* GoldTicket = "gold_ticket";
};

}  // namespace game
