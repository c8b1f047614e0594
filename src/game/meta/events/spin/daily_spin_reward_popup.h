#pragma once

#include "game/meta/events/spin/daily_spin_reward_info.h"
#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace engine {
class Animator;
}

namespace game {

class RewardDrawer;

// Shows the slot that the wheel has stopped on, which it is opened with. Only the claim closes it: that
// grants the rewards, and lets each fly to its place.
class DailySpinRewardPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "DailySpinRewardPopup";

    DailySpinRewardPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }
    bool CanEscape() const override { return false; }

    bool IsDuzePot() const { return dailySpinRewardInfo.IsJackpot(); }
    std::vector<RewardDrawer*> CurrentRewardDrawers() const;
    void InitRewardList();
    void AnimRewardAppear();

    void OnClickClaim();
    engine::Task<> Claim();
    // Whether it has put a bar above the popup.
    bool ShowUpStatusOverlay() const;
    engine::Task<> AnimReward();
    engine::Task<> Fly(RewardDrawer& spot);
    engine::Task<> AnimBooster(RewardInfo reward, engine::Vec3 start);

    engine::SceneObject* goNormal = nullptr;
    RewardDrawer* normalReward = nullptr;
    engine::SceneObject* goJackpot = nullptr;
    std::vector<RewardDrawer*> jackpotRewards;
    engine::SceneObject* goClaimButton = nullptr;
    engine::Animator* jackpotTitleAnimator = nullptr;
    engine::Animator* rewardTitleAnimator = nullptr;
    engine::Animator* animator = nullptr;
    DailySpinRewardInfo dailySpinRewardInfo;
};

}  // namespace game
