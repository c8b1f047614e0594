/*
 * Matches rows of reward drawers to a list of rewards in two ways. RewardDrawerHolder grows and
 * shrinks its row to the length of the list, while the bubble has a fixed set of drawers, hides
 * the unused ones and reports the rewards that found no place.
 */
#include "game/ui/rewards/reward_drawer_holder.h"

#include "engine/graphics/missing_names.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/singleton.h"
#include "resources/pool/pool.h"

namespace game {

using namespace engine;
using resources::Pool;

namespace {

struct RewardsWithoutSlot : foundation::Singleton<RewardsWithoutSlot> {
    MissingNames names{"slot left for the reward"};
};

}  // namespace

// With 4 slots and 6 rewards the fifth and sixth are reported; with enough slots the loop does not
// run.
void ReportRewardsBeyond(size_t slots, const std::vector<RewardInfo>& infos) {
    for (size_t i = slots; i < infos.size(); ++i)
        RewardsWithoutSlot::Instance().names.Report(infos[i].itemId);
}

void RewardDrawerHolder::SetDrawers(const std::vector<RewardInfo>& infos, RewardDrawer::TextType textType,
                                    RewardDrawer::RibbonType ribbonType, RewardDrawer::GlowType glowType) {
    while (rewardDrawers.size() < infos.size()) {
        rewardDrawers.push_back(Pool::GetItem<RewardDrawer>("RewardDrawer", &Object()));
        rewardDrawers.back()->Object().ResetPlace();
    }
    // Trimmed from the back, so the remaining drawers keep their order. An empty list removes them
    // all.
    for (; rewardDrawers.size() > infos.size(); rewardDrawers.pop_back()) {
        // Those that the template brought are no pool's.
        SceneObject& spare = rewardDrawers.back()->Object();
        spare.Get<resources::Recycler>() ? Pool::AbandonImmediate(spare) : spare.Destroy();
    }
    for (size_t i = 0; i < infos.size(); ++i) {
        rewardDrawers[i]->SetActive(true);
        rewardDrawers[i]->Init(infos[i], textType, ribbonType, glowType);
    }
}

void RewardDrawerHolder::Describe(Fields& fields) {
    fields.Add("rewardDrawers", rewardDrawers);
}

void RewardDrawerHolderBubble::SetDrawers(const std::vector<RewardInfo>& infos) {
    ReportRewardsBeyond(rewardDrawers.size(), infos);
    // Icon i stands for the gap after reward i: three rewards light icons 0 and 1. Adding to i,
    // rather than taking 1 from the unsigned size, keeps an empty list from wrapping round.
    for (size_t i = 0; i < plusIcons.size(); ++i)
        plusIcons[i]->SetActive(i + 1 < infos.size());
    for (size_t i = 0; i < rewardDrawers.size(); ++i) {
        RewardDrawer& drawer = *rewardDrawers[i];
        drawer.SetActive(i < infos.size());
        // Drawers past the end are hidden and keep their old content, as there is no reward to
        // read.
        if (i >= infos.size()) continue;
        drawer.CachedTransform().SetLocalScale(0.55f);
        drawer.Init(infos[i], RewardDrawer::TextType::NoTextWhenCount1,
                    RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::None, 5);
    }
}

void RewardDrawerHolderBubble::Describe(Fields& fields) {
    fields.Add("rewardDrawers", rewardDrawers).Add("plusIcons", plusIcons);
}

}  // namespace game
