#pragma once

#include "game/meta/pass/premium_pass_helper.h"

namespace game {

// A step as a row shows it: by the progress that the popup has shown so far.
struct ShownStep {
    bool IsReceived() const {
        return step->IsStart() ? PremiumPassHelper::HasEverGotStartReward(step->RewardType())
                               : PremiumPassHelper::HasEverGotReward(index);
    }
    bool IsReached() const {
        return step->IsStart() || index < PremiumPassHelper::GetStepIndex(ProgressType::Popup) ||
               PremiumPassHelper::IsAllClear(ProgressType::Popup);
    }
    bool IsInProgress() const {
        return !step->IsStart() && index == PremiumPassHelper::GetStepIndex(ProgressType::Popup);
    }
    bool NeedsActivation() const { return step->IsPremium() && !PremiumPassHelper::IsPremiumUser(); }
    const PremiumPassStep* operator->() const { return step; }

    int index = 0;  // 0 for both start steps too
    const PremiumPassStep* step = nullptr;
};

}  // namespace game
