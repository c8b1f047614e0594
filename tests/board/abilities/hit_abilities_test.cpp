/*
 * Fires hit abilities on small boards of cubes and compares what is left with a drawn picture. A
 * table of shapes feeds one parameterised test, which builds a fresh board for each shot and fires
 * from the middle, an edge and a corner, with a view and without one. Two further tests use a view
 * that holds back its effect, so that they can step through the time between the start of an
 * ability and its hits. The locks on the tiles and the callback given to the view link the two
 * sides. Pictures list the top row first.
 */
#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/hit_one_tile_ability.h"
#include "board/abilities/ray_hit_abilities.h"
#include "board/abilities/spreading_explosion_abilities.h"
#include "board/abilities/spreading_hit_abilities.h"
#include "board/model/controller/instant_view.h"
#include "engine/core/tasks/completion_source.h"
#include "support/plain_game.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

using Picture5 = std::vector<std::string>;

struct Shape {
    const char* name;
    // A factory and not an ability, because the table is built before there is a board whose arena
    // could own one.
    std::function<Ability*(Arena&)> make;
    // A dot is a tile that was emptied, and an 'o' one that still holds something, whatever its
    // symbol was.
    Picture5 middle;  // fired from (2, 2) of a board of 5 x 5 cubes
    Picture5 edge;    // from (0, 2)
    Picture5 corner;  // from (0, 0)
};

// The arguments are captured by value, since the factory is called long after this function has
// returned, and once for each board that is fired on.
template <typename T, typename... Arguments>
std::function<Ability*(Arena&)> Make(Arguments... arguments) {
    return [=](Arena& arena) { return arena.Make<T>(arguments...); };
}

class ShapeTest : public testing::TestWithParam<Shape> {};

// Runs one shot from start to end and returns the picture reduced to dots and 'o'. The view may be
// null, and the ability must then hit the same tiles.
Picture5 FireFrom(const Shape& shape, int x, int y, IPlayGameView* view) {
    // Colours alternate along a row and are equal within a column, so a shape that looked at
    // colour would show up as gaps in its picture.
    const std::vector<std::string_view> cubes(5, "01010");
    const auto board = LoadBoard(std::make_shared<PlainGame>(), cubes, {.view = view});
    Tile& tile = *board->GetTile(x, y);
    Ability& ability = *shape.make(board->Arena());
    EXPECT_TRUE(ability.CanUseAbility(*board, tile.AsSpan()));
    // Both views finish at once, so the task has to be done on return, and the start tile must
    // have lost its locks by then.
    EXPECT_TRUE(ability.Run(*board, tile.AsSpan()).IsDone());
    EXPECT_FALSE(tile.IsLocked() || tile.IsLockedDrop());
    Picture5 left = Picture(*board);
    for (std::string& row : left)
        std::ranges::replace_if(
            row, [](char symbol) { return symbol != '.'; }, 'o');
    return left;
}

TEST_P(ShapeTest, HitsItsTiles) {
    const Shape& shape = GetParam();
    InstantView view;
    // The same instant view serves three shots in a row, which works because each shot has its own
    // board and arena.
    for (IPlayGameView* shown : {static_cast<IPlayGameView*>(&view), static_cast<IPlayGameView*>(nullptr)}) {
        EXPECT_EQ(FireFrom(shape, 2, 2, shown), shape.middle);
        EXPECT_EQ(FireFrom(shape, 0, 2, shown), shape.edge);
        EXPECT_EQ(FireFrom(shape, 0, 0, shown), shape.corner);
    }
}

// Shapes are clipped at the border. Diamond reaches tiles with |dx| + |dy| of at most 2: 13 from
// the middle, 9 from the edge and 6 from the corner. The flags matter: RowAround leaves its own
// tile standing while Column clears it, and NoLine hits nothing but its start. AroundARectangle
// has fixed coordinates, a ring around (1, 1) to (2, 2), so its three pictures are equal wherever
// it is fired. The names become test names, so they must be unique and free of spaces.
INSTANTIATE_TEST_SUITE_P(
    Abilities, ShapeTest,
    testing::Values(
        Shape{"OneTile",
              Make<HitOneTileAbility>(false, HitType::ABILITY),
              {"ooooo", "ooooo", "oo.oo", "ooooo", "ooooo"},
              {"ooooo", "ooooo", ".oooo", "ooooo", "ooooo"},
              {"ooooo", "ooooo", "ooooo", "ooooo", ".oooo"}},
        Shape{"All",
              Make<HitAllAbility>(),
              {".....", ".....", ".....", ".....", "....."},
              {".....", ".....", ".....", ".....", "....."},
              {".....", ".....", ".....", ".....", "....."}},
        Shape{"RowAround",
              Make<RemoveLineAbility>(LineDirection::HORIZONTAL, false),
              {"ooooo", "ooooo", "..o..", "ooooo", "ooooo"},
              {"ooooo", "ooooo", "o....", "ooooo", "ooooo"},
              {"ooooo", "ooooo", "ooooo", "ooooo", "o...."}},
        Shape{"Column",
              Make<RemoveLineWithSpreadAbility>(LineDirection::VERTICAL, ColorIndex::NO_COLOR, true),
              {"oo.oo", "oo.oo", "oo.oo", "oo.oo", "oo.oo"},
              {".oooo", ".oooo", ".oooo", ".oooo", ".oooo"},
              {".oooo", ".oooo", ".oooo", ".oooo", ".oooo"}},
        Shape{"NoLine",
              Make<RemoveLineWithSpreadAbility>(LineDirection::ALL, ColorIndex::NO_COLOR, true),
              {"ooooo", "ooooo", "oo.oo", "ooooo", "ooooo"},
              {"ooooo", "ooooo", ".oooo", "ooooo", "ooooo"},
              {"ooooo", "ooooo", "ooooo", "ooooo", ".oooo"}},
        Shape{"Diamond",
              Make<RemoveRhombusBombAbility>(2, true),
              {"oo.oo", "o...o", ".....", "o...o", "oo.oo"},
              {".oooo", "..ooo", "...oo", "..ooo", ".oooo"},
              {"ooooo", "ooooo", ".oooo", "..ooo", "...oo"}},
        Shape{"SquareWithCutCorners",
              Make<RemoveRhombusBombAbility>(2, false),
              {"o...o", ".....", ".....", ".....", "o...o"},
              {"..ooo", "...oo", "...oo", "...oo", "..ooo"},
              {"ooooo", "ooooo", "..ooo", "...oo", "...oo"}},
        Shape{"Cross",
              Make<RemoveCrossWithSpreadAbility>(true, RemoveCrossWithSpreadAbility::DISPLAY_COMBINATION),
              {"oo.oo", "oo.oo", ".....", "oo.oo", "oo.oo"},
              {".oooo", ".oooo", ".....", ".oooo", ".oooo"},
              {".oooo", ".oooo", ".oooo", ".oooo", "....."}},
        Shape{"PlainCross",
              Make<RemoveCrossAbility>(false),
              {"oo.oo", "oo.oo", "..o..", "oo.oo", "oo.oo"},
              {".oooo", ".oooo", "o....", ".oooo", ".oooo"},
              {".oooo", ".oooo", ".oooo", ".oooo", "o...."}},
        Shape{"PlainWideCross",
              Make<RemoveWideCrossAbility>(),
              {"o...o", ".....", ".....", ".....", "o...o"},
              {"..ooo", ".....", ".....", ".....", "..ooo"},
              {"..ooo", "..ooo", "..ooo", ".....", "....."}},
        Shape{"Star",
              Make<RemoveLineAndCrossAbility>(),
              {".o.o.", "o...o", ".....", "o...o", ".o.o."},
              {".o.oo", "..ooo", ".....", "..ooo", ".o.oo"},
              {".ooo.", ".oo.o", ".o.oo", "..ooo", "....."}},
        Shape{"DiagonalsAndRow",
              Make<RemoveLineAndDiagonalCrossAbility>(ColorIndex(0), FlagLineDirection::HORIZONTAL),
              {".ooo.", "o.o.o", "..o..", "o.o.o", ".ooo."},
              {"oo.oo", "o.ooo", "o....", "o.ooo", "oo.oo"},
              {"oooo.", "ooo.o", "oo.oo", "o.ooo", "o...."}},
        Shape{"WideDiagonals",
              Make<RemoveWideDiagonalCrossAbility>(ColorIndex(0)),
              {"..o..", ".....", "o...o", ".....", "..o.."},
              {"o...o", "...oo", "..ooo", "...oo", "o...o"},
              {"ooo..", "oo...", "o...o", "...oo", "..ooo"}},
        Shape{"Neighbours",
              Make<RemoveSameAdjacentPieceAbility>(EntityIndex::CHAIN_OBSTACLE_PIECE),
              {"ooooo", "oo.oo", "o.o.o", "oo.oo", "ooooo"},
              {"ooooo", ".oooo", "o.ooo", ".oooo", "ooooo"},
              {"ooooo", "ooooo", "ooooo", ".oooo", "o.ooo"}},
        Shape{"AroundARectangle",
              Make<RemoveAroundRectAbility>(1, 1, 2, 2, 1, FindSquareOption::ExcludeCenter),
              {"ooooo", "....o", ".oo.o", ".oo.o", "....o"},
              {"ooooo", "....o", ".oo.o", ".oo.o", "....o"},
              {"ooooo", "....o", ".oo.o", ".oo.o", "....o"}},
        Shape{"SpreadingDiamond",
              Make<RemoveRhombusBombWithSpreadAbility>(ColorIndex(0), 2, true, false),
              {"oo.oo", "o...o", "..o..", "o...o", "oo.oo"},
              {".oooo", "..ooo", "o..oo", "..ooo", ".oooo"},
              {"ooooo", "ooooo", ".oooo", "..ooo", "o..oo"}},
        Shape{"SpreadingSquare",
              Make<RemoveSquareAbility>(),
              {"ooooo", "o...o", "o...o", "o...o", "ooooo"},
              {"ooooo", "..ooo", "..ooo", "..ooo", "ooooo"},
              {"ooooo", "ooooo", "ooooo", "..ooo", "..ooo"}},
        Shape{"WideCross",
              Make<RemoveWideCrossWithSpreadAbility>(),
              {"o...o", ".....", ".....", ".....", "o...o"},
              {"..ooo", ".....", ".....", ".....", "..ooo"},
              {"..ooo", "..ooo", "..ooo", ".....", "....."}}),
    [](const auto& shape) { return shape.param.name; });

// Plays an effect that a test drives by hand.
class SlowView : public InstantView {
public:
    // Notes the tiles, keeps the callback and then sleeps until the test completes the end, which
    // leaves the ability in the middle of its effect.
    engine::Task<> OnPrepareAbility(Ability&, std::span<Tile* const>, std::span<Tile* const> affectedTiles,
                                    TileCallback onTileComplete) override {
        // A span owns nothing, so the tiles are copied for the test to read after the call.
        affected.assign(affectedTiles.begin(), affectedTiles.end());
        reach = std::move(onTileComplete);
        co_await end.Completion();
    }

    std::vector<Tile*> affected;
    TileCallback reach;
    // Completing it lets the suspended effect finish, and with it the ability's remaining work.
    engine::CompletionSource<bool> end;
};

TEST(HitAbilityTest, KeepsEachTileLockedUntilTheEffectReachesIt) {
    SlowView view;
    const auto board = LoadBoard(std::make_shared<PlainGame>(), {"01010"}, {.view = &view});
    Tile& start = *board->GetTile(2, 0);
    Tile& next = *board->GetTile(3, 0);
    // Run's task is done although the effect still waits, so a finished task does not mean here
    // that the tiles have been hit.
    EXPECT_TRUE(board->Arena().Make<RemoveRhombusBombAbility>(1, true)->Run(*board, start.AsSpan()).IsDone());
    // With a radius of 1 in a single row, these are the start and its two neighbours, the start
    // coming first.
    EXPECT_THAT(view.affected, ElementsAre(&start, board->GetTile(1, 0), &next));
    EXPECT_TRUE(start.IsLocked() && next.IsLocked());

    view.reach(next);
    // A second report for the same tile must change nothing.
    view.reach(next);
    // This tile lies two steps from the start, outside the shape, so the report is ignored and its
    // cube stays.
    view.reach(*board->GetTile(4, 0));
    EXPECT_THAT(Picture(*board), ElementsAre("010.0"));
    EXPECT_TRUE(start.IsLocked());
    EXPECT_FALSE(next.IsLocked());

    // What the view forgot is hit at the end, and what it reports later is nothing new.
    view.end.SetResult(true);
    // Only (3, 0) had been reported, so the end still had to clear (1, 0) and (2, 0) and unlock
    // the start.
    EXPECT_THAT(Picture(*board), ElementsAre("0...0"));
    EXPECT_FALSE(start.IsLocked());
    view.reach(*board->GetTile(4, 0));
    EXPECT_THAT(Picture(*board), ElementsAre("0...0"));
}

TEST(HitAbilityTest, LetsGoOfTheBoardWhenThePlayEnds) {
    // Declared before the board, so it outlives it and still holds the callback afterwards.
    SlowView view;
    auto board = LoadBoard(std::make_shared<PlainGame>(), {"01010"}, {.view = &view});
    Tile& start = *board->GetTile(2, 0);
    EXPECT_TRUE(board->Arena().Make<RemoveRhombusBombAbility>(1, true)->Run(*board, start.AsSpan()).IsDone());
    // The effect is still pending at this point. The callback therefore has to notice that its
    // board is gone before it looks at the tile it is given.
    board.reset();
    view.reach(start);  // finds nobody, and touches nothing of the board
}

}  // namespace
}  // namespace board
