#pragma once

#include "engine/core/tasks/task_scope.h"
#include "game/meta/economy/store/shop_item.h"
#include "platform/core/application_event_helper.h"
#include "platform/core/module.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

// The table "TillwardScriptable": all that the player can own, and all that is offered to him.
struct TillwardScriptable {
    void Fields(engine::JsonFields& fields);

    std::vector<InventoryItem> inventoryItems;
    std::vector<ShopItem> shopItems;
};

// The store's module context. It holds the catalogue, loads the wallet when the platform starts, saves it
// when the player leaves, and asks the phone's store for its prices.
class TillwardInstance final : public platform::IModuleContext, public platform::IApplicationEventListener {
public:
    ~TillwardInstance() override;

    // None before the start-up has initialised it.
    static TillwardInstance* Instance();
    // For guarded code: throws in place of none.
    static TillwardInstance& Required();

    void Initialize() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

    // False, and reported, when the table is missing or can't be read.
    bool LoadScriptable();
    // Replacing a list ends the pointers that the lookups gave.
    std::vector<InventoryItem>& InventoryItems() { return scriptable.inventoryItems; }
    const std::vector<InventoryItem>& InventoryItems() const { return scriptable.inventoryItems; }
    std::vector<ShopItem>& ShopItems() { return scriptable.shopItems; }

    // The first that matches, or none.
    const InventoryItem* GetInventoryItemByID(const std::string& id) const;
    ShopItem* GetShopItemByID(const std::string& id);
    ShopItem* GetShopItemByProductID(const std::string& productId);
    ShopItem* GetShopItemByPriceID(const std::string& priceId);
    // Nothing, and reported, when there is no such parent.
    std::optional<std::vector<std::string>> GetChildProductIDs(const std::string& parentProductId);

private:
    engine::Task<> InitTillward();

    TillwardScriptable scriptable;
    engine::TaskScope storeStart{"the store's start"};
};

struct TillwardContext {
    static TillwardInstance* Instance() { return TillwardInstance::Instance(); }
};

}  // namespace game
