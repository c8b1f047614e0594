#pragma once

#include "game/ui/rewards/reward_chest_data.h"
#include "resources/cache/sprite_cache_helper.h"
#include "ui/popup/popup_handler.h"

#include <optional>

namespace engine {
class Animator;
class Button;
class Image;
}  // namespace engine

namespace game {

class RewardDrawer;

// A chest that opens and lays out its rewards. It is opened with a RewardChestData, and a tap anywhere closes
// it with the list of rewards. It grants nothing.
//
//     co_await ui::PopupManager::ShowAsync("RewardChestPopup", RewardChestData(rewards));
class RewardChestPopup : public ui::PopupHandler {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    virtual void OnClickClaim();
    virtual std::string OpenSound() const { return "reward_open"; }
    void PlayOpenChestSound() const;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

protected:
    void SetChest();
    // As many as there are slots; more are reported.
    virtual void SetRewards();
    void AnimateChest();

    std::optional<RewardChestData> rewardChestData;
    std::vector<RewardDrawer*> rewardDrawers;
    engine::Button* curtain = nullptr;
    engine::Animator* titleAnimator = nullptr;
    engine::Animator* chestAnimator = nullptr;
    // For chests that come in a bundle: where their sprites are, unless the sprite cache is asked.
    resources::SpriteAtlas chestAtlas;

private:
    void SetPiece(engine::Image* image, const std::string& spriteName) const;
    size_t ShownCount() const;

    engine::Image* headChestImage = nullptr;
    engine::Image* headOpenChestImage = nullptr;
    engine::Image* bodyChestImage = nullptr;
    bool isUseSpriteCacheHelper = true;
};

// The daily gift's.
class DailyRewardChestPopup final : public RewardChestPopup {};

// The dog race's.
class DevadOvizuRewardChestPopup final : public RewardChestPopup {
public:
    std::string OpenSound() const override { return "chest_open2"; }
};

}  // namespace game
