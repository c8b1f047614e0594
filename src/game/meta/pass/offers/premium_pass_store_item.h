#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/shop/store/store_item_info.h"
#include "game/meta/shop/views/store_item.h"

namespace game {

struct PremiumPassStoreBundleInfo final : StoreItemInfo {
    using StoreItemInfo::StoreItemInfo;

    bool IsAvailable() const override;
};

// The pass in the shop's list. Its button leads to the pass's own offer, not to the store.
class PremiumPassStoreItemBundle final : public StoreItem {
public:
    void InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo, IStoreItemListener* listener) override;
    void OnClickBuy() override;

    void Describe(engine::Fields& fields) override;

private:
    // It outlives the item, which leaves the list.
    static engine::Task<> Buy();

    engine::TextLabel* titleText = nullptr;
};

// Swipes to the home tab, and shows there what an activation has brought. Nothing on another page.
engine::Task<> ProcessAfterPassPurchaseAtHome();

}  // namespace game
