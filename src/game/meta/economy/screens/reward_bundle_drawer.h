#pragma once

#include "engine/scene/component.h"

namespace engine {
class TextLabel;
}

namespace game {

enum class ItemKind { NONE, Coin, ReadyBooster, PlayBooster };

// Coins, or all four boosters of a kind, with one count.
class RewardBundleDrawer final : public engine::Component {
public:
    // It hides itself when there is nothing to show.
    void Init(ItemKind itemKind, int count);

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* coin = nullptr;
    engine::SceneObject* readyBoostersBundle = nullptr;
    engine::SceneObject* playBoostersBundle = nullptr;
    engine::TextLabel* countText = nullptr;
};

}  // namespace game
