#pragma once

#include "engine/core/preferences.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/social/ranking/competition/open_claim.h"
#include "game/social/ranking/competition/reward_holder.h"
#include "game/social/ranking/competition/trophy_holder.h"

#include <functional>

namespace game {

// The content of a popup that shows a claimed reward. A tap confirms the claim; the host pays, with a
// RewardParam whose source is the event's key. Until then the reward is owed.
template <typename Helper>
class GainRewardPopupCore final : public engine::Component {
public:
    using Result = std::optional<vantrell::ReceiveRewardResult>;

    // With the claim's answer, or with none when its confirmation has failed and may be tried again. Never
    // once the core is gone.
    std::function<void(const Result&)> OnClickTap;

    // A player without an entry has nothing to be shown.
    void Setup(const vantrell::ReceiveRewardResult& result) {
        const vantrell::SharedMyData myData = Helper::GetMyData();
        if (!myData) return;
        rewardResult = result;
        trophyHolder->Setup(myData->rank);
        rewardHolder->StartSetup(myData->rank);
    }
    void ForceClickTap() {
        // A second confirmation would succeed too, and have the reward paid twice.
        if (rewardResult && !IsRunning(tap)) tap = StartRoutine(OnClick());
    }

    void Describe(engine::Fields& fields) override {
        fields.Add("trophyHolder", trophyHolder)
            .Add("rewardHolder", rewardHolder)
            .Operation("OnClickTap", [this] { ForceClickTap(); });
    }

private:
    engine::Task<> OnClick() {
        Result answer = rewardResult;
        if (answer->IsAllowRemoveCacheAfterClaim() &&
            !co_await Confirm(answer->rewardInfo.value_or(vantrell::Reward())))
            answer.reset();
        if (OnClickTap) OnClickTap(answer);
    }

    static engine::Task<bool> Confirm(vantrell::Reward items) {
        const std::string key = Helper::Delegate::Key;
        OpenClaim::Note(key, items);
        if (!co_await Helper::ConfirmAndRemoveCache()) co_return false;
        const engine::Preferences::Batch oneWrite;
        OwedRewards::Add(key, OpenClaim::RewardsOf(items));
        OpenClaim::Forget(key);
        co_return true;
    }

    TrophyHolder* trophyHolder = nullptr;
    RewardHolder<Helper>* rewardHolder = nullptr;
    Result rewardResult;
    engine::RoutineId tap = 0;
};

}  // namespace game
