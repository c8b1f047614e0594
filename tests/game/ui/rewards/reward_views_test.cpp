/*
 * Checks the small views that show rewards: a drawer's texts, a row of pooled drawers, the bubbles
 * over chests and the chest's own animation. Views are either made straight from their templates
 * under the scene root, or reached by taps in the gallery of bubbles. Texts are compared through
 * TextsOf, which joins the names and contents of the active labels, so a check covers the place of
 * an amount as well as its wording.
 */
#include "engine/core/console.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/bubbles/small_reward_chest.h"
#include "game/ui/rewards/reward_drawer_holder.h"
#include "platform/account/ostrane_helper.h"
#include "program/program.h"
#include "resources/pool/pool.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace game {

namespace {

using namespace engine;
using Text = RewardDrawer::TextType;
using Ribbon = RewardDrawer::RibbonType;

class RewardViewsTest : public testing::Test {
protected:
    // Get finds the component on the template's own object; it is dereferenced unchecked, so the
    // named template must carry a T at its top.
    template <typename T>
    T& Make(const char* name) {
        return *scene.Assets().templates.Create(name, scene.Root())->Get<T>();
    }
    // "Corner x3"
    static std::string TextsOf(const SceneObject& object) {
        std::string texts;
        for (const TextLabel* label : object.AllBelow<TextLabel>(Search::Active))
            texts += (texts.empty() ? "" : ", ") + label->Object().Name() + " " + label->Text();
        return texts;
    }
    static Bubble* OpenBubble() { return BubbleHelper::Instance().OpenBubble(); }

    program::DrivenGame game{{"--gallery", "Bubbles", "--size", "360x640"}};
    Scene& scene = game.Running().Scene();
    // Places to tap at the window size given above; another size or gallery layout would need
    // other values.
    const Vec2 chestOfFive{0, 170}, chestOfSix{220, 170};
};

TEST_F(RewardViewsTest, ADrawerWritesEachAmountInItsPlace) {
    using R = RewardInfo;
    const struct {
        RewardInfo reward;
        Text text;
        Ribbon ribbon;
        const char* expected;
        // The expected height of the drawer: 15 where the text is at Bottom, Amount or Time, 0 for
        // Top, Corner or no text.
        float raised;
    } cases[] = {
        {R::Coin(1500), Text::ShowAllCount, Ribbon::None, "Bottom 1500", 15},
        {R::Heart(5), Text::ShowAllCount, Ribbon::None, "Top 5", 0},
        {R::Heart(5, RewardTarget::Inbox), Text::ShowAllCount, Ribbon::None, "Corner x5", 0},
        {R::Bomb(1), Text::NoTextWhenCount1, Ribbon::OnlyTimerReward, "", 0},
        {R::Bomb(3), Text::ShowAllCount, Ribbon::All, "Amount x3", 15},
        {R::InfiniteHeart(1), Text::NoTextWhenCount1, Ribbon::OnlyTimerReward, "Amount 1m", 15},
        {R::InfiniteBomb(90), Text::ShowAllCount, Ribbon::OnlyTimerReward, "Time 1h 30m", 15},
        {R::InfiniteHeart(60), Text::NoText, Ribbon::None, "", 0},
        {R::InfiniteHeart(1440), Text::ShowAllCount, Ribbon::None, "Bottom 24h", 15},
        {DummyRewardInfo(), Text::NoText, Ribbon::All, "Bottom 24h", 15},
    };
    // One drawer serves all cases in turn, so a label left active by the case before would show up
    // in the next one's texts. Infinite rewards count minutes: 90 reads "1h 30m" and 1440 reads
    // "24h".
    auto& drawer = Make<RewardDrawer>("RewardDrawer");
    for (const auto& [reward, text, ribbon, expected, raised] : cases) {
        drawer.Init(reward, text, ribbon, RewardDrawer::GlowType::None);
        EXPECT_EQ(TextsOf(drawer.Object()), expected);
        EXPECT_EQ(drawer.CachedTransform().LocalPosition().y, raised) << expected;
    }
}

TEST_F(RewardViewsTest, ARowTakesItsDrawersFromThePoolAndGivesThemBack) {
    auto& row = Make<RewardDrawerHolder>("RewardRow");
    // Shrinks, grows and empties the same row. Comparing with the pool's count shows that surplus
    // drawers are given back and not merely switched off.
    for (const size_t count : {5, 3, 5, 0}) {
        row.SetDrawers(std::vector(count, RewardInfo::Bomb(2)), Text::ShowAllCount, Ribbon::All,
                       RewardDrawer::GlowType::None);
        EXPECT_EQ(row.Object().AllBelow<RewardDrawer>(Search::Active).size(), count);
        EXPECT_EQ(resources::Pool::GetUsingItems("RewardDrawer").size(), count);
    }
}

TEST_F(RewardViewsTest, WhatCannotBeShownIsReportedOnce) {
    std::vector rewards(5, RewardInfo(RewardType::COUNT, "unheard_of", 2));
    rewards.push_back(RewardInfo::Scoop(1));
    auto& bubble = Make<RewardBubble>("RewardBubble");
    std::vector<std::string> console;
    // Listening starts after the bubble is made, so that just the two SetView calls are heard.
    // Five rewards of the unknown kind, shown twice, may leave a single entry.
    const Subscription listening =
        Console::Listen([&](ConsoleEntry, std::string_view text) { console.emplace_back(text); });
    bubble.SetView(rewards);
    bubble.SetView(rewards);
    EXPECT_THAT(console,
                testing::ElementsAre(testing::HasSubstr("item_scoop"), testing::HasSubstr("unheard_of")));
}

TEST_F(RewardViewsTest, ASecondTapOnAChestClosesItsBubbleAndATapOnAnotherOpensThat) {
    game.Tap(chestOfFive);
    EXPECT_TRUE(dynamic_cast<RewardBubble*>(OpenBubble()));
    game.Tap(chestOfFive);
    EXPECT_FALSE(OpenBubble());
    // The third tap opens the bubble again, which shows that the second one closed it without
    // blocking the chest.
    game.Tap(chestOfFive);
    EXPECT_TRUE(OpenBubble());

    // Tapped while the other bubble is open: one tap has to replace it, with no extra tap to close
    // the first.
    game.Tap(chestOfSix);
    ASSERT_TRUE(dynamic_cast<RewardBubbleTwoLines*>(OpenBubble()));
    EXPECT_EQ(TextsOf(*OpenBubble()->Object().FindBelow("First")), "Bottom 1500, Time 1h 30m");
    EXPECT_EQ(TextsOf(*OpenBubble()->Object().FindBelow("Second")), "Amount 30m, Corner x3, Corner x2");

    // A press that slides off swallows no later tap.
    game.Drag(chestOfSix, {0, -400});
    game.Tap(chestOfFive);
    EXPECT_TRUE(OpenBubble());
    game.Tap({0, -400});
    EXPECT_FALSE(OpenBubble());

    game.Tap(chestOfFive);
    // With the session marked as expired, the same tap outside that closed the bubble above must
    // leave it open.
    platform::OstraneHelper::SetSessionExpire(platform::OstraneHelper::AccessToken());
    game.Tap({0, -400});
    EXPECT_TRUE(OpenBubble());
}

TEST_F(RewardViewsTest, EachBubbleHasItsOwnThreeSecondsAndGoesBelowWithoutRoom) {
    game.Press("High hint");
    // Uses up two of the first bubble's three seconds before the second replaces it.
    game.Wait(2);
    const SceneObject& requester = *OpenBubble()->Object().Parent();
    EXPECT_LT(OpenBubble()->Object().Find("Body")->WorldPosition().y, requester.WorldPosition().y);
    BubbleHelper::Instance().ShowTextBubble(
        {"Next", {.requester = requester.Get<BubbleRequester>(), .hasDuration = true}});
    // The first bubble's time would have run out 1 s into this wait. Still being open at 2.9 s and
    // closed at 3.1 s shows that the second counts its own time.
    game.Wait(2.9);
    EXPECT_TRUE(OpenBubble());
    game.Wait(0.2);
    EXPECT_FALSE(OpenBubble());
}

TEST_F(RewardViewsTest, AChestComesToRestAfterPulsesAndShrinksAway) {
    auto& chest = Make<SmallRewardChest>("SmallRewardChest");
    // A scale other than 1 shows that the pulse is relative: its peak is 0.8 x 1.2 = 0.96.
    chest.Object().SetLocalScale(0.8f);
    for (int pulse = 0; pulse < 2; ++pulse) {
        (void)chest.AnimScaleUpDown();
        game.Wait(0.2);
        // The second pulse starts while the chest is still enlarged. Growing from there would give
        // 0.96 x 1.2, about 1.15, so the same 0.96 shows that both start from the resting size.
        EXPECT_NEAR(chest.Object().LocalScale().x, 0.96f, 0.01f);
    }
    game.Wait(0.3);
    EXPECT_FLOAT_EQ(chest.Object().LocalScale().x, 0.8f);
    const Task<> hiding = chest.AnimHide();
    game.Wait(0.5);
    EXPECT_TRUE(hiding.IsDone());
    EXPECT_FALSE(chest.IsActive());
}

}  // namespace

}  // namespace game
