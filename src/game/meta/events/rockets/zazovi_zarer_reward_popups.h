#pragma once

#include "game/ui/rewards/reward_chest_popup.h"
#include "ui/popup/base_popup_handler.h"

#include <vector>

// The three popups that show what missions of the rockets have paid. None of them grants anything, and each
// takes a tap only when its hint has appeared.
namespace game {

// One reward. It flies in from the banner, and at a tap on to its counter.
class ZazoviZarerRewardPopup final : public ui::PopupHandler {
public:
    struct Param {
        engine::Handle<engine::SceneObject> tsReward;
        RewardInfo rewardInfo;
    };

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue&) override { StartRoutine(Anim()); }
    void OnClickClose();
    void Describe(engine::Fields& fields) override;

private:
    void ShowSurroundings(bool isShown);
    engine::Task<> Anim();

    engine::Image* imageCurtain = nullptr;
    engine::Animator* animatorTitle = nullptr;
    engine::SceneObject* goRewardShine = nullptr;
    RewardDrawer* rewardDrawer = nullptr;
    engine::SceneObject* goTabToContinue = nullptr;
    engine::Vec3 restScale;
};

// One mission's gift box. It flies in from the banner and opens.
class ZazoviZarerRewardChestPopup final : public RewardChestPopup {
public:
    struct Param {
        engine::Handle<engine::SceneObject> tsReward;
        RewardChestData rewardChestData;
    };

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue&) override { StartRoutine(Anim()); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Anim();

    engine::Animator* tsPivot = nullptr;  // the whole box
    engine::SceneObject* goTitle = nullptr;
    engine::SceneObject* goTabToContinue = nullptr;
    engine::Vec3 restPosition;
};

// A place in a row of the popup below.
class ZazoviZarerRewardInfosPopupRewardDrawer final : public engine::Component {
public:
    // It waits unseen.
    void SetReady(const RewardInfo& rewardInfo);
    void AnimShow();
    // So that a flight may move it.
    RewardDrawer& StopAnimation();
    void Describe(engine::Fields& fields) override;

private:
    RewardDrawer* rewardDrawer = nullptr;
    engine::Animator* rewardAnimator = nullptr;
};

class ZazoviZarerRewardInfosPopupRewardDrawerHolder final : public engine::Component {
public:
    using Drawer = ZazoviZarerRewardInfosPopupRewardDrawer;

    // Gives the drawers that were filled. A row without rewards hides.
    std::vector<Drawer*> InitRewards(const std::vector<RewardInfo>& rewardInfos);
    void Describe(engine::Fields& fields) override;

private:
    std::vector<Drawer*> rewardDrawers;
};

// What several missions have paid, a list of RewardInfo. They appear one by one, and fly off together.
class ZazoviZarerRewardInfosPopup final : public ui::BasePopupHandler {
public:
    ZazoviZarerRewardInfosPopup() : BasePopupHandler("ZazoviZarerRewardInfosPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnClickClose() override;
    void Describe(engine::Fields& fields) override;

private:
    bool IsPlayPopupInSFX() const override { return false; }
    std::string PopupInSFX() const override { return "reward_appear"; }
    void SetRewardsBeforeAnim(std::vector<RewardInfo> rewardInfos);
    void ShowSurroundings(bool isShown);
    engine::Task<> Anim();

    engine::Image* imageCurtain = nullptr;
    engine::Animator* animatorTitle = nullptr;
    std::vector<ZazoviZarerRewardInfosPopupRewardDrawerHolder*> rewardDrawerHolders;
    engine::SceneObject* goTapToClaim = nullptr;
    std::vector<ZazoviZarerRewardInfosPopupRewardDrawer*> drawers;  // those that are filled
};

}  // namespace game
