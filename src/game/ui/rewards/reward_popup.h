#pragma once

#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_handler.h"

#include <optional>

namespace engine {
class Animator;
}

namespace game {

class RewardDrawer;

// The base of popups that present one reward, the RewardInfo that they are opened with; their templates build
// on "BaseRewardPopup". A tap closes it once the reward has bounced in. It grants nothing.
class RewardPopup : public ui::PopupHandler {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue&) override;
    static void OnClickClose();

    void WhenDisabled() override { inputHold.reset(); }
    void Describe(engine::Fields& fields) override;

protected:
    RewardPopup() = default;

private:
    engine::Task<> Anim();

    engine::Animator* titleAnimator = nullptr;
    RewardDrawer* rewardDrawer = nullptr;
    engine::SceneObject* goTabToContinue = nullptr;
    std::optional<ui::ScreenMultiLock> inputHold;
};

}  // namespace game
