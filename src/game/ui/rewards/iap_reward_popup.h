#pragma once

#include "game/meta/economy/rewards/reward_info.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/base_popup_handler.h"

#include <optional>
#include <vector>

namespace engine {
class Image;
}

namespace game {

class RewardDrawer;
class RewardDrawerHolder;

// Shows what was just granted flying to where it belongs, and closes by itself. It never changes the wallet.
// The caller freezes the bars before he grants; they follow the wallet again however this ends.
//
//     StatusOverlay::DisableAutoUpdate();
//     RewardManager::GiveRewards(status, rewards, "shop");
//     co_await IapRewardPopup::Show(rewards);
class IapRewardPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "IapRewardPopup";

    struct Param {
        std::vector<RewardInfo> rewardInfos;
    };

    IapRewardPopup() : BasePopupHandler(Name) {}

    using BasePopupHandler::Show;
    // Until it has closed. It waits its turn while a popup opens or closes, or another of its kind is up.
    static engine::Task<> Show(std::vector<RewardInfo> rewardInfos);
    static engine::Task<> Show(RewardInfo rewardInfo) { return Show(std::vector{std::move(rewardInfo)}); }

    // The coins of a cleared level are granted at once, and fly when the player is home. A second reward
    // takes the place of the first.
    static void AddCoinRewardCache(RewardInfo coinInfo);
    static void ClearCache();
    // Both thaw the coin bar; the first only if there is a reward.
    static engine::Task<> ShowCachedCoinReward();
    static void NoCachedCoinRewardAnim();

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    void WhenDisabled() override { LetGo(); }
    void Describe(engine::Fields& fields) override;

private:
    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }
    bool CanEscape() const override { return false; }

    engine::Task<> PlayAndClose();
    void SyncInfoWithDrawerHolder();
    std::optional<RewardInfo> TakeFirst(std::string_view itemId);
    void SetDrawers(const std::vector<RewardInfo>& shown);
    engine::Task<> GainRewardsWithAnimation();
    engine::Task<> PlayBoostersAnim();
    engine::Task<> CreateBoosters();
    engine::Task<> MoveBoosters();
    // Of the bars and of the screen.
    void LetGo();

    RewardDrawerHolder* rewardDrawerHolder = nullptr;
    engine::SceneObject* goLastRow = nullptr;
    engine::Image* curtain = nullptr;

    std::vector<RewardInfo> rewards;  // those that have no bar to fly to, once they are split
    std::optional<RewardInfo> rewardCoin, rewardInfiniteHeart, rewardHeart;
    std::vector<RewardDrawer*> drawers;
    // Counted, for the first flight that ends opens the ScreenLock.
    std::optional<ui::ScreenMultiLock> inputHold;
    bool hasBarsAbove = false;
};

}  // namespace game
