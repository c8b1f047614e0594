#pragma once

#include "game/meta/shop/store/store_system.h"
#include "ui/popup/base_popup_handler.h"

#include <string>

namespace game {

class StoreItemBundle;
struct StoreItemInfo;

// Picks and fills the view of a bundle. Each has a template, and only the one that is asked for is built.
class BundleItemInitializer {
public:
    // False for a bundle that is not on sale, or has no view.
    bool Initialize(const std::string& itemId, IStoreItemListener& listener);
    // Of a bundle that is on sale; they throw for any other.
    static const ShopItem& GetShopItem(const std::string& shopId);
    static StoreItemInfo& GetStoreItemInfo(const std::string& shopId);

    void Describe(engine::Fields& fields);

private:
    StoreItemBundle* SelectBundle(const std::string& itemId);

    engine::SceneObject* bundleRoot = nullptr;
};

// Offers the bundle whose id it is opened with, and closes at once for one that it can't. After a purchase it
// answers a RewardParam of the type Iap; whoever opened it tells BundleItemManager::SetAsEverShown.
class BundlePopup final : public ui::BasePopupHandler, public IStoreItemListener {
public:
    static constexpr const char* Name = "BundlePopup";

    BundlePopup() : BasePopupHandler(Name) {}

    static bool IsPurchase(const ui::AnyValue& answer);

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    void OnClickCurtain() override {}
    void OnClickBuy();
    engine::Task<> Buy(const ShopItem* item) override;

    void Describe(engine::Fields& fields) override;

private:
    bool AutoSetSortingOrder() const override { return false; }
    // Who gives up hears the sound of his fail instead.
    bool IsPlayPopupOutSFX() const override;

    BundleItemInitializer initializer;
    std::string itemId;
    const ShopItem* shopItem = nullptr;
    bool purchased = false;
};

}  // namespace game
