#pragma once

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
        // A tap at a time: a second one would be told that it can't be claimed.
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
        if (answer->IsAllowRemoveCacheAfterClaim() && !co_await Close(*answer)) answer.reset();
        if (OnClickTap) OnClickTap(answer);
    }

    static engine::Task<bool> Close(const vantrell::ReceiveRewardResult& claim) {
        const vantrell::SharedMyData myData = Helper::GetMyData();
        return Helper::Reward().Close(
            {.roundId = myData ? myData->rankingUniqueId : "",
             .rewards = RoundReward::RewardsOf(claim.rewardInfo.value_or(vantrell::Reward())),
             .confirm = Helper::ConfirmAndRemoveCache});
    }

    TrophyHolder* trophyHolder = nullptr;
    RewardHolder<Helper>* rewardHolder = nullptr;
    Result rewardResult;
    engine::RoutineId tap = 0;
};

}  // namespace game
