#include "game/meta/economy/gifts/gift_wallet.h"

#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"

namespace game {

bool GiftWallet::GainShopItem(const std::string& id, int times, const std::string& where) {
    const ShopItem* const shopItem = TillwardInstance::Required().GetShopItemByID(id);
    for (int i = 0; shopItem && i < times; ++i)
        Wallet::Gain(*shopItem, where);
    return shopItem != nullptr;
}

void GiftWallet::Gain(const std::string& id, int count, const std::string& where) {
    Wallet::Gain(id, count, where);
}

void GiftWallet::Save() {
    Wallet::Save();
}

}  // namespace game
