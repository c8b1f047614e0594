/*
 * Reads and sets the player's coins through the wallet.
 */
#pragma once

#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"

namespace game {

inline int Coins() {
    return Wallet::GetItemCount(ItemId::Coin);
}

// Spends everything first, so the result doesn't depend on the earlier count.
inline void SetCoins(int count) {
    Wallet::Use(ItemId::Coin, Coins());
    if (count > 0) Wallet::Gain(ItemId::Coin, count);
}

}  // namespace game
