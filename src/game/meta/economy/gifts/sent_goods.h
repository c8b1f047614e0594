#pragma once

#include <string>

namespace game {

class ShopItem;

// What the operators send, as a gift or with a message, given so that the player can use it: lives wait in
// the inbox, minutes run, and a gold ticket activates the season pass. The caller saves the wallet.
struct SentGoods {
    static void GiveItem(const std::string& id, int count, const std::string& where);
    static void GiveShopItem(const ShopItem& shopItem, int times, const std::string& where);

    // How often something was given that lasts for a time.
    static int TimedCount();
    static void SetTimedCount(int count);
};

}  // namespace game
