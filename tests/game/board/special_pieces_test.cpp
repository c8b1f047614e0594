/*
 * Checks what the special pieces do: which group of cubes leaves which piece, what each one clears
 * alone or merged, and how they behave when struck or covered while others fire. Most tests start
 * from a chequered board, on which no two cubes of a colour touch, put a few pieces on it and tap
 * one. The broken tiles are then compared with a picture worked out from a rule. Several tests
 * repeat this with slow animations, since timing must not change the outcome.
 */
#include "board/model/controller/play_tile_extension.h"
#include "game/board/match/custom_match_conditions.h"
#include "support/game_play.h"
#include "support/test_kinds.h"

#include <algorithm>
#include <functional>

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using board::EntityIndex;

constexpr int boardSize = 11;

struct Place {
    const char* name;
    int x, y;
};
// The edge and the corner cut the shapes off, and the middle leaves them whole.
const std::vector<Place> places{{"the middle", 5, 5}, {"the edge", 10, 4}, {"the corner", 0, 0}};

// Cubes of two colours that touch none of their own.
std::vector<std::string> Chequered() {
    std::vector<std::string> picture;
    for (int row = 0; row < boardSize; ++row)
        picture.push_back(row % 2 == 0 ? "12121212121" : "21212121212");
    return picture;
}

char& At(std::vector<std::string>& picture, int x, int y) {
    // The picture has its top row first and y counts upwards, so (0, 0) is the first symbol of row
    // 10.
    return picture[static_cast<size_t>(boardSize - 1 - y)][static_cast<size_t>(x)];
}

// The second piece stands on the side where there is room.
int Neighbour(int x) {
    // Column 0 has nothing to its left, so there the second piece goes to the right; for column 10
    // it is 9.
    return x == 0 ? 1 : x - 1;
}

}  // namespace

TEST(SpecialPiecesTest, EachGroupSizeLeavesItsPiece) {
    // The sizes lie on both sides of each step: up to 4 cubes leave nothing, 5 a fly-away, 6 and 7
    // a line, 8 a bomb, and 9 or more a rainbow.
    const std::vector<std::pair<int, EntityIndex>> sizes{
        {2, EntityIndex::NONE},          {4, EntityIndex::NONE},          {5, EntityIndex::FLY_AWAY_PIECE},
        {6, EntityIndex::LINE_PIECE},    {7, EntityIndex::LINE_PIECE},    {8, EntityIndex::BOMB_PIECE},
        {9, EntityIndex::RAINBOW_PIECE}, {14, EntityIndex::RAINBOW_PIECE}};
    for (const Place& place : places) {
        for (const auto& [size, expected] : sizes) {
            SCOPED_TRACE(fmt::format("{} cubes in {}", size, place.name));
            std::vector<std::string> picture = Chequered();
            // A block three cubes wide that holds the place.
            for (int cube = 0; cube < size; ++cube) {
                // The block grows away from the nearer side and upwards. For 8 cubes at the edge
                // (10, 4) it fills columns 10 to 8 in rows 4 and 5, then (10, 6) and (9, 6).
                const int side = place.x < boardSize / 2 ? 1 : -1;
                At(picture, place.x + side * (cube % 3), place.y + cube / 3) = '0';
            }
            GamePlay game({picture.begin(), picture.end()});

            ASSERT_TRUE(game.Tap(place.x, place.y));

            // Exactly the block bursts, so none of the other cubes was drawn in.
            EXPECT_EQ(game.view.CountBroken(EntityIndex::NORMAL_PIECE), size);
            if (expected == EntityIndex::NONE) {
                EXPECT_TRUE(game.view.made.empty());
            } else {
                ASSERT_EQ(game.view.made.size(), 1u);
                EXPECT_EQ(game.view.made[0].kind, expected);
                // The new piece appears on the tapped tile, wherever in the block that is.
                EXPECT_EQ(game.view.made[0].tile, game.board->GetTile(place.x, place.y));
            }
            EXPECT_EQ(game.board->AllowedMove(), 29);
        }
    }
}

// What a tapped piece clears, alone or merged with the one beside it, however long that takes to show.
TEST(SpecialPiecesTest, FireTheirShapes) {
    struct Case {
        std::string_view pieces;
        std::function<bool(int, int)> isHit;  // by the distance from the tapped tile
    };
    const auto isCross = [](int x, int y) { return x == 0 || y == 0; };
    const auto isWideCross = [](int x, int y) { return std::abs(x) <= 1 || std::abs(y) <= 1; };
    const auto isSquare = [](int range) {
        // The range is copied into the inner function, which outlives the call that made it.
        return [range](int x, int y) { return std::abs(x) <= range && std::abs(y) <= range; };
    };
    // Two line pieces make a cross whichever way they lie. The shapes are centred on the tapped
    // piece, and the one beside it adds only its kind.
    const std::vector<Case> cases{
        {"H", [](int, int y) { return y == 0; }},
        {"V", [](int x, int) { return x == 0; }},
        {"B", isSquare(2)},
        {"HH", isCross},
        {"VH", isCross},
        {"VV", isCross},
        {"HB", isWideCross},
        {"BV", isWideCross},
        {"BB", isSquare(4)},
        {"ab", [](int, int) { return true; }},
    };
    for (const Place& place : places) {
        for (const Case& test : cases) {
            SCOPED_TRACE(fmt::format("{} in {}", test.pieces, place.name));
            std::vector<std::string> picture = Chequered();
            At(picture, place.x, place.y) = test.pieces[0];
            if (test.pieces.size() > 1) At(picture, Neighbour(place.x), place.y) = test.pieces[1];
            std::vector<std::string> expected(boardSize, std::string(boardSize, '.'));
            for (int y = 0; y < boardSize; ++y) {
                for (int x = 0; x < boardSize; ++x) {
                    // Only tiles of the board are visited, which cuts the shape at the border. A
                    // bomb in the corner (0, 0) keeps 3 x 3 = 9 of its 25 tiles.
                    if (test.isHit(x - place.x, y - place.y)) At(expected, x, y) = 'x';
                }
            }
            // Both lags are held against the same picture, as slow effects may neither add a tile
            // nor lose one.
            for (const double lag : {0.0, 1.0}) {
                GamePlay game({picture.begin(), picture.end()});
                game.view.lag = lag;

                ASSERT_TRUE(game.Tap(place.x, place.y));

                EXPECT_EQ(game.BrokenPicture(), expected) << "with a lag of " << lag;
                EXPECT_EQ(game.board->AllowedMove(), 29);
            }
        }
    }
}

// The wanted cube is alone of its colour, far from where they take off.
TEST(SpecialPiecesTest, FlyAwaysSeekWhatTheLevelNeeds) {
    struct Case {
        std::string_view pieces;
        std::function<bool(int, int)> isHit;  // by the distance from the wanted cube
    };
    const std::vector<Case> cases{
        {"F", [](int x, int y) { return std::abs(x) + std::abs(y) <= 1; }},
        {"FH", [](int, int y) { return y == 0; }},
        {"VF", [](int x, int) { return x == 0; }},
        {"BF", [](int x, int y) { return std::abs(x) <= 2 && std::abs(y) <= 2; }},
    };
    for (const Place& target : places) {
        for (const Case& test : cases) {
            SCOPED_TRACE(fmt::format("{} to {}", test.pieces, target.name));
            constexpr int startX = 2, startY = 7;
            std::vector<std::string> picture = Chequered();
            std::vector<std::string> expected(boardSize, std::string(boardSize, '.'));
            // The pieces break on their own tiles, (2, 7) and for a pair also (3, 7). Nothing
            // round the start is expected, because the shape belongs to the landing place.
            for (int piece = 0; piece < static_cast<int>(test.pieces.size()); ++piece) {
                At(picture, startX + piece, startY) = test.pieces[static_cast<size_t>(piece)];
                At(expected, startX + piece, startY) = 'x';
            }
            // No other cube has this colour and the goal asks for one of it, so there is a single
            // tile worth flying to.
            At(picture, target.x, target.y) = '3';
            for (int y = 0; y < boardSize; ++y) {
                for (int x = 0; x < boardSize; ++x) {
                    // Adds to the starting tiles. For "BF" and the middle the square covers
                    // columns 3 to 7 and rows 3 to 7, and so takes in (3, 7) again.
                    if (test.isHit(x - target.x, y - target.y)) At(expected, x, y) = 'x';
                }
            }
            GamePlay game({picture.begin(), picture.end()}, {.goal = 1, .wanted = board::ColorIndex(3)});

            ASSERT_TRUE(game.Tap(startX, startY));

            EXPECT_EQ(game.BrokenPicture(), expected);
            EXPECT_TRUE(game.play.HasWon());
        }
    }
}

TEST(SpecialPiecesTest, TwoFlyAwaysSendThree) {
    for (const Place& place : places) {
        SCOPED_TRACE(place.name);
        std::vector<std::string> picture = Chequered();
        At(picture, place.x, place.y) = At(picture, Neighbour(place.x), place.y) = 'F';
        GamePlay game({picture.begin(), picture.end()});

        ASSERT_TRUE(game.Tap(place.x, place.y));

        // The merge sends one more than the two that went into it, yet only those two count as
        // broken.
        EXPECT_EQ(game.view.flights, 3);
        EXPECT_EQ(game.view.CountBroken(EntityIndex::FLY_AWAY_PIECE), 2);
    }
}

TEST(SpecialPiecesTest, RainbowsClearOrTurnTheCubesOfTheirColour) {
    struct Case {
        std::string_view pieces;
        EntityIndex made;  // of each cube of the colour, and of the merged pieces
    };
    const std::vector<Case> cases{{"d", EntityIndex::NONE},
                                  {"dF", EntityIndex::FLY_AWAY_PIECE},
                                  {"Hd", EntityIndex::LINE_PIECE},
                                  {"dB", EntityIndex::BOMB_PIECE}};
    for (const Place& place : places) {
        for (const Case& test : cases) {
            SCOPED_TRACE(fmt::format("{} in {}", test.pieces, place.name));
            std::vector<std::string> picture = Chequered();
            At(picture, place.x, place.y) = test.pieces[0];
            if (test.pieces.size() > 1) At(picture, Neighbour(place.x), place.y) = test.pieces[1];
            // The three cubes of the rainbow's colour. None of them stands on a tapped place or on
            // the one beside it.
            for (const auto& [x, y] : {std::pair(3, 9), {8, 8}, {5, 0}})
                At(picture, x, y) = '3';
            GamePlay game({picture.begin(), picture.end()});

            ASSERT_TRUE(game.Tap(place.x, place.y));

            if (test.made == EntityIndex::NONE) {
                // The rainbow itself and its three cubes.
                EXPECT_EQ(game.view.broken.size(), 4u);
            } else {
                // The merged one of that kind goes, and comes back as one of the five that fire.
                EXPECT_EQ(game.view.CountBroken(test.made), 5 + 1);
            }
            // No cube of the colour may be left, whether it was cleared or turned.
            EXPECT_EQ(std::ranges::count_if(game.board->Tiles(),
                                            [](const board::Tile* tile) {
                                                return tile->Piece() &&
                                                       tile->Piece()->GetColor() == board::ColorIndex(3);
                                            }),
                      0);
        }
    }
}

// However long the beams and each change of a cube take, the rainbow leaves every lock as it found it.
TEST(SpecialPiecesTest, SlowRainbowsLetGoOfTheirTilesOnce) {
    // Reports the rainbow's own tile after the last beam, as the screen does.
    class BeamView final : public NotingView {
        engine::Task<> OnPrepareAbility(board::Ability& ability, std::span<board::Tile* const> targets,
                                        std::span<board::Tile* const> affected,
                                        board::TileCallback onTileComplete) override {
            std::vector<board::Tile*> reported(affected.begin(), affected.end());
            reported.push_back(targets[0]);
            return NotingView::OnPrepareAbility(ability, targets, reported, std::move(onTileComplete));
        }
    };
    for (const std::string_view pieces : {"d1", "dF", "Hd", "dB"}) {
        SCOPED_TRACE(pieces);
        std::vector<std::string> picture = Chequered();
        At(picture, 0, 0) = pieces[0];
        At(picture, 1, 0) = pieces[1];
        At(picture, 3, 9) = At(picture, 8, 8) = '3';
        BeamView view;
        view.lag = 2;
        GamePlay game({picture.begin(), picture.end()},
                      {.goal = 2, .wanted = board::ColorIndex(3), .view = &view});
        // The tap is only handed in and not waited for, because the lock below has to be set while
        // the rainbow is still at work.
        game.board->HandleUserInput(game.board->GetTile(0, 0)->AsSpan());
        // Whoever lets go once too often takes this one away.
        const board::TileLock strangers(*game.board->GetTile(0, 0), board::TileLock::Kind::Drop);
        // Long enough for several steps of 2 seconds one after another.
        game.RunFor(20);

        // The goal is the two cubes of colour 3, so turned cubes count for it as well as cleared
        // ones.
        EXPECT_TRUE(game.board->IsMissionCompleted());
        EXPECT_FALSE(game.board->HasRunningTasks() || game.board->IsLockedInput());
        for (const board::Tile* tile : game.board->Tiles()) {
            EXPECT_EQ(tile->GetLockCount(), 0);
            // Only the corner may still be locked, by the lock taken above. False there would mean
            // that the rainbow gave back more than it had taken.
            EXPECT_EQ(tile->IsLockedDrop(), tile->Index() == 0);
            // A special piece that still stands here was made or merged but did not fire.
            EXPECT_FALSE(tile->Piece() && tile->Piece()->Index() != EntityIndex::NORMAL_PIECE);
        }
    }
}

TEST(SpecialPiecesTest, RainbowThatIsHitTwiceFiresOnce) {
    class CountingView final : public NotingView {
    public:
        engine::Task<> OnPrepareAbility(board::Ability& ability, std::span<board::Tile* const> targets,
                                        std::span<board::Tile* const> affected,
                                        board::TileCallback onTileComplete) override {
            ++firings;
            return NotingView::OnPrepareAbility(ability, targets, affected, std::move(onTileComplete));
        }
        int firings = 0;
    } view;
    // The first firing lasts long enough for the other two hits to arrive during it.
    view.lag = 1;
    GamePlay game({"a1220"}, {.view = &view});
    board::Tile& tile = *game.board->GetTile(0, 0);
    // Kept from before the first hit, so that the second one strikes this very piece whatever the
    // tile holds by then.
    board::Entity& rainbow = *tile.Piece();

    board::PlayTileExtension::Hit(tile, *game.board, board::HitType::LINE, nullptr, false);
    // The piece answers that it is destroyed, but this must not start its ability again.
    EXPECT_TRUE(rainbow.Hit(*game.board, tile, board::HitType::ABILITY, nullptr).Destroyed);
    board::PlayTileExtension::Hit(tile, *game.board, board::HitType::ABILITY, nullptr, false);
    ASSERT_TRUE(game.play.Settle());

    EXPECT_EQ(view.firings, 1);
    // The rainbow and the single cube of its colour are gone, and the cubes between them are
    // untouched.
    EXPECT_THAT(game.Picture(), testing::ElementsAre(".122."));
}

TEST(SpecialPiecesTest, PieceThatHasBeenSetOffJoinsNoMerge) {
    std::vector<std::string> picture = Chequered();
    At(picture, 0, 0) = 'H';
    At(picture, 1, 0) = 'B';
    GamePlay game({picture.begin(), picture.end()});
    game.view.lag = 1;
    // The bomb is set off first and is still busy when the line piece is tapped, so the two are
    // neighbours but no longer a pair.
    board::PlayTileExtension::Hit(*game.board->GetTile(1, 0), *game.board, board::HitType::ABILITY, nullptr,
                                  false);

    ASSERT_TRUE(game.Tap(0, 0));

    // The row and the square, and no wide cross beside them.
    EXPECT_EQ(game.view.broken.size(), static_cast<size_t>(boardSize + 4 * 2));
}

TEST(SpecialPiecesTest, CubeUnderACoverIsHitInsteadOfTurned) {
    // Both cubes of colour 3 are in the upper row, at x = 5 and x = 10, and the second one gets
    // the cover.
    GamePlay game({"dB121321213", "12121212122"});
    auto& cover = *game.board->Arena().Make<board::Cover>(9);
    game.board->GetTile(10, 1)->SetEntity(cover);

    ASSERT_TRUE(game.Tap(0, 1));

    // Three bombs fire, the open cube and the two merged pieces, and the merged bomb counts once
    // more. A turned cube under the cover would make it 5.
    EXPECT_EQ(game.view.CountBroken(EntityIndex::BOMB_PIECE), 3 + 1);
    EXPECT_EQ(game.board->GetTile(10, 1)->Piece()->GetColor(), board::ColorIndex(3));
    // The nearest bomb, at x = 5, reaches no further than x = 7, so the cover was struck by the
    // rainbow itself.
    EXPECT_LT(cover.Durability(), 9);
}

// The strongest pair decides, and the tap takes all that hangs together.
TEST(SpecialPiecesTest, TapMergesTheWholeCluster) {
    std::vector<std::string> picture = Chequered();
    // The tapped line piece belongs to neither bomb. It hangs together with them through the
    // fly-away at (5, 6), and the two bombs are the strongest pair.
    At(picture, 5, 5) = 'H';
    At(picture, 5, 6) = 'F';
    At(picture, 5, 7) = 'B';
    At(picture, 4, 7) = 'B';
    At(picture, 9, 9) = 'V';
    GamePlay game({picture.begin(), picture.end()});

    ASSERT_TRUE(game.Tap(5, 5));

    std::vector<std::string> expected(boardSize, std::string(boardSize, '.'));
    // The blast of two bombs reaches 4 tiles from the tapped one: 5 - 4 = 1 to 5 + 4 = 9. It is
    // centred there and not where the bombs stood.
    for (int y = 1; y <= 9; ++y) {
        for (int x = 1; x <= 9; ++x)
            At(expected, x, y) = 'x';
    }
    // The line piece at the rim of the blast fires too.
    for (int y = 0; y < boardSize; ++y)
        At(expected, 9, y) = 'x';
    // Row 5 and column 5 are not cleared to the border, so the tapped line piece did not fire by
    // itself.
    EXPECT_EQ(game.BrokenPicture(), expected);
    // The whole cluster costs a single move.
    EXPECT_EQ(game.board->AllowedMove(), 29);
}

// A merge shakes the neighbours of all its pieces, also of those that only join it.
TEST(SpecialPiecesTest, MergedClusterStrikesItsNeighbours) {
    for (const double lag : {0.0, 0.1, 1.0}) {
        SCOPED_TRACE(lag);
        std::vector<std::string> picture = Chequered();
        for (const auto& [x, y, piece] :
             {std::tuple(5, 5, 'H'), {6, 5, 'H'}, {6, 6, 'F'}, {7, 6, 'F'}, {7, 7, 'F'}})
            At(picture, x, y) = piece;
        GamePlay game({picture.begin(), picture.end()});
        auto& cover = *game.board->Arena().Make<board::Cover>(9);
        // Its only neighbour in the cluster is the piece at (7, 7), the one furthest from the
        // tapped piece.
        game.board->GetTile(8, 7)->SetEntity(cover);
        game.view.lag = lag;

        ASSERT_TRUE(game.Tap(5, 5));

        // Exactly one is lost at each lag: the strike reaches the cover, and does not come once
        // for every piece that was merged.
        EXPECT_EQ(cover.Durability(), 8);
    }
}

}  // namespace game
