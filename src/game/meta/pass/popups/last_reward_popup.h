#pragma once

#include "game/ui/rewards/reward_drawer.h"
#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace engine {
class Animator;
}

namespace game {

class PremiumPassLastRewardPopupRewardDrawer final : public RewardDrawer {
public:
    // Out of sight until AnimShow.
    void SetReady();
    void AnimShow() { StartRoutine(Appear()); }

    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Appear();

    engine::Animator* rewardAnimator = nullptr;
    engine::Animator* shineAnimator = nullptr;
};

// One row.
class PremiumPassLastRewardPopupRewardDrawerHolder final : public engine::Component {
public:
    // As many as it has slots.
    void InitRewards(const std::vector<RewardInfo>& rewardInfos);
    engine::Task<> AnimShowRewards();

    void Describe(engine::Fields& fields) override;

private:
    std::vector<PremiumPassLastRewardPopupRewardDrawer*> rewardDrawers;
    size_t activatedRewardDrawersCount = 0;
};

// Lays out what a season has left unclaimed, one reward after another. It is opened with their list, and
// grants nothing.
class PremiumPassLastRewardPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "PremiumPassLastRewardPopup";

    PremiumPassLastRewardPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue&) override { StartRoutine(Anim()); }
    void Describe(engine::Fields& fields) override;

private:
    std::string PopupInSFX() const override { return "reward_appear"; }

    void SetRewardsBeforeAnim();
    engine::Task<> Anim();
    engine::Task<> AnimRewards();

    std::vector<PremiumPassLastRewardPopupRewardDrawerHolder*> rewardDrawerHolders;
    engine::SceneObject* goTapToClaim = nullptr;
    engine::Animator* titleAnimator = nullptr;
    size_t activatedRewardDrawerHoldersCount = 0;
    std::vector<RewardInfo> allUnreceivedRewardInfos;
};

}  // namespace game
