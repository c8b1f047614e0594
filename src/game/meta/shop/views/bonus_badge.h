#pragma once

#include "engine/scene/component.h"
#include "game/meta/shop/store/store_item_info.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// The badge on a bundle: what it saves in per cent, or a word of praise.
class BonusBadge final : public engine::Component {
public:
    static BonusBadgeTextType GetBonusBadgeType(const StoreBundleInfo& bundleInfo);

    void UpdateBadge(const StoreBundleInfo& bundleInfo);

    void Describe(engine::Fields& fields) override;

private:
    void SetDescription(const StoreBundleInfo& bundleInfo);
    void SetView(const StoreBundleInfo& bundleInfo);

    engine::SceneObject* bonusBadgeRoot = nullptr;
    engine::Image* bundleBadgeImage = nullptr;
    engine::SceneObject* bonusBadgePercentRoot = nullptr;
    engine::TextLabel* bonusBadgePercentText = nullptr;
    engine::TextLabel* bonusBadgeOffText = nullptr;
    engine::SceneObject* bonusBadgeDescriptionRoot = nullptr;
    engine::TextLabel* bonusBadgeDescText = nullptr;
};

}  // namespace game
