#pragma once

#include "ui/popup/base_popup_handler.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

class SerialBundlePopupItem;
class ShopItem;

// The base of a popup whose bundles are unlocked in turn. The game has none; the gallery shows one.
class SerialBundlePopup : public ui::BasePopupHandler {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    virtual void RefreshBundles();

    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    // Those that stood below the root at its first opening, switched on or not.
    const std::vector<SerialBundlePopupItem*>& PopupItems() const { return *popupItems; }

private:
    engine::SceneObject* popupItemsRoot = nullptr;
    std::optional<std::vector<SerialBundlePopupItem*>> popupItems;
};

// One of its bundles. A purchase leaves the coin bar frozen: OnBuySuccess has to thaw it.
class SerialBundlePopupItem : public engine::Component {
public:
    virtual void Init(SerialBundlePopup& owner, std::string soldItemId);
    virtual void Refresh() = 0;
    // Where the logs say that it was bought.
    virtual std::string PopupName() const;
    // None when the catalogue lacks it.
    virtual const game::ShopItem* ShopItem() const;

    virtual void Lock();
    virtual void UnLock();
    virtual void UnlockManually() { UnLock(); }
    virtual void OnClickBuy();
    engine::Task<> Buy();

    void Describe(engine::Fields& fields) override;

protected:
    // It begins before the grant, and ends with the item.
    virtual engine::Task<> OnBuySuccess() { return {}; }

    SerialBundlePopup* popup = nullptr;
    std::string itemId;

private:
    engine::SceneObject* curtain = nullptr;
};

}  // namespace game
