#pragma once

#include <string>

namespace game {

class ShopItem;

// What the operators send, as a gift or with a message, given so that the player can use it: lives wait in
// the inbox, minutes run, and a gold ticket activates the season pass. The caller saves the wallet.
struct SentGoods {
    static void GiveItem(const std::string& id, int count, const std::string& where);
    static void GiveShopItem(const ShopItem& shopItem, int times, const std::string& where);
};

}  // namespace game
