/*
 * Lets pieces fall on small boards and checks where each comes to rest, round corners and past
 * portals, walls, panels, holes and camera areas. Pictures show the top row first, and y counts
 * from the bottom. Each entry of the falls table gives a picture, a prepare function that adds to
 * the board what the picture leaves out, and the picture to end with; the first test plays it with
 * animations of different length and wants the same end each time. The remaining tests clone a
 * running turn, run single states and move the camera.
 */
#include "board/model/controller/play_game_state.h"

#include "board/entities/paths/portals.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/shuffle.h"
#include "support/plain_game.h"
#include "support/slow_view.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

using Board = PlayGameController;

template <typename T, typename... Arguments>
void Put(Board& board, int x, int y, Arguments... arguments) {
    board.GetTile(x, y)->AddOrUpdateEntity(*board.Arena().Make<T>(arguments...));
}

// The pivot is the lower left tile: a 2 by 2 crate put at (0, 2) covers columns 0 and 1 and rows 2
// and 3.
void PutCrate(Board& board, int x, int y, int width, int height) {
    Crate& crate = *board.Arena().Make<Crate>(width, height);
    RectExtension::SetPivot(crate, *board.GetTile(x, y));
    board.GetTile(x, y)->AddOrUpdateEntity(crate);
}

void LetFall(Board& board, Direction direction, std::initializer_list<Coordinate> tiles) {
    for (const auto [x, y] : tiles)
        board.GetTile(x, y)->SetDropDirections({direction});
}

// One camera area for each range of rows.
void SetCameras(Board& board, std::initializer_list<MinMax> rows) {
    CameraParameter parameter;
    for (const MinMax range : rows) {
        CameraDetailParameter& area = parameter.cameraDetails.emplace_back();
        area.x = {0, board.Width() - 1};
        area.y = range;
    }
    board.GlobalSettings().push_back(board.Arena().Make<CameraGlobalSetting>());
    board.GlobalSettings().back()->SetParameter(&parameter);
}

class PlayGameStateTest : public testing::Test {
protected:
    PlayGameStateTest() {
        game->makeColorStrategy = [](Board&) { return std::make_unique<AlwaysNine>(); };
        // noShuffle is declared before game and so outlives it. A shuffle would move pieces away
        // from the places the tests expect.
        game->shuffleRule = &noShuffle;
    }
    // Every animation takes so many frames.
    bool Settle(SlowView& view, int animationFrames) {
        // Gives up after 1999 frames, so a board that never rests fails the test rather than
        // hanging it. animationFrames has to be at least 1 because it is a divisor; with 3 the
        // view finishes on frames 3, 6, 9 and so on.
        for (int frame = 1; frame < 2000; ++frame) {
            if (HeadlessPlay(*board).IsAtRest()) return true;
            board->Update();
            if (frame % animationFrames == 0) view.Finish();
        }
        return false;
    }

    ZeroShuffleRule noShuffle;
    std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>();
    std::unique_ptr<Board> board;
};

struct Fall {
    const char* name;
    std::vector<std::string_view> before;
    void (*prepare)(Board&);
    std::vector<std::string> after;
};

const std::vector<Fall> falls{
    {"sideways",
     {"C1.2."},
     [](Board& board) {
         LetFall(board, Direction::RIGHT, {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}});
     },
     {"C9912"}},
    {"round a corner",
     {"C##", "1##", "2.."},
     [](Board& board) {
         // The column above keeps falling down into (0, 0), where the new direction carries the
         // pieces to the right: 2 reaches x = 2 and 1 stops at x = 1.
         LetFall(board, Direction::RIGHT, {{0, 0}, {1, 0}, {2, 0}});
     },
     {"C##", "9##", "912"}},
    {"two streams take turns",
     {"12.34", "##.##", "##.##", "##.##"},
     [](Board& board) {
         // Both streams feed (2, 3) above a shaft of three tiles. They enter in turn as 2, 3, 1,
         // 4, so the shaft holds 2 at the bottom, 3 and 1 above it, and 4 waits at the top.
         LetFall(board, Direction::RIGHT, {{0, 3}, {1, 3}});
         LetFall(board, Direction::LEFT, {{3, 3}, {4, 3}});
     },
     {"..4..", "##1##", "##3##", "##2##"}},
    {"through a portal",
     {"C#.", "1#.", "2#."},
     [](Board& board) {
         Put<EntrancePortal>(board, 0, 0, Direction::DOWN, 7);
         Put<ExitPortal>(board, 2, 2, Direction::UP, 7);
     },
     {"C#9", "9#1", "9#2"}},
    {"not through portals of different pairs",
     {"1#.", "2#."},
     [](Board& board) {
         Put<EntrancePortal>(board, 0, 0, Direction::DOWN, 1);
         Put<ExitPortal>(board, 2, 1, Direction::UP, 2);
     },
     {"1#.", "2#."}},
    {"through a portal, past walls that are not in its way",
     {"#1", "##", ".#"},
     [](Board& board) {
         Put<EntrancePortal>(board, 1, 2, Direction::DOWN, 1);
         Put<ExitPortal>(board, 0, 0, Direction::UP, 1);
         // The walls close the upper and right edge of (0, 0), but a piece from a portal crosses
         // neither.
         Put<Thing>(board, 0, 0, EntityIndex::TOP_WALL, Layer::TOP_WALL);
         Put<Thing>(board, 0, 0, EntityIndex::RIGHT_WALL, Layer::RIGHT_WALL);
     },
     {"#.", "##", "1#"}},
    {"not through a wall",
     {"CC", "12", ".."},
     [](Board& board) { Put<Thing>(board, 0, 0, EntityIndex::TOP_WALL, Layer::TOP_WALL); },
     {"CC", "19", ".2"}},
    {"upward over panels",
     {".", "1", ".", "2"},
     [](Board& board) {
         for (int y = 0; y < 4; ++y) {
             Put<Thing>(board, 0, y, EntityIndex::REVERSE_GRAVITY_PANEL, Layer::PANEL, Rules(),
                        Trait::ReverseGravityPanel);
         }
     },
     {"1", "2", ".", "."}},
    {"not into the place of a hidden piece",
     {"CC", "12", "3."},
     [](Board& board) { board.GetTile(0, 0)->HideEntities(); },
     {"CC", "19", ".2"}},
    {"a crate as far as all of it can",
     {"CC", "12", "..", "..", "..", ".3"},
     [](Board& board) { PutCrate(board, 0, 2, 2, 2); },
     {"CC", "99", "12", "XX", "XX", ".3"}},
    {"a crate not onto a hidden piece",
     {"..", ".1"},
     [](Board& board) {
         // (1, 0) shows as empty in the expected picture, yet its hidden piece still takes the
         // room, so the crate stays up.
         PutCrate(board, 0, 1, 2, 1);
         board.GetTile(1, 0)->HideEntities();
     },
     {"XX", ".."}},
    {"a crate through holes",
     {"CC", "..", "||", "..", ".."},
     [](Board& board) { PutCrate(board, 0, 3, 2, 1); },
     {"CC", "99", "||", "99", "XX"}},
    {"into the camera from far above it",
     {"C", ".", ".", ".", ".", ".", ".", ".", "1"},
     [](Board& board) {
         // Only rows 0 and 1 are in view, while the C is in row 8. The pieces still fall through
         // the rows between, and all of them end up filled.
         SetCameras(board, {{0, 1}});
     },
     {"C", "9", "9", "9", "9", "9", "9", "9", "1"}},
};

TEST_F(PlayGameStateTest, PiecesFallTheSameWayHoweverLongItTakes) {
    for (const Fall& fall : falls) {
        for (const int animationFrames : {0, 1, 3}) {
            SCOPED_TRACE(testing::Message() << fall.name << ", " << animationFrames << " frames for a fall");
            SlowView view;
            if (animationFrames == 0) view.BeInstant();
            board = LoadBoard(game, fall.before, {.view = &view, .prepare = fall.prepare});
            board->StartGame();
            EXPECT_TRUE(Settle(view, std::max(animationFrames, 1)));
            EXPECT_THAT(Picture(*board), ElementsAreArray(fall.after));
            // The view ends with this round of the loop, so the board that points to it goes
            // first.
            board.reset();
        }
    }
}

TEST_F(PlayGameStateTest, ACopyTakenAtAnyMomentFinishesTheTurn) {
    SlowView view;
    board = LoadBoard(game, {"CC", "01", "..", "..", ".2"}, {.view = &view});
    board->StartGame();
    for (int frame = 1; !HeadlessPlay(*board).IsAtRest(); ++frame) {
        const std::unique_ptr<Board> copy = board->Clone();
        ASSERT_TRUE(HeadlessPlay(*copy).Settle()) << frame;
        EXPECT_THAT(Picture(*copy), ElementsAre("CC", "99", "99", "91", "02")) << frame;
        board->Update();
        if (frame % 2 == 0) view.Finish();
    }
}

TEST_F(PlayGameStateTest, DropEndsWhenThePiecesRestAndLeavesThemToBeMatched) {
    game->makeStates = [] {
        std::vector<std::unique_ptr<GameState>> states;
        states.push_back(std::make_unique<DropGameState>());
        states.push_back(std::make_unique<PlayGameState>());
        return states;
    };
    board = LoadBoard(game, {"12", "..", ".1", "#3"});
    // Only DROP and PLAY exist here, and nothing lies under the pushed state. CanPlay() turning
    // false within 20 frames shows that it has ended.
    const auto run = [&](GameStateIndex state) {
        board->PushState(state);
        for (int frame = 0; frame < 20; ++frame)
            board->Update();
        return !board->CanPlay();
    };
    EXPECT_TRUE(run(GameStateIndex::DROP));
    EXPECT_THAT(Picture(*board), ElementsAre("..", ".2", "11", "#3"));
    // DROP brought the 1s side by side and left them; PLAY clears them without a tap, and the 2
    // falls to y = 1.
    EXPECT_TRUE(run(GameStateIndex::PLAY));
    EXPECT_THAT(Picture(*board), ElementsAre("..", "..", ".2", "#3"));
}

TEST_F(PlayGameStateTest, EveryPlayBeginsWithEntitiesThatCanBeHit) {
    board = LoadBoard(game, {"00"});
    ASSERT_TRUE(HeadlessPlay(*board).Start());
    // As kinds do that count only once in a turn.
    board->GetTile(1)->Piece()->SetMatchState(MatchState::HIT);
    // Both 0s have to go, so the HIT left on the second is cleared when the play begins.
    ASSERT_TRUE(HeadlessPlay(*board).Tap(*board->GetTile(0)));
    EXPECT_THAT(Picture(*board), ElementsAre(".."));
}

TEST_F(PlayGameStateTest, OnlyWhatTheCameraShowsIsPlayed) {
    class BrokenCamera : public InstantView {
        engine::Task<> ChangeCameraAsync(const BoardArea&, bool) override {
            throw std::runtime_error("the camera broke");
            co_return;
        }
    } view;
    const auto prepare = [](Board& loading) { SetCameras(loading, {{0, 0}, {1, 2}}); };
    board = LoadBoard(game, {"22", "34", "01"}, {.view = &view, .prepare = prepare});
    HeadlessPlay play(*board);
    ASSERT_TRUE(play.Start());
    // Area 0 is the bottom row with two tiles. The pair of 2s lies in row 2, outside it, so there
    // is no move to offer and a tap up there is refused.
    EXPECT_EQ(board->PlayingTiles().size(), 2u);
    EXPECT_FALSE(board->GetBestInteraction());
    EXPECT_FALSE(play.Tap(*board->GetTile(0, 2)));
    EXPECT_FALSE(PlayTileExtension::CanSplashHit(*board, *board->GetTile(0, 1)));

    board->ChangeCamera(
        &board->GetGlobalSetting<CameraGlobalSetting>(GlobalSettingIndex::CAMERA)->Details()[1]);
    // The view throws on this move, but the playing tiles still switch to the four of rows 1 and
    // 2.
    board->Start(board->OnChangeCamera(*board->CreateCurrentCameraBoardArea(), true));
    EXPECT_EQ(board->PlayingTiles().size(), 4u) << "though its move could not be shown";
    EXPECT_EQ(board->Clone()->CreateCurrentCameraBoardArea(), board->CreateCurrentCameraBoardArea());
    EXPECT_TRUE(board->GetBestInteraction());
    EXPECT_TRUE(play.Tap(*board->GetTile(0, 2)));
}

}  // namespace
}  // namespace board
