#pragma once

#include "game/meta/economy/rewards/reward_info.h"
#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace game {

class RewardDrawer;

// Greets a player who was away for days, with a small gift.
class WelcomeBackPopup final : public ui::BasePopupHandler {
public:
    static constexpr int comebackDay = 4;
    static constexpr const char* addMoveTimerKey = "WELCOME_BACK_ADDMOVE_TIMER_KEY";

    WelcomeBackPopup() : BasePopupHandler("WelcomeBackPopup") {}

    static std::vector<RewardInfo> Rewards() { return {RewardInfo::Scoop(1), RewardInfo::Coin(30)}; }
    static bool CanShowWelcomeBackPopup();
    static bool IsOnTimer();

    void OnWillEnter(const ui::AnyValue& param) override;
    static void OnClickClaim();
    void Describe(engine::Fields& fields) override;

private:
    // Whoever opened the popup grants what it closes with.
    static void GiveComeBackReward();

    std::vector<RewardDrawer*> drawers;
};

}  // namespace game
