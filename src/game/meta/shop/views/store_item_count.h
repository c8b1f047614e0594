#pragma once

#include "engine/scene/component.h"
#include "game/meta/shop/store/store_item_info.h"

#include <string>

namespace engine {
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

class ShopItem;

enum class StoreItemCountType {
    COIN,
    INFINITEHEART,
    ROCKET,
    BOMB,
    FIRECRACKER,
    RAINBOW,
    INFINITE_ROCKET,
    INFINITE_FIRECRACKER,
    INFINITE_BOMB,
    INFINITE_RAINBOW,
    PASTRYBAG,
    MIXINGBOWL,
    ROLLINGPIN,
    SCOOP,
};

// One kind of reward in a bundle, with its picture and its count.
class StoreItemCount final : public engine::Component {
public:
    static bool IsInfiniteBooster(StoreItemCountType type);
    // "1h 30m", "45m", "2h".
    static std::string GetInfinityTime(int minutes);

    std::string ItemID() const;
    // It is seen only if that has a package of its kind.
    void Show(const ShopItem& shopItem, CoinSprite coinSprite);

    void Describe(engine::Fields& fields) override;

private:
    void UpdateItemImage(CoinSprite coinSprite);
    void UpdateInfiniteBooster();
    void UpdateTextPos();
    void UpdateCountText(int count);

    StoreItemCountType type = StoreItemCountType::COIN;
    engine::Image* rewardImage = nullptr;
    engine::TextLabel* countText = nullptr;
    engine::LayoutRect* textRectTs = nullptr;       // optional
    engine::SceneObject* goInfiniteMark = nullptr;  // optional
};

}  // namespace game
