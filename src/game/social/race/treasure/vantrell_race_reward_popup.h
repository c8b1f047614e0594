#pragma once

#include "game/social/race/service/vantrell_race_data.h"
#include "game/social/race/treasure/vantrell_race_reward_item.h"
#include "ui/popup/popup_handler.h"

namespace engine {
class Animator;
class Button;
}  // namespace engine

namespace game {

// A chest that the player taps open. Claiming confirms the table, and only then pays. It is opened with a
// SharedRaceData, and closes by itself when that holds no reward.
class VantrellRaceRewardPopup final : public ui::PopupHandler {
public:
    void OnDidEnter(const ui::AnyValue& param) override;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    static engine::Task<bool> Gain(vantrell::Reward rewards);
    static engine::Task<> ConfirmAndGain(engine::Handle<VantrellRaceRewardPopup> popup,
                                         vantrell::Reward rewards);
    // False, and reported, when there is nothing to show.
    bool SetData(const SharedRaceData& data);
    engine::Task<> AnimateChestOn();
    engine::Task<> AnimateChestOpen();
    void OnClickChestCurtain();
    void OnClickClaim();

    std::vector<VantrellRaceRewardPopupItemDrawer*> rewardDrawers;
    engine::SceneObject* rewardObject = nullptr;
    engine::Button* claimButton = nullptr;  // shown while the chest is open
    engine::TextLabel* descriptionLabel = nullptr;
    engine::Button* clickableCurtain = nullptr;
    engine::Animator* chestAnimator = nullptr;
    vantrell::Reward rewardDictionary;
};

}  // namespace game
