/*
 * Plays a run of rewards as a single tween sequence that takes an icon from the pool every 0.3
 * seconds and starts it rising from its own column. The sequence's callbacks add the icons to
 * flyingRewards, and DestroyRewards hands them back when the run completes or a new one begins.
 */
#include "game/ui/rewards/flying_reward_creator.h"

#include "engine/core/random.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "game/ui/widgets/scene/extensions.h"
#include "resources/pool/pool.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace engine;
using resources::Pool;

Task<> FlyingRewardCreator::CreateAndAnim(std::vector<RewardInfo> rewardInfos, StartHeight startHeight,
                                          FlyingReward::Flight flight) {
    constexpr double interval = 0.3;
    DestroyRewards();
    if (rewardInfos.empty()) return {};
    Sequence all;
    for (size_t i = 0; i < rewardInfos.size(); ++i) {
        const Vec2 start = StartOf(i, rewardInfos.size(), startHeight);
        all.AppendCallback([this, reward = rewardInfos[i], start, flight] {
            flyingRewards.push_back(Pool::GetItem<FlyingReward>(FlyingReward::ItemName, &myArea->Object()));
            flyingRewards.back()->StartAnim(reward, start, flight);
        });
        all.AppendInterval(interval);
    }
    // An interval already follows the last icon, so what remains is the rest of its flight: with a
    // scale of 0.5 and a fade of 1.0 seconds that is 1.2. A flight shorter than the interval adds
    // nothing.
    all.AppendInterval(std::max(0.0, flight.scaleDuration + flight.fadeDuration - interval));
    run = all.SetTarget(Object()).OnComplete([this] { DestroyRewards(); });
    return run.AsTask();
}

Vec2 FlyingRewardCreator::StartOf(size_t index, size_t count, StartHeight startHeight) const {
    const Vec2 area = myArea->Size();
    // The middle of the column: in an area 400 wide with 4 rewards, index 0 gives 50 and index 3
    // gives 350.
    const float x = area.x / static_cast<float>(count) * (static_cast<float>(index) + 0.5f);
    if (startHeight == StartHeight::Middle) return {x, 0};
    return {x, area.y * static_cast<float>(Random::Shared().NextDouble() - 0.5)};
}

void FlyingRewardCreator::SetHeight(float height) {
    RectTransformExtensions::SetHeight(*myArea, height);
}

void FlyingRewardCreator::DestroyRewards() {
    // Killed first, so that no callback still to come can add an icon after the list is emptied.
    run.Kill();
    for (const Handle<FlyingReward>& icon : std::exchange(flyingRewards, {})) {
        if (icon) Pool::AbandonImmediate(icon->Object());
    }
}

void FlyingRewardCreator::Describe(Fields& fields) {
    fields.Add("myArea", myArea);
}

}  // namespace game
