/*
 * Holds a table of values by item and hands it to the transaction logger. Register sets the values
 * as they stand, and the check for infinite boosters later replaces a single one according to the
 * length of the grant.
 */
#include "game/meta/economy/analytics/item_values.h"

#include "game/meta/economy/store/item_id.h"
#include "platform/analytics/common_log/tillward_logger.h"

namespace game {

using platform::commonlog::TillwardLogger;

std::span<const ItemValues::Entry> ItemValues::ValueDictionary() {
    // Static, so that the returned span stays valid after the call.
    static constexpr Entry values[] = {
        {ItemId::Coin, 0.002f},
        {ItemId::Heart, 0.36f},
        {ItemId::InfiniteHeart, 0.012f},
        {ItemId::Scoop, 1.26f},
        {ItemId::PastryBag, 2.59f},
        {ItemId::RollingPin, 2.59f},
        {ItemId::MixingBowl, 1.26f},
        {ItemId::Rocket, 0.4f},
        {"inst_booster_rocket", 0.4f},
        {ItemId::FireCracker, 0.6f},
        {"inst_booster_firecracker", 0.6f},
        {ItemId::Bomb, 0.995f},
        {"inst_booster_bomb", 0.995f},
        {ItemId::Rainbow, 1.26f},
        {"inst_booster_rainbow", 1.26f},
        {ItemId::InfiniteRocket, 0.4f},
        {ItemId::InfiniteFireCracker, 0.6f},
        {ItemId::InfiniteBomb, 0.995f},
        {ItemId::InfiniteRainbow, 1.26f},
    };
    return values;
}

void ItemValues::Register() {
    for (const auto& [itemId, value] : ValueDictionary())
        TillwardLogger::SetValue(itemId, value);
}

void ItemValues::CheckInfinityBoosterValueDynamically(const std::string& itemId, int count) {
    // The infinite heart keeps its value from the table.
    if (!itemId.starts_with("infinity_") || itemId == ItemId::InfiniteHeart) return;
    // The value is shared out over 60 or 240 minutes. InfiniteRocket at 0.4 comes to about 0.0067
    // a minute for a count of 60, and about 0.0017 for 61 or more.
    const float minutesPerBooster = count <= 60 ? 60 : 240;
    for (const Entry& entry : ValueDictionary()) {
        if (itemId == entry.itemId) TillwardLogger::SetValue(itemId, entry.value / minutesPerBooster);
    }
}

}  // namespace game
