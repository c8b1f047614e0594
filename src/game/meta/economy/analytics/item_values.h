#pragma once

#include <span>
#include <string>

namespace game {

// What analytics takes the items to be worth.
class ItemValues {
public:
    struct Entry {
        const char* itemId;
        float value;
    };

    // In the order in which an attempt lists what the player holds.
    static std::span<const Entry> ValueDictionary();
    // Tells them all to the transaction logger.
    static void Register();
    // Before the record of an item: a minute of an infinite booster is worth less in a long grant.
    static void CheckInfinityBoosterValueDynamically(const std::string& itemId, int count);
};

}  // namespace game
