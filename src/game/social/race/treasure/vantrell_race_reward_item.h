#pragma once

#include "engine/graphics/sprite.h"
#include "resources/pool/recycler.h"

#include <string>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// One reward with its amount: on a medal's board, and above the open chest.
class VantrellRaceRewardItem final : public resources::Recycler {
public:
    void SetRewardItem(engine::SpriteRef sprite, int count);
    // What lasts a time shows its minutes.
    void DrawReward(const std::string& rewardId, int count);

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* rewardImage = nullptr;
    engine::TextLabel* rewardCount = nullptr;
    std::string countPrefix;
};

using VantrellRaceProgressPopupRewardItem = VantrellRaceRewardItem;
using VantrellRaceRewardPopupItemDrawer = VantrellRaceRewardItem;

}  // namespace game
