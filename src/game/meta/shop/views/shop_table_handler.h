#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "game/meta/shop/store/store_system.h"

#include <map>
#include <string>
#include <vector>

namespace ui {
class TableView;
}

namespace game {

class StoreItem;

// The shop's list, in its tab and in its popup: special bundles, regular ones, coins. It is short, and ends
// with a button for more, until that is pressed. Its cells come from the pool.
class ShopTableHandler final : public engine::Component, public IStoreItemListener {
public:
    static constexpr float BUNDLE_ITEM_WIDTH = 690, BUNDLE_ITEM_HEIGHT = 320;
    static constexpr float COIN_ITEM_WIDTH = 640, COIN_ITEM_HEIGHT = 126;
    static constexpr float MORE_OFFER_WIDTH = 690, MORE_OFFER_HEIGHT = 110;

    void Initialize();
    void UnInitialize();
    // The tab's alone. In between, the list follows the offers that open and end.
    void OnWillLoad();
    void OnDidUnload();

    // It stays where it is scrolled to.
    void UpdateStoreItemTable();
    void OnStoreItemBuy() { UpdateStoreItemTable(); }
    void OnClickMoreOffer();
    engine::Task<> Buy(const ShopItem* shopItem) override;
    // The ids of the offers, from the top.
    const std::vector<std::string>& ListOfKeys() const { return listOfKeys; }

    void WhenEnabled() override;
    void WhenDisabled() override { grants.Cancel(); }
    void Describe(engine::Fields& fields) override;

private:
    void ListUpStoreKey();
    std::vector<std::string> RegularBundleKeys(size_t specialCount) const;
    void OnShopItemStatusChanged(const std::string& shopItemId);
    engine::Task<> CheckBundlesPerSecond();
    void StopCheckBundles();

    // -- the table's questions
    bool IsMoreOffer(int index) const { return index == static_cast<int>(listOfKeys.size()); }
    int UpdateItemCountOnRefresh() const;
    engine::Vec2 UpdateItemRectSizeOnRefresh(int index) const;
    engine::SceneObject* IndexingItemOnSetTable(int index);
    void ReleaseCellItem(engine::SceneObject& cell);
    void SortAllItemViewsByIndex();
    void ToggleMask(engine::Vec2 contentPosition);

    ui::TableView* tableView = nullptr;
    engine::SceneObject* trContent = nullptr;
    engine::SceneObject* moreOfferBase = nullptr;
    engine::ClipArea* rectMask = nullptr;

    bool willShowFullOffers = false;
    std::vector<std::string> listOfKeys;
    // The timed offers that were open when the list was made, also those that found no room in it.
    std::vector<std::string> openTimedKeys;
    std::map<int, engine::Handle<StoreItem>> activatedStoreItems;
    std::vector<engine::Subscription> tableAnswers;
    engine::Subscription grants;
};

}  // namespace game
