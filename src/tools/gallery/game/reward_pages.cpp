/*
 * Lays out two pages from one list of sample rewards. The first is a grid of drawers that sets
 * each reward against each mix of text and ribbon style; the second has small chests whose reward
 * bubbles differ in side, tail and length, and two buttons with text hints. The order of the list
 * matters, as the bubbles take their contents from its front.
 */
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/bubbles/small_reward_chest.h"
#include "game/ui/rewards/reward_drawer.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

namespace tools {

using namespace engine;
using game::RewardInfo;

namespace {

// Sixteen entries, each a row in ShowDrawers. Heart comes twice, once bound for the inbox, to show
// both forms. Changing the order changes what the bubbles hold, and more rows would run off the
// tray.
std::vector<RewardInfo> EveryReward() {
    using R = RewardInfo;
    return {R::Coin(1500),
            R::Rocket(1),
            R::InfiniteHeart(30),
            R::InfiniteBomb(90),
            R::Scoop(3),
            R::MixingBowl(2),
            R::Heart(5),
            R::Heart(3, game::RewardTarget::Inbox),
            R::FireCracker(2),
            R::Bomb(12),
            R::Rainbow(3),
            R::InfiniteRocket(15),
            R::InfiniteFireCracker(60),
            R::InfiniteRainbow(1440),
            R::RollingPin(1),
            R::PastryBag(2)};
}

}  // namespace

// A row for each item, a column for each way to show it.
void ShowDrawers(SceneObject& page) {
    using Drawer = game::RewardDrawer;
    using enum Drawer::TextType;
    AddTray(page, {-345, -520, 690, 1050});
    const std::vector<RewardInfo> rewards = EveryReward();
    for (size_t row = 0; row < rewards.size(); ++row) {
        // Rows go down by 64.5: row 0 lies at 490 and row 15 at 490 - 967.5 = -477.5, still within
        // the tray, which spans -520 to 530.
        Vec2 place{-300, 490 - 64.5f * static_cast<float>(row)};
        for (const auto ribbon :
             {Drawer::RibbonType::None, Drawer::RibbonType::OnlyTimerReward, Drawer::RibbonType::All}) {
            // Three texts for each of three ribbons make nine columns, from x = -300 to -300 + 8 *
            // 75 = 300.
            for (const auto text : {ShowAllCount, NoTextWhenCount1, NoText}) {
                SceneObject& drawer = AddTemplate(page, "RewardDrawer", place);
                drawer.SetLocalScale(0.39f);
                // True in the middle column alone, the fifth, at x = 0, so the glow shows once in
                // each row.
                const bool glows = text == NoTextWhenCount1 && ribbon == Drawer::RibbonType::OnlyTimerReward;
                drawer.Get<Drawer>()->Init(rewards[row], text, ribbon,
                                           glows ? Drawer::GlowType::Show : Drawer::GlowType::None);
                place.x += 75;
            }
        }
    }
}

void ShowBubbles(SceneObject& page) {
    using enum game::HorizontalBubbleType;
    using enum game::VerticalBubbleType;
    AddTray(page, {-345, -520, 690, 1050});
    // The outer loop picks the bubble's vertical type and the chest's height, the inner one its
    // length and tail, which makes six chests.
    for (const auto& [side, y] : {std::pair(Top, 170.f), std::pair(Bottom, -150.f)}) {
        for (const auto& [count, tail, x] :
             {std::tuple(1, Right, -190.f), std::tuple(5, Center, 0.f), std::tuple(6, Right, 220.f)}) {
            std::vector<RewardInfo> rewards = EveryReward();
            // Keeps the first count rewards: 1 leaves the coins alone, 5 ends with the scoops. The
            // count mustn't exceed the list's sixteen.
            rewards.erase(rewards.begin() + count, rewards.end());
            SceneObject& chest = AddTemplate(page, "SmallRewardChest", {x, y});
            // Only the chests with five rewards shine, so both looks can be compared.
            chest.Get<game::SmallRewardChest>()->Init({.useShine = count == 5,
                                                       .rewardBubbleController = game::RewardBubbleController(
                                                           rewards, {.distanceYFromRequester = 50,
                                                                     .horizontalBubbleType = tail,
                                                                     .verticalBubbleType = side})});
        }
    }
    // It goes below when there is no room on the page.
    for (const auto& [name, place] :
         {std::pair("Hint", Vec2{-130, 10}), std::pair("High hint", Vec2{130, 470})}) {
        // High hint is centred at 470 and 80 tall, so its upper edge at 510 lies just 20 under the
        // tray's.
        Button& button = AddButton(page, name, Rect::Around(place, {220, 80}));
        // Built once for each button and copied into its handler, so every click shows the same
        // hint. The requester sits on the button's own object.
        const game::TextBubbleController hint("This one closes by itself after three seconds.",
                                              {.requester = button.Object().Add<game::BubbleRequester>(),
                                               .distanceYFromRequester = 50,
                                               .areaToCompare = page.Rect(),
                                               .hasDuration = true});
        OnClick(button, [hint] {
            game::BubbleHelper::Instance().ShowTextBubble(hint, game::BubbleEntrance::Growing);
        });
    }
}

}  // namespace tools
