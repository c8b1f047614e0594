/*
 * Calls the play view directly, as the board would, and checks which pooled objects appear, where
 * they start and whether all are given back. The fixture settles one fixed board first, and a
 * second reading of the used objects shows what was left behind. The later tests work on whole
 * levels: they replace the mask, shuffle, restart in the middle of a turn, tap hastily and compare
 * the shown play with one that has no view.
 */
#include "board/model/controller/headless_play.h"
#include "board/model/grid/normal_piece.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/mission.h"
#include "board/view/mask_generator.h"
#include "engine/core/files.h"
#include "engine/device/vibrator.h"
#include "engine/graphics/texture.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/progress/level_download_helper.h"
#include "game/ui/widgets/setting_manager.h"
#include "game/views/play/custom_play_game_view.h"
#include "resources/pool/pool.h"
#include "support/folders.h"
#include "support/page_stage.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using board::Tile;
using resources::Pool;
using testing::ElementsAre;
using testing::IsEmpty;

// Rows run from top to bottom, while y counts from the bottom. The five 0s are thus the row with y
// 1, and the H is at (4, 2).
const std::vector<std::string_view> groupOfFive{"CCCCC", "1234H", "00000", "21312"};

class PlayViewTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(stage.Settle()); }
    Tile& At(int x, int y) const { return *stage.Board().GetTile(x, y); }

    PageStage stage{groupOfFive, {.wanted = board::ColorIndex(0)}};
    // Refers into the page of the stage above, so the stage must be made first.
    CustomPlayGameView& view = stage.page->View();
};

TEST_F(PlayViewTest, TheBoardStandsStillUntilTheLastOfTwoGroupsHasComeTogether) {
    const std::vector<Tile*> others{&At(1, 1), &At(2, 1), &At(3, 1), &At(4, 1)};
    view.OnMatch(At(0, 1), others);
    stage.loop.RunFor(0.2);
    // The second group starts 0.2 seconds after the first. At 0.4 seconds it is only half that old
    // and still holds the board, and at 0.6 seconds both are done. The pause must end with the
    // last one, not with whichever is done first.
    view.OnMatch(At(0, 1), others);
    stage.loop.RunFor(0.2);
    EXPECT_TRUE(stage.Board().IsPaused());
    stage.loop.RunFor(0.2);
    EXPECT_FALSE(stage.Board().IsPaused());
    EXPECT_FALSE(stage.Board().IsLockedInput());
}

TEST_F(PlayViewTest, WhatAGroupHasCollectedSetsOutWhereItCameTogether) {
    // Starts a flight and reads the position of the newest child before any frame runs, so the
    // result is the place where the flight begins.
    const auto startOfFlight = [this](int x, int y) {
        const engine::Task<> flight =
            view.OnCollectEntity(At(x, y), *At(3, 0).Piece(), At(0, 0), *At(0, 0).Piece(), 0, 1);
        return view.CameraOffset().Children().back()->LocalPosition().Flat();
    };
    stage.TapTile(At(1, 1));
    EXPECT_EQ(startOfFlight(3, 0), view.GetTilePosition(At(3, 0)).Flat()) << "a splash";
    // (3, 1) belongs to the tapped group, so its flight begins at the tapped tile (1, 1), and does
    // so again for a second collector. (3, 0) is outside the group and starts from its own place.
    // Once the turn has settled the meeting place is forgotten, and (2, 1) starts from itself.
    EXPECT_EQ(startOfFlight(3, 1), view.GetTilePosition(At(1, 1)).Flat());
    EXPECT_EQ(startOfFlight(3, 1), view.GetTilePosition(At(1, 1)).Flat()) << "to a second collector";
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(startOfFlight(2, 1), view.GetTilePosition(At(2, 1)).Flat()) << "a hammer";
}

TEST_F(PlayViewTest, AnItemThatCannotFlyIsCountedAndHoldsNothingUp) {
    board::Mission& mission = *stage.Board().Missions()[0];
    // No template draws the framework's own cube.
    mission.SetMissionEntity(stage.Board().Arena().Make<board::NormalPiece>(board::ColorIndex(2)));
    const board::MissionView& goal = *view.GetMissionView(mission);
    view.OnAchieveMission(mission, &At(0, 0), At(0, 0).Piece());
    // No time is run after the call, so these zeros mean that no flight was begun that the goal
    // would have to wait for.
    EXPECT_EQ(view.GetMissionAnimatorCount(), 0);
    EXPECT_EQ(goal.GetMissionCounterCount(), 0);
}

TEST_F(PlayViewTest, WarnsOnlyWhenTheMovesFallToFive) {
    const struct {
        int from, to;
        bool warns;
    } cases[] = {{6, 5, true}, {7, 5, true}, {6, 4, false}, {2, 5, false}};
    for (const auto& [from, to, warns] : cases) {
        stage.Board().SetAllowedMove(from);
        // Lets a warning from the case before leave the pool. It would otherwise be counted in
        // this one.
        stage.loop.RunFor(2);
        stage.Board().SetAllowedMove(to);
        EXPECT_EQ(Pool::GetUsingItems("Last5Moves").size(), warns ? 1u : 0u) << from << " to " << to;
    }
}

TEST_F(PlayViewTest, TheBasketThrowsItsBoostersAndEventsLeaveTheirMarks) {
    engine::Window window(engine::Display::InMemory(720, 1280), stage.scene, engine::Redraw::OnRequest);
    std::filesystem::create_directories(BuildFolder() / "screens");
    const size_t atRest = stage.UsedObjects();
    const std::vector<Tile*> tiles{&At(0, 0), &At(4, 0)};
    // The same piece twice, one for each of the two tiles.
    const std::vector<board::Entity*> boosters(2, At(4, 2).Piece());
    const engine::Task<> thrown = stage.Board().CreatePicnicBasketBooster(tiles, boosters);
    view.CreateZazoviZarerEffect(At(0, 1));
    At(2, 0).Piece()->As<CustomNormalPiece>()->SetIsVuzezAriro(true);
    view.OnUpdateEntity(At(2, 0), At(2, 0).Piece());
    stage.loop.RunFor(0.5);
    view.CreateVuzezAriroEffect(At(4, 1));
    stage.loop.RunFor(0.42);
    // At 0.92 seconds the two thrown boosters are in the air, and with the one that stands at (4,
    // 2) that makes three.
    EXPECT_EQ(Pool::GetUsingItems("CustomLinePiece").size(), 3u);
    EXPECT_TRUE(window.SavePicture(BuildFolder() / "screens/play_events.png"));
    stage.loop.RunFor(0.5);
    EXPECT_TRUE(thrown.IsDone());
    stage.loop.RunFor(1);
    EXPECT_EQ(stage.UsedObjects(), atRest);
}

TEST_F(PlayViewTest, ABoosterThatIsSentFliesAsATrailAndIsFeltWhenItAppears) {
    engine::DesktopVibrator motor;
    ASSERT_TRUE(SettingManager::ToggleHapticSetting());
    const engine::Task<> sent = view.OnSendBooster(At(4, 2), 0.4);
    EXPECT_EQ(Pool::GetUsingItems("MoveTrail").size(), 1u);
    stage.loop.RunFor(0.5);
    ASSERT_TRUE(sent.IsDone());
    // Empties what the motor has gathered so far, so that the one pulse below comes from the
    // booster's appearance and not from its flight.
    motor.Take();
    const engine::Task<> shown =
        view.OnCreateBooster(At(4, 2), *At(4, 2).Piece(), nullptr, board::CreateBoosterReason::BONUS_TIME);
    EXPECT_EQ(motor.Take().size(), 1u);
}

TEST_F(PlayViewTest, SwappedCubesChangePlacesBehindASwipeAndARecolouredOneIsRedrawn) {
    const size_t atRest = stage.UsedObjects();
    // Tasks are held in variables until the end, so that both motions can run on and be asked
    // whether they are done.
    const engine::Task<> swap =
        board::InteractionHelper::SwapAsync(stage.Board(), At(0, 0), At(1, 0), board::SwapReason::CLIMBER);
    ASSERT_EQ(Pool::GetUsingItems("BlockSwipe").size(), 1u);
    // The two tiles lie side by side, and for that the swipe is turned by a quarter.
    EXPECT_EQ(Pool::GetUsingItems("BlockSwipe")[0]->LocalAngles().z, 90);
    // Changes the colour in the board's data. The view redraws the cube through OnChangeColor
    // below, and without that the comparison of board and screen would find a difference.
    At(4, 0).Piece()->As<board::IColor>()->SetColor(board::ColorIndex(4));
    const engine::Task<> recoloured = view.OnChangeColor(At(4, 0), *At(4, 0).Piece());
    stage.loop.RunFor(2);
    EXPECT_TRUE(swap.IsDone() && recoloured.IsDone());
    EXPECT_THAT(stage.Differences(), IsEmpty());
    EXPECT_EQ(stage.UsedObjects(), atRest);
}

TEST_F(PlayViewTest, AShakeGivesWayToTheNextAndEndsAtRest) {
    view.ShakeBoard();
    stage.loop.RunFor(0.1);
    // Comes while the first shake has the board off its place. If the second took that as its
    // rest, or the first still ended on its own, the board would not come back exactly to
    // restPosition.
    view.ShakeBoardTornado();
    stage.loop.RunFor(0.7);
    // 0.7 seconds into the second shake the board is still off its place, and at 1.5 seconds it
    // has to be back.
    EXPECT_NE(view.Object().LocalPosition(), CustomPlayGameView::restPosition);
    stage.loop.RunFor(0.8);
    EXPECT_EQ(view.Object().LocalPosition(), CustomPlayGameView::restPosition);
}

TEST_F(PlayViewTest, ARainbowShowsItsColourOrAllOfThem) {
    // Gives the names of the pictures that a flying rainbow of this colour shows, in the order of
    // its parts. Only active parts are asked for, so those that are hidden for this colour don't
    // appear.
    const auto partsOf = [this](board::ColorIndex color) {
        CustomRainbowPiece rainbow(color);
        const board::ViewHolder shown = view.CreateFlyingView(rainbow, At(2, 2));
        std::vector<std::string> names;
        for (const auto* part : shown->Object().AllBelow<engine::SpriteDrawer>(engine::Search::Active))
            names.push_back(part->Shown()->name);
        stage.loop.RunFrame();
        return names;
    };
    EXPECT_THAT(partsOf(board::ColorIndex::RANDOM), ElementsAre("special_halo", "block_rainbow"));
    for (int color = 0; color < 6; ++color) {
        // The colour's number picks a letter, so 3 gives b and the parts are called rainbow_b01,
        // rainbow_b04 and so on.
        const std::string base = fmt::format("rainbow_{}", "rygbpo"[color]);
        EXPECT_THAT(partsOf(board::ColorIndex(color)),
                    ElementsAre("special_halo", base + "01", base + "04", base + "02", base + "03"));
    }
}

TEST(LevelMaskTest, OneThatWasDrawnIsUsedAndADamagedOneIsNot) {
    PageStage stage(1);
    std::string png = board::MaskGenerator::CreateMaskTexture(0, 120, 120, 1, 1, {true},
                                                              board::MaskGenerator::Corners::Rounded)
                          ->ToPng();
    // Holds png by reference, so a later change of it changes what is loaded. The number in the
    // file name is one above the level index, 2 for index 1, and other paths are read from the
    // resources as usual.
    LevelDownloadHelper::SetAssetLoader([&png](const std::string&, const std::string& path) {
        return path.ends_with("/2_mask.png") ? png : engine::ReadFile(engine::Resources::Root() / path);
    });
    stage.Start({.levelIndex = 1});
    ASSERT_TRUE(stage.Settle());
    stage.SaveScreen("play_drawn_mask");
    EXPECT_EQ(stage.page->View().CreateMaskSprite(0)->name, "level mask");
    // These bytes are no picture. The view asks for the mask again on the next call and falls back
    // to the one made from the board.
    png = "crumbs";
    EXPECT_EQ(stage.page->View().CreateMaskSprite(0)->name, "board mask");
}

TEST(ShuffleTest, CubesCrossHolesInSightAndComeToRestOnTheBoard) {
    // No two equal cubes touch, so there is no move and the board shuffles without a tap. The hole
    // is in the middle of the second row from below.
    PageStage stage({"CCC", "012", "1|0", "201"});
    // Cubes on their way are drawn above the board, and the comparison reports that as a
    // difference. Here it is the sign that they can be seen crossing the hole. After Settle no
    // such report may be left.
    const auto isLifted = [&] {
        return std::ranges::count_if(stage.Differences(), [](const std::string& difference) {
                   return difference.ends_with("is drawn over the board");
               }) > 0;
    };
    EXPECT_TRUE(stage.loop.RunUntil(isLifted, 3));
    ASSERT_TRUE(stage.Settle());
    EXPECT_THAT(stage.Differences(), IsEmpty());
}

// Showcases, chocolate, gelato cups, kettles and dispensers all throw or spread something.
TEST(RestartTest, InTheMiddleOfATurnLeavesNothingBehind) {
    PageStage stage(0);
    // A fixed seed, so the restarts fall on the same moments in every run.
    engine::Random chance(1);
    for (const int level : {48, 60, 66, 90, 93}) {
        // The list holds level numbers, which start at 1, while the index starts at 0.
        stage.Start({.levelIndex = level - 1});
        ASSERT_TRUE(stage.Settle());
        const size_t atRest = stage.UsedObjects();
        for (int taps = 2; taps <= 6; taps += 2) {
            // Each tap waits for the turn before it, but nothing waits for the last one. The
            // replay then comes up to a second into that turn.
            for (int tap = 0; tap < taps; ++tap)
                ASSERT_TRUE(stage.Settle() && stage.TapBestTile());
            stage.loop.RunFor(chance.NextDouble());
            stage.page->ReplayGame();
            ASSERT_TRUE(stage.Settle());
            EXPECT_THAT(stage.Differences(), IsEmpty()) << "level " << level;
            EXPECT_EQ(stage.UsedObjects(), atRest) << "level " << level << " after " << taps << " taps";
        }
    }
}

// Taps come while cubes fall, bounce, merge and are pushed, on groups and on single ones.
TEST(HastyPlayerTest, LeavesEverythingInItsPlace) {
    PageStage stage(0);
    engine::Random finger(1);
    // These are indexes and go to Start as they are.
    for (const int level : {3, 8, 14}) {
        SCOPED_TRACE(level);
        stage.Start({.levelIndex = level});
        ASSERT_TRUE(stage.Settle());
        const auto tiles = stage.Board().PlayingTiles();
        // Stops with one move left, so the play can't end for want of moves while the taps go on.
        // Up to 60 taps, at most 0.1 seconds of waiting after each, often fall into a turn that is
        // still going on.
        for (int tap = 0; tap < 60 && stage.Board().AllowedMove() > 1; ++tap) {
            stage.TapTile(*tiles[static_cast<size_t>(finger.Next(0, static_cast<int>(tiles.size())))]);
            stage.loop.RunFor(finger.NextDouble() * 0.1);
        }
        ASSERT_TRUE(stage.Settle());
        EXPECT_THAT(stage.Differences(), IsEmpty());
    }
}

// It would not be if a view drew from the play's chance.
// Only taps on cubes are compared. A special piece frees its tiles one after the other on the screen and all
// at once without it, so the same new colours fall into other columns.
TEST(ShownPlayTest, TapsOnCubesPlayAsTheyDoWithoutAScreen) {
    PageStage stage(1);
    for (int seed = 1; seed <= 3; ++seed) {
        stage.Start({.levelIndex = 1, .seed = seed});
        ASSERT_TRUE(stage.Settle());
        // Cloned when the board has settled and before the first tap, so both plays go on from the
        // same cubes and the same chance.
        const std::unique_ptr<board::PlayGameController> unseen = stage.Board().Clone();
        board::HeadlessPlay play(*unseen);
        for (int turn = 0; turn < 4; ++turn) {
            const auto& tiles = stage.Board().Tiles();
            // Looks for a normal cube with at least one neighbour of its colour, as a single one
            // would be no move. Special pieces are passed over.
            const auto cube = std::ranges::find_if(tiles, [](Tile* tile) {
                const auto& group = tile->CachedColorConnectedTiles();
                return tile->Piece() && tile->Piece()->Index() == board::EntityIndex::NORMAL_PIECE && group &&
                       group->size() > 1;
            });
            ASSERT_NE(cube, tiles.end());
            stage.TapTile(**cube);
            ASSERT_TRUE(stage.Settle());
            // The clone has tiles of its own, so the one to tap is looked up by index and not by
            // pointer.
            ASSERT_TRUE(play.Tap(*unseen->GetTile((*cube)->Index())));
            // Ends the test at the first difference. Later turns build on this board and would
            // differ as well.
            ASSERT_EQ(board::Picture(stage.Board()), board::Picture(*unseen))
                << "seed " << seed << ", turn " << turn;
        }
    }
}

}  // namespace
}  // namespace game
