#pragma once

#include "game/meta/economy/store/shop_item.h"

#include <list>
#include <string>

namespace game {

class TillwardInstance;

// The sources of gains and uses that mean something to the wallet. All others only name a place for the logs.
struct WalletSource {
    static constexpr const char* Iap = "iap";
    static constexpr const char* Recovery = "recovery";
    static constexpr const char* Restore = "restore";
    static constexpr const char* RestoreExpired = "restore_expired";
};

// Whether a save goes to the disk at once, or with the next save of the preferences.
enum class WalletFlush { Now, Later };
enum class ChangedEvents { Raise, Ignore };

// The counts of all that the player owns. Features reach it through Wallet, which tells what each operation
// does. Listeners may gain and use while they hear of a change: an item never moves, and none is removed.
class WalletInstance {
public:
    static constexpr const char* StorageKey = "wallet_inventory";
    // With a number from 1: stored texts that could not be read in full, for the support to look at.
    static constexpr const char* DamagedKeyPrefix = "wallet_inventory_damaged_";

    // With each consumable item at its starting count.
    explicit WalletInstance(const TillwardInstance& catalogue);

    // What can be read counts. A text with more in it is reported and set aside, for saving would destroy it.
    bool Load();
    void Reload();
    bool LoadFromJson(const std::string& json, ChangedEvents events);
    bool Loaded() const { return loaded; }
    bool Save(WalletFlush flush = WalletFlush::Now);
    std::string ToJson() const;

    InventoryItem* Get(const std::string& id);
    int GetItemCount(const std::string& id);
    std::list<InventoryItem>& Inventory() { return items; }
    bool HasNonConsumable() const;

    void Gain(const std::string& id, int count, const std::string& where);
    void Gain(const ShopItem& shopItem, const std::string& where);
    bool Use(const std::string& id, int count, const std::string& where);
    void Refund(const ShopItem& shopItem);
    void MigrationFromBalanceToInventory(const std::string& id);

private:
    // Both say whether all of it could be read.
    bool ApplyJson(const std::string& json, ChangedEvents events);
    bool ApplyStored(const std::string& stored);
    void ApplyCount(const std::string& id, int count, ChangedEvents events);
    InventoryItem& GetOrAdd(const std::string& id);
    void ReportIfUnloaded() const;

    const TillwardInstance& catalogue;
    std::list<InventoryItem> items;
    bool loaded = false;
};

}  // namespace game
