/*
 * Builds the calendar and the rewards of each pass period. The three documents share one reward
 * track and the same start rewards, and differ only in their period. Two are pilots with a single
 * season each, and the third repeats seasons from its first start. Each Data call builds new
 * objects, which the returned PremiumPassData owns.
 */
#include "game/meta/pass/season/premium_pass_documents.h"

namespace game {
namespace {

// Used by pilots and regular seasons alike. Changing it also moves the seasons that are already
// past.
constexpr int seasonDays = 30;

// A free step and the premium one after it. Each takes the goal.
struct StepPair {
    // Both steps of the pair ask for the full goal, so a pair costs twice this number: the first,
    // with goal 1, takes 2 keys.
    int goal;
    std::vector<RewardInfo> free, premium;
    // Named only for pairs whose premium step holds several rewards, since a step with one reward
    // is no chest.
    const char* premiumChest = "";
};

std::vector<StepPair> StepPairs() {
    using R = RewardInfo;
    // The order is the order of the track: counted from 0, pair i becomes steps 2i and 2i + 1. The
    // first pair with a chest is pair 5 and gives steps 10 and 11.
    return {
        {1, {R::Rocket(1)}, {R::InfiniteFireCracker(30)}},
        {2, {R::Bomb(1)}, {R::Scoop(1)}},
        {3, {R::FireCracker(1)}, {R::Coin(150)}},
        {3, {R::Rainbow(1)}, {R::RollingPin(1)}},
        {3, {R::Coin(100)}, {R::InfiniteBomb(30)}},
        {5,
         {R::InfiniteHeart(15), R::Rainbow(1)},
         {R::InfiniteHeart(30), R::Rocket(1), R::MixingBowl(1)},
         "PassChest_Pre2"},
        {3, {R::InfiniteRocket(15)}, {R::FireCracker(2)}},
        {3, {R::Bomb(1)}, {R::MixingBowl(2)}},
        {3, {R::InfiniteFireCracker(15)}, {R::Bomb(2)}},
        {4, {R::Rainbow(1)}, {R::Scoop(2)}},
        {4, {R::Coin(100)}, {R::InfiniteRocket(30)}},
        {4, {R::InfiniteHeart(30)}, {R::Rainbow(2)}},
        {7,
         {R::Bomb(1), R::Rainbow(1)},
         {R::InfiniteRocket(30), R::Scoop(1), R::PastryBag(1)},
         "PassChest_Pre3"},
        {6, {R::InfiniteBomb(15)}, {R::Coin(150)}},
        {6, {R::Scoop(1)}, {R::RollingPin(1)}},
        {6, {R::FireCracker(1)}, {R::InfiniteRainbow(30)}},
        {6, {R::RollingPin(1)}, {R::Scoop(2)}},
        {6, {R::InfiniteRainbow(15)}, {R::MixingBowl(2)}},
        {9,
         {R::InfiniteHeart(30), R::Bomb(1), R::MixingBowl(1)},
         {R::Coin(200), R::InfiniteRocket(30), R::InfiniteBomb(30), R::InfiniteFireCracker(30),
          R::RollingPin(1)},
         "PassChest_Pre4"},
        {7, {R::Coin(200)}, {R::InfiniteHeart(60)}},
        {7, {R::FireCracker(1)}, {R::Rocket(3)}},
        {7, {R::PastryBag(1)}, {R::RollingPin(2)}},
        {7, {R::Rocket(2)}, {R::FireCracker(3)}},
        {7, {R::MixingBowl(1)}, {R::Bomb(3)}},
        {7, {R::InfiniteRainbow(30)}, {R::PastryBag(2)}},
        {7, {R::Scoop(1)}, {R::Rainbow(3)}},
        {11,
         {R::Rocket(2), R::FireCracker(2), R::Bomb(2), R::Rainbow(2)},
         {R::Coin(300), R::InfiniteRocket(60), R::InfiniteFireCracker(60), R::InfiniteBomb(60),
          R::InfiniteRainbow(60)},
         "PassChest_Pre5"},
    };
}

PremiumPassData::Steps Track() {
    using R = RewardInfo;
    PremiumPassData::Steps steps;
    // The free step goes in before the premium one, which gives free steps the even indices. The
    // rewards are copied, as the list of pairs is gone after the loop.
    for (const StepPair& pair : StepPairs()) {
        steps.push_back(std::make_unique<PremiumPassFreeStep>(pair.goal, pair.free));
        steps.push_back(std::make_unique<PremiumPassPremiumStep>(pair.goal, pair.premium, pair.premiumChest));
    }
    // The 27 pairs fill indices 0 to 53, so this step has index 54. The pairs take 288 keys, and
    // with these 30 the whole track takes 318.
    steps.push_back(std::make_unique<PremiumPassSpecialRewardStep>(
        30, std::vector{R::Coin(500), R::InfiniteHeart(60), R::Scoop(2), R::RollingPin(2), R::MixingBowl(2)},
        "img_bonuschest_s"));
    return steps;
}

PremiumPassData SeasonsOf(std::unique_ptr<const PremiumPassPeriod> period) {
    // The values go in by position and must follow the field order of PremiumPassData.
    return {std::move(period), PremiumPassFreeStartStep({RewardInfo::InfiniteHeart(15)}),
            PremiumPassPremiumStartStep({RewardInfo::Coin(100), RewardInfo::InfiniteRainbow(15)},
                                        "PassChest_Pre1"),
            Track()};
}

PremiumPassData PilotFrom(std::chrono::year_month_day start) {
    return SeasonsOf(std::make_unique<PremiumPassPilotPeriod>(
        PremiumPassPilotSeason(engine::DateTime(start), seasonDays)));
}

}  // namespace

PremiumPassData PremiumPassDocument1::Data() {
    return PilotFrom(std::chrono::year(2023) / 7 / 14);
}

PremiumPassData PremiumPassDocument2::Data() {
    return PilotFrom(std::chrono::year(2023) / 8 / 25);
}

PremiumPassData PremiumPassDocument3::Data() {
    const engine::DateTime firstStart(std::chrono::year(2023) / 10 / 11);
    // With a pause of 0 days the seasons follow each other directly: season 2 starts 30 days after
    // firstStart, season 3 after 60.
    return SeasonsOf(std::make_unique<PremiumPassRegularPeriod>(firstStart, 0, seasonDays));
}

}  // namespace game
