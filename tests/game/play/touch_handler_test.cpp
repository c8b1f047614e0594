/*
 * Checks how a TouchHandler turns taps into the use of a booster or a switch, on a settled board
 * with the screen locked against the page's own handler. The fixture is the handler's listener: it
 * counts the uses and plays a tool that takes time and may fail. Since the handler is polled by
 * the stage's frame loop, each tap is handled within the frames that the tap itself runs. A
 * separate test decodes the arrow and icon textures.
 */
#include "game/play/touch/touch_handler.h"

#include "board/abilities/rearranging/switch_ability.h"
#include "engine/graphics/texture.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/play/touch/arrow_textures.h"
#include "game/views/play/custom_play_game_view.h"
#include "support/page_stage.h"
#include "ui/lock/screen_lock.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// A handler of its own on the page's board, whose tool takes half a second.
class TouchHandlerTest : public testing::Test, public IUseBoosterListener {
protected:
    // The count goes up before the wait and the exception comes after it, so a test can look at
    // the board in between.
    engine::Task<> UseBooster(CustomPlayGameView&, const board::Ability&,
                              std::vector<board::Tile*>) override {
        ++uses;
        co_await engine::Delay(0.5);
        if (toolFails) throw std::runtime_error("the tool is broken");
    }

    void Aim(TouchHandler::MoveKind moveKind, const board::Ability& ability) {
        ASSERT_TRUE(stage.Settle());
        ui::ScreenLock::SetIsLock(true);  // keeps the page's own handler out
        handler.emplace(stage.Board(), moveKind, stage.page->View(), *this);
        // Only a reference to the ability is kept, so it has to live as long as frames are run.
        // Aim must come before the first tap, since no handler exists until then.
        polling = stage.loop.On(engine::FramePhase::Update, [this, &ability] { handler->Update(&ability); });
    }
    void Tap(int x, int y) { stage.TapTile(*stage.Board().GetTile(x, y)); }

    PageStage stage{{"CCCC", "0123", "1230", "2200"}};
    std::optional<TouchHandler> handler;
    // Destroyed before the handler that it calls, being declared after it.
    engine::Subscription polling;
    int uses = 0;
    bool toolFails = false;
};

TEST_F(TouchHandlerTest, ABoosterStrikesOnceWhenItsToolDoesAndAFailureKeepsNoLock) {
    Aim(TouchHandler::MoveKind::Tap, *BoosterData::GetIngameBoosterAbility(BoosterType::HAMMER));
    toolFails = true;
    const board::Entity* const target = stage.Board().GetTile(1, 1)->Piece();
    Tap(1, 3);
    EXPECT_EQ(uses, 0) << "a creator is no target";
    Tap(1, 1);
    // Falls within the half second of the first tool and must not start another.
    Tap(2, 1);
    EXPECT_EQ(uses, 1);
    EXPECT_EQ(stage.Board().GetTile(1, 1)->Piece(), target);

    stage.loop.RunFor(0.6);
    ASSERT_TRUE(stage.Settle());
    // The tool failed, yet the booster did its work on the board, and without costing a move.
    EXPECT_NE(stage.Board().GetTile(1, 1)->Piece(), target);
    EXPECT_EQ(stage.Board().UsedMove(), 0);
}

TEST_F(TouchHandlerTest, TheSwitchShowsItsPartnersAndTakesOnlyANeighbour) {
    const board::SwitchAbility ability;
    Aim(TouchHandler::MoveKind::Swap, ability);
    const auto partners = [this] { return stage.ShownCount("SwitchTarget"); };
    Tap(1, 1);
    // One mark for each neighbour of an inner tile: left, right, above and below.
    EXPECT_EQ(partners(), 4);
    stage.loop.RunFor(0.4);
    stage.SaveScreen("hint_switch");
    Tap(1, 1);
    EXPECT_EQ(partners(), 0);

    Tap(3, 2);
    // Too far from (3, 2) to be swapped with it, so the choice moves here, where a corner has two
    // neighbours.
    Tap(0, 0);
    EXPECT_EQ(partners(), 2);
    EXPECT_EQ(uses, 0);
    // Directly above the chosen corner, so this tap completes the pair and the marks go at once,
    // before the tool is done.
    Tap(0, 1);
    EXPECT_EQ(uses, 1);
    EXPECT_EQ(partners(), 0);
    stage.loop.RunFor(0.6);
    ASSERT_TRUE(stage.Settle());
    EXPECT_THAT(stage.Differences(), testing::IsEmpty());
}

TEST(ArrowTexturesTest, AllSignsDecode) {
    const foundation::SingletonsEnd singletonsEnd;
    for (const auto& arrow : {ArrowTextures::UpTexture(), ArrowTextures::RightTexture(),
                              ArrowTextures::DownTexture(), ArrowTextures::LeftTexture()})
        EXPECT_EQ(arrow->Width(), 15);
    using Signs = ArrowTextures;
    // The icons are kept as Base64 text, so each is decoded here; a width of 15 shows that a
    // picture came out of it.
    for (const std::string_view icon :
         {Signs::UpRightIcon, Signs::UpLeftIcon, Signs::DownLeftIcon, Signs::DownRightIcon, Signs::XIcon,
          Signs::MirrorXIcon, Signs::MirrorYIcon, Signs::MirrorXYIcon, Signs::RotatedIcon, Signs::FixedIcon})
        EXPECT_EQ(Signs::Base64ToTexture(icon)->Width(), 15);
}

}  // namespace
}  // namespace game
