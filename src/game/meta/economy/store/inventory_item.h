#pragma once

#include <limits>
#include <string>

namespace engine {
class JsonFields;
}

namespace game {

inline constexpr int infiniteCount = std::numeric_limits<int>::max();

constexpr bool IsInfiniteCount(int count) {
    return count < 0 || count == infiniteCount;
}

// Something that the player can own: its definition in the catalogue, or its entry in the wallet.
struct InventoryItem {
    // As a wallet begins it. An id that the catalogue lacks is reported, and gives an item of only that id.
    static InventoryItem FromId(const std::string& id);

    bool IsInfinite() const { return IsInfiniteCount(count); }
    void Fields(engine::JsonFields& fields);

    std::string id{};
    std::string name{};
    int count = 0;            // in a definition: what a new player has
    bool consumable = false;  // is spent, and not owned for good
    bool hidden = true;
    float unitPrice = 0;  // what one is worth, for the analytics
};

}  // namespace game
