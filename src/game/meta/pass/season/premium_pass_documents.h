#pragma once

#include "game/meta/pass/season/premium_pass_period.h"
#include "game/meta/pass/season/premium_pass_step.h"

#include <memory>
#include <vector>

namespace game {

// What the seasons of one period offer.
struct PremiumPassData {
    using Steps = std::vector<std::unique_ptr<const PremiumPassStep>>;

    std::unique_ptr<const PremiumPassPeriod> period;
    PremiumPassFreeStartStep freeStartStep;
    PremiumPassPremiumStartStep premiumStartStep;
    // One chain, free and premium in turn, and then the special reward.
    Steps stepDatas;
};

// The two pilots are past. They stay, for records name a period by its place among these.
struct PremiumPassDocument1 {
    static PremiumPassData Data();
};

struct PremiumPassDocument2 {
    static PremiumPassData Data();
};

struct PremiumPassDocument3 {
    static PremiumPassData Data();
};

}  // namespace game
