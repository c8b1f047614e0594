/*
 * Drives touch handlers on the board of a PageStage and checks which tiles they pick. The fixture
 * stands in for the page as the listener of a booster and polls its handler once a frame, while
 * the screen lock keeps the page's own handler quiet. The editor tests reuse that stage but poll
 * their touch source by hand, one frame at a time, to see exactly which frame reports a tile. The
 * last test needs no board and only decodes textures.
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
    // Counts the use before the delay, so a test sees it while the tool is still on its way. The
    // failure comes after the half second, when the handler is already waiting for the tool.
    engine::Task<> UseBooster(CustomPlayGameView&, const board::Ability&,
                              std::vector<board::Tile*>) override {
        ++uses;
        co_await engine::Delay(0.5);
        if (toolFails) throw std::runtime_error("the tool is broken");
    }

    // The board is settled first, as the handler is to start on one that waits for a tap. The
    // ability is held by reference and must outlive every frame that is run afterwards.
    void Aim(TouchHandler::MoveKind moveKind, const board::Ability& ability) {
        ASSERT_TRUE(stage.Settle());
        ui::ScreenLock::SetIsLock(true);  // keeps the page's own handler out
        handler.emplace(stage.Board(), moveKind, stage.page->View(), *this);
        polling = stage.loop.On(engine::FramePhase::Update, [this, &ability] { handler->Update(&ability); });
    }
    void Tap(int x, int y) { stage.TapTile(*stage.Board().GetTile(x, y)); }

    // Rows are drawn from the top while y counts from the bottom: the creators are at y = 3, and
    // "1230" is y = 1, so (1, 1) holds the 2.
    PageStage stage{{"CCCC", "0123", "1230", "2200"}};
    // Declared after the stage and before the polling, so on destruction the polling ends first,
    // then the handler, and the board and view it refers to go last.
    std::optional<TouchHandler> handler;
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
    // The first tool is still under way, so this second target must be ignored.
    Tap(2, 1);
    EXPECT_EQ(uses, 1);
    EXPECT_EQ(stage.Board().GetTile(1, 1)->Piece(), target);

    // Longer than the tool's 0.5 seconds, so it has thrown by now. The piece must be gone all the
    // same, and Settle would fail if the input were still locked.
    stage.loop.RunFor(0.6);
    ASSERT_TRUE(stage.Settle());
    EXPECT_NE(stage.Board().GetTile(1, 1)->Piece(), target);
    EXPECT_EQ(stage.Board().UsedMove(), 0);
}

TEST_F(TouchHandlerTest, TheSwitchShowsItsPartnersAndTakesOnlyANeighbour) {
    const board::SwitchAbility ability;
    Aim(TouchHandler::MoveKind::Swap, ability);
    const auto partners = [this] { return stage.ShownCount("SwitchTarget"); };
    Tap(1, 1);
    // An inner tile has four neighbours; the corner (0, 0) below has two.
    EXPECT_EQ(partners(), 4);
    stage.loop.RunFor(0.4);
    stage.SaveScreen("hint_switch");
    // A second tap on the chosen tile takes the choice back.
    Tap(1, 1);
    EXPECT_EQ(partners(), 0);

    Tap(3, 2);
    // Not a neighbour of (3, 2), so it becomes the new choice instead of a partner, and the tool
    // isn't used.
    Tap(0, 0);
    EXPECT_EQ(partners(), 2);
    EXPECT_EQ(uses, 0);
    Tap(0, 1);
    EXPECT_EQ(uses, 1);
    EXPECT_EQ(partners(), 0);
    stage.loop.RunFor(0.6);
    ASSERT_TRUE(stage.Settle());
    EXPECT_THAT(stage.Differences(), testing::IsEmpty());
}

// Polls a touch source of its own on the page's board: the tiles that it reports in one frame, by index.
class EditorTouchTest : public TouchHandlerTest {
protected:
    EditorTouchTest() { ui::ScreenLock::SetIsLock(true); }

    engine::Vec2 Middle(int x, int y) const {
        return stage.page->View().GetTileView(*stage.Board().GetTile(x, y))->Object().WorldPosition().Flat();
    }
    // Runs one frame and asks the source once. No report and a report without tiles both come back
    // as an empty list.
    std::vector<int> Poll(board::InputHandler& touch) {
        stage.loop.RunFrame();
        std::vector<int> tiles;
        if (const std::optional<board::TouchData> report = touch.Update()) {
            for (const auto& object : report->selectedObjects)
                tiles.push_back(TouchHandler::GetTileIndexByObject(*object));
        }
        return tiles;
    }

    engine::Input& input = stage.scene.Input();
};

TEST_F(EditorTouchTest, ATapIsTheTileWhereASingleFingerLeaves) {
    ASSERT_TRUE(stage.Settle());
    CustomEditorTouch touch;
    const auto draw = [&](engine::Vec2 from, engine::Vec2 to) {
        input.TouchDown(0, from);
        EXPECT_THAT(Poll(touch), testing::IsEmpty());
        input.TouchUp(0, to);
        return Poll(touch);
    };
    // Where the finger leaves decides, not where it came down. Tiles are numbered row by row from
    // the bottom, four to a row: (2, 1) is 1 * 4 + 2 = 6.
    EXPECT_THAT(draw(Middle(1, 1), Middle(2, 1)), testing::ElementsAre(6));
    EXPECT_THAT(draw(Middle(1, 1), {0, -600}), testing::IsEmpty());
    // This finger stays down, so the next one is no longer single and its tap reports nothing.
    input.TouchDown(1, Middle(0, 0));
    EXPECT_THAT(draw(Middle(1, 1), Middle(1, 1)), testing::IsEmpty());
}

TEST_F(EditorTouchTest, TheEditorsHandlerReportsAPairOnceItsSecondTileIsSelected) {
    EditorTouch touch;
    // The frame of the press itself never reports; what it selected shows at the next poll.
    const auto press = [&](int x, int y) {
        input.TouchDown(0, Middle(x, y));
        EXPECT_THAT(Poll(touch), testing::IsEmpty());
    };
    const auto release = [&] {
        input.TouchUp(0, input.PointerPosition());
        return Poll(touch);
    };
    press(0, 0);
    EXPECT_THAT(release(), testing::ElementsAre(0));
    press(1, 0);
    EXPECT_THAT(Poll(touch), testing::ElementsAre(0, 1)) << "without a move";
    // Forgets the pair, so that the release which follows has nothing to report.
    touch.RemoveTouchInfo(EditorTouch::TOUCH_ID);
    EXPECT_THAT(release(), testing::IsEmpty());

    press(0, 1);
    input.TouchMove(0, Middle(1, 1));
    EXPECT_THAT(Poll(touch), testing::ElementsAre(4, 5));
    release();
    // The pair of 4 and 5 is still selected after the release; pressing 5 again leaves one.
    press(1, 1);
    EXPECT_EQ(touch.GetSelectedObjectCount(EditorTouch::TOUCH_ID), 1) << "a second press takes it back";
}

TEST(ArrowTexturesTest, AllSignsDecode) {
    // No PageStage is made here, so the test holds this itself, as the stage does in a member.
    const foundation::SingletonsEnd singletonsEnd;
    for (const auto& arrow : {ArrowTextures::UpTexture(), ArrowTextures::RightTexture(),
                              ArrowTextures::DownTexture(), ArrowTextures::LeftTexture()})
        EXPECT_EQ(arrow->Width(), 15);
    using Signs = ArrowTextures;
    for (const std::string_view icon :
         {Signs::UpRightIcon, Signs::UpLeftIcon, Signs::DownLeftIcon, Signs::DownRightIcon, Signs::XIcon,
          Signs::MirrorXIcon, Signs::MirrorYIcon, Signs::MirrorXYIcon, Signs::RotatedIcon, Signs::FixedIcon})
        EXPECT_EQ(Signs::Base64ToTexture(icon)->Width(), 15);
}

}  // namespace
}  // namespace game
