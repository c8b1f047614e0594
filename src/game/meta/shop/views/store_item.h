#pragma once

#include "engine/core/moment.h"
#include "engine/scene/component.h"
#include "game/meta/shop/store/store_item_info.h"

#include <functional>
#include <optional>
#include <string>

namespace engine {
class Button;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class BaseTimerHolder;
class BonusBadge;
class IStoreItemListener;
class ShopItem;

// The view of an offer, in the shop's list, a popup or a banner. Its template binds the buy button to
// OnClickBuy; a banner's does not, and has no listener.
class StoreItem : public engine::Component {
public:
    // Sets all that the view shows, for it may come from the pool. Throws for an entry of the wrong kind,
    // when the price is set.
    virtual void InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo, IStoreItemListener* listener);
    virtual void OnClickBuy();

    bool UseTimer() const { return timerHolder && info && info->hasTimer; }
    // To the end that the bundle's timer has now. A view that is switched off counts on when it is back.
    void StartTimer(const std::string& bundleId, std::function<void()> onTimerEnd = {});
    void StopTimer();
    // It stays to be seen, with a grey button.
    void EndSale();

    void WhenEnabled() override { RunCountdown(); }
    void Describe(engine::Fields& fields) override;

protected:
    StoreItem() = default;

    engine::Button* buyButton = nullptr;
    engine::TextLabel* priceText = nullptr;
    BaseTimerHolder* timerHolder = nullptr;  // optional

    StoreItemInfo* info = nullptr;
    const ShopItem* shopItem = nullptr;
    IStoreItemListener* storeItemListener = nullptr;

private:
    struct Countdown {
        engine::Moment end;
        std::function<void()> onTimerEnd;
    };

    void RunCountdown();

    std::optional<Countdown> countdown;
};

// Its count cells are the StoreItemCounts below it.
class StoreItemBundle : public StoreItem {
public:
    void InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo, IStoreItemListener* listener) override;

    void Describe(engine::Fields& fields) override;

private:
    void UpdateRewards(CoinSprite coinSprite);

    // All three are optional.
    engine::TextLabel* bundleTitleText = nullptr;
    BonusBadge* bonusBadge = nullptr;
    engine::SceneObject* onlyOneChance = nullptr;
};

class StoreItemCoin final : public StoreItem {
public:
    void InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo, IStoreItemListener* listener) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* coinImage = nullptr;
    engine::TextLabel* coinCountText = nullptr;
};

}  // namespace game
