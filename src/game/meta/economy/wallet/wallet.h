#pragma once

#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet_instance.h"
#include "platform/core/handlers.h"

#include <memory>

namespace game {

// What the number of an item-changed event is: what was gained (less than 0: asked to be used), or, after a
// load or a restore, the whole new count. Who shows a count reads it from the item.
enum class ItemCount { Change, Total };

// All that the player owns. Nothing here saves by itself: whoever changes something calls Save, inside a
// Preferences::Batch when a mark belongs to the change. Without a current wallet each operation says so and
// does nothing. Main thread only.
class Wallet {
public:
    static WalletInstance* Current();
    // Saves the one that it replaces.
    static void SetCurrent(std::shared_ptr<WalletInstance> wallet);
    static bool IsValid();

    // Lives as long as the wallet. None for what was never owned and is no consumable.
    static InventoryItem* Get(const std::string& id);
    static int GetItemCount(const std::string& id);
    // Who sets counts in place fires the event himself.
    static std::list<InventoryItem>& Inventory();
    static bool HasNonConsumable();

    // A negative amount is refused, and a count stops short of the one that means infinite.
    static void Gain(const std::string& id, int count, const std::string& where = "");
    static void Gain(const ShopItem& shopItem, const std::string& where);
    // False when the player has none. More than he has empties the item: check the count before a sale.
    static bool Use(const std::string& id, int count, const std::string& where = "");
    static void Refund(const ShopItem& shopItem);
    // Takes over the coins of the builds before the wallet, unless the item has a count already.
    static void MigrationFromBalanceToInventory(const std::string& id);

    // False when it is not loaded, or the disk refused.
    static bool Save(WalletFlush flush = WalletFlush::Now);
    // As it is stored by now: the preferences have changed below it.
    static void Reload();
    // ["coin",1200,"heart",5]. Items that a list does not name keep their counts. False when not all of it
    // could be read.
    static bool LoadFromJson(const std::string& json, ChangedEvents events = ChangedEvents::Raise);
    static std::string ToJson();

    static platform::Handlers<void(const InventoryItem&, int, ItemCount)>& ItemChangedCallback();
    static platform::Handlers<void()>& LoadingDoneCallback();
    // A handler's failure is logged and goes no further.
    static void FireItemChangedEvent(const InventoryItem& item, int count, ItemCount meaning);
    static void FireLoadingDoneEvent();
};

}  // namespace game
