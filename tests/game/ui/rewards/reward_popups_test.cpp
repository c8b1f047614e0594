/*
 * Opens chests, a single reward, flying icons and a fade from the gallery, and checks each at
 * chosen moments of game time. Most tests press a gallery button, wait until a known point of the
 * animation, look, and tap the popup away. The waits are part of what is tested: they pin when a
 * sound starts, when a tap counts and when pooled items are back.
 */
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "game/ui/rewards/fade_out.h"
#include "game/ui/rewards/flying_reward_creator.h"
#include "game/ui/rewards/reward_chest_popup.h"
#include "game/ui/rewards/reward_drawer.h"
#include "resources/pool/pool.h"
#include "resources/sound/qj_sound_helper.h"
#include "support/driven_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;
using resources::Pool;
using resources::QJSoundHelper;
using testing::ElementsAre;
using testing::IsEmpty;
using ui::PopupManager;

class RewardPopupsTest : public testing::Test {
protected:
    static int ShownDrawers() {
        const auto drawers =
            PopupManager::CurrentPopup<ui::PopupHandler>()->Object().AllBelow<RewardDrawer>();
        // Counts by size, since a drawer may be in the popup's tree without being seen: at half
        // scale or less it is taken as not shown.
        return static_cast<int>(std::ranges::count_if(
            drawers, [](const RewardDrawer* drawer) { return drawer->Object().LocalScale().x > 0.5f; }));
    }
    // Needs a popup that already accepts a tap; 0.3 s later no popup may be left.
    void TapAway() {
        game.Tap({0, 0});
        game.Wait(0.3);
        EXPECT_THAT(game.Look().popups, IsEmpty());
    }

    program::DrivenGame game{{"--gallery", "Chests"}};
};

TEST_F(RewardPopupsTest, AChestLaysOutOneToTenRewards) {
    for (int count = 1; count <= 10; ++count) {
        game.Press(std::to_string(count));
        game.Wait(2.2);
        EXPECT_EQ(ShownDrawers(), count);
        game.SaveScreen("chest_" + std::to_string(count));
        TapAway();
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(RewardPopupsTest, EachChestOpensWithItsSound) {
    for (const auto& [button, sound] :
         {std::pair("Daily", "reward_open"), std::pair("Race", "chest_open2")}) {
        game.Press(button);
        game.Wait(0.45);
        EXPECT_TRUE(QJSoundHelper::IsPlaying("sfx_reward_chest_jump"));
        // The chest jumps first and opens later: at 0.45 s its own sound must still be silent, at
        // 0.85 s it must play.
        EXPECT_FALSE(QJSoundHelper::IsPlaying(sound));
        game.Wait(0.4);
        EXPECT_TRUE(QJSoundHelper::IsPlaying(sound));
        game.Wait(1.5);
        game.SaveScreen(std::string("chest_") + button);
        TapAway();
    }
}

TEST_F(RewardPopupsTest, AChestWithTooMuchOrNothingSaysSoAndStillCloses) {
    // Ten coins and a bomb make eleven rewards, one more than the chest lays out. The surplus
    // costs a warning and a drawer, yet the answer on closing still holds all eleven.
    std::vector rewards(10, RewardInfo::Coin(1));
    rewards.push_back(RewardInfo::Bomb(1));
    ui::AnyValue answer;
    const auto keep = [&answer](const ui::AnyValue& given) { answer = given; };
    PopupManager::Show("RewardChestPopup", RewardChestData(rewards), keep);
    game.Wait(2);
    EXPECT_EQ(ShownDrawers(), 10);
    EXPECT_EQ(game.Look().warnings, 1);
    TapAway();
    EXPECT_EQ(answer.Or<std::vector<RewardInfo>>(), rewards);

    // A string is no chest data. As answer still holds the eleven rewards from before, finding it
    // empty at the end proves that the callback ran again.
    PopupManager::Show("RewardChestPopup", "no chest", keep);
    game.Wait(1);
    EXPECT_EQ(game.Look().warnings, 2);
    TapAway();
    EXPECT_TRUE(answer.IsNone());
}

TEST_F(RewardPopupsTest, ASingleRewardTakesNoTapBeforeItHasBounced) {
    game.Press("Single");
    game.Wait(0.5);
    // This early tap must be ignored; had it closed the popup, the text expected 0.8 s later would
    // be missing.
    game.Tap({0, 0});
    EXPECT_FALSE(game.Look().Shows("Tap to continue"));
    game.Wait(0.8);
    EXPECT_TRUE(game.Look().Shows("Tap to continue"));
    game.SaveScreen("single_reward");
    TapAway();
    EXPECT_FALSE(game.Look().locked);
}

TEST_F(RewardPopupsTest, RewardsRiseFromTheirColumnsAndGoBackToThePool) {
    auto& creator = *game.Running().Scene().Root().GetBelow<FlyingRewardCreator>();
    const std::vector rewards{RewardInfo::Rocket(2), RewardInfo::InfiniteBomb(61),
                              RewardInfo::InfiniteHeart(59)};
    const auto start = [&] {
        return creator.CreateAndAnim(rewards, FlyingRewardCreator::StartHeight::Middle, {});
    };
    const Task<> replaced = start();
    game.Wait(0.4);
    // Starts over 0.4 s into the first run. The first task must then end, and its icons must be
    // gone, or more than three children would be found below.
    const Task<> run = start();
    game.Wait(0.75);
    EXPECT_TRUE(replaced.IsDone());
    std::vector<float> columns;
    for (const SceneObject* icon : creator.Object().Children())
        columns.push_back(icon->Rect()->AnchoredPosition().x);
    EXPECT_THAT(columns, ElementsAre(100, 300, 500));
    // Times are given in minutes: 61 becomes "1h 1m", while 59 has no hour and keeps a leading
    // space.
    EXPECT_THAT(game.Look().texts, testing::IsSupersetOf({"+2", "1h 1m", " 59m"}));
    game.SaveScreen("flying_rewards");
    game.Wait(1);
    EXPECT_TRUE(run.IsDone());
    EXPECT_THAT(Pool::GetUsingItems(FlyingReward::ItemName), IsEmpty());
}

TEST_F(RewardPopupsTest, TheFadeCoversTheScreenAndUncoversIt) {
    game.Press("Fade");
    game.Wait(1.55);
    ASSERT_TRUE(FadeOutHelper::IsShowing());
    // front() needs a list that isn't empty, which is why the line before asserts instead of
    // expecting.
    const SceneObject& fade = *Pool::GetUsingItems("fadeOut").front();
    EXPECT_EQ(fade.Get<Image>()->Opacity(), 1);
    EXPECT_EQ(fade.Rect()->Size().y, 1280);
    game.Wait(1.8);
    EXPECT_FALSE(FadeOutHelper::IsShowing());
    EXPECT_TRUE(game.Look().FindButton("Fade"));
}

}  // namespace
}  // namespace game
