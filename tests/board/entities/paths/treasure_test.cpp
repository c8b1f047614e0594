/*
 * Checks large pieces that are collected rather than broken: treasures that fall to goals, and
 * puzzles that are freed from shades. A treasure ignores hits and moves only by falling, sliding
 * or being lifted. The tests on dropping ask the static rules directly, while the others play and
 * compare the picture, in which X stands for such pieces and for blockers.
 */
#include "board/entities/paths/treasure.h"

#include "board/abilities/ability_view.h"
#include "board/abilities/treasure_move_up_ability.h"
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/locks/covers.h"
#include "board/entities/paths/portals.h"
#include "board/entities/paths/walls.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(TreasureTest, ShrugsHitsOffAndIsCollectedOnceAtItsGoal) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({"....", "....", "0000"});
        play.view.lag = lag;
        play.Put<TreasurePiece>(0, 1, 2, 2);
        play.Put<TreasurePiece>(2, 1);
        play.Put<TreasurePiece>(3, 1);
        for (int x = 0; x < 3; ++x)
            play.Put<TreasureGoal>(x, 0, Direction::DOWN);
        const auto& shade = play.Put<NormalShade>(2, 0, 5);
        const Mission& treasures = play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::TREASURE_PIECE);
        play.Start();
        play.Hit(2, 1);
        EXPECT_EQ(treasures.GetRemainCount(*play.board), 3);
        play.Tap(0, 0);
        // The match clears the floor and all three fall by one row. The 2 x 2 treasure rests on
        // two goals but counts once, and the one at x = 3 has no goal below it, so one remains.
        EXPECT_THAT(play.Picture(), ElementsAre("....", "....", "...X"));
        EXPECT_EQ(treasures.GetRemainCount(*play.board), 1);
        // The shade loses two layers in all, although a cube was broken and a treasure collected
        // on its tile.
        EXPECT_EQ(shade.Durability(), 3);
    }
}

TEST(TreasureTest, SlidesOnlyIntoTilesThatNoCreatorFillsAndSurvivesARingOfPortals) {
    FrameworkPlay play({"CC#", "000", "000"});
    play.Put<TopWall>(1, 0);
    play.Put<EntrancePortal>(2, 0, Direction::DOWN, 1);
    play.Put<ExitPortal>(2, 1, Direction::UP, 1);
    play.Start();
    // The wall above (1, 0) keeps the creator of that column from filling it, so a treasure may
    // slide in. Nothing blocks the creator above (0, 0), so that tile is refused.
    EXPECT_TRUE(TreasurePiece::CanSideDropFrom(*play.board, play.At(1, 0), play.At(0, 1)));
    EXPECT_FALSE(TreasurePiece::CanSideDropFrom(*play.board, play.At(0, 0), play.At(1, 1)));
    // Going up from (2, 0) leads through the portal at (2, 1) back to (2, 0), so the search must
    // end with false instead of running on.
    EXPECT_FALSE(TreasurePiece::CanDropFromGravityRiseDirection(*play.board, play.At(2, 0)));
}

// Never reports a tile.
class SilentLiftView : public IAbilityView {
public:
    // The callback is left uncalled on purpose, so the ability has to finish its tiles without it.
    // The delay keeps the preparation open for a while after the locks are read.
    engine::Task<> OnPrepareAbility(IPlayGameView&, Ability&, std::span<Tile* const>,
                                    std::span<Tile* const> tiles, TileCallback) override {
        wereLocked = std::ranges::all_of(tiles, &Tile::IsLocked);
        co_await engine::Delay(0.2);
    }
    engine::Task<> OnRun(IPlayGameView&, Ability&, std::span<Tile* const>, std::span<Tile* const>) override {
        return {};
    }
    engine::Task<> OnAfterRun(IPlayGameView&, Ability&, std::span<Tile* const>,
                              std::span<Tile* const> tiles) override {
        lifted = tiles.size();
        return {};
    }

    bool wereLocked = false;
    size_t lifted = 0;
};

TEST(TreasureTest, IsLiftedWhereWhatIsAboveCanTakeItsPlace) {
    SilentLiftView shown;
    FrameworkPlay play({"1233", ".0..", "...."});
    play.Put<TreasurePiece>(0, 0);
    play.Put<TreasurePiece>(0, 1);
    play.Put<TreasurePiece>(1, 0);
    play.Put<FixedBlockerPiece>(1, 1, 1);
    play.Put<TreasurePiece>(2, 0, 2, 2);
    play.Start();
    play.Fire<TreasureMoveUpAbility>(0, 0, &shown);
    // Only the first column changes: both treasures rise by one and the 1 drops below them. The
    // fixed blocker holds the second column, and the wide treasure stays under the two 3s.
    EXPECT_THAT(play.Picture(), ElementsAre("X233", "XXXX", "1XXX"));
    EXPECT_TRUE(shown.wereLocked);
    // A check over no tiles would also report them as locked, so this makes sure that some were
    // lifted.
    EXPECT_GT(shown.lifted, 0u);
}

TEST(PuzzleTest, IsCollectedWithTheLastShadeOverIt) {
    FrameworkPlay play({"012"});
    play.Put<Puzzle>(0, 0, 2, 1);
    play.Put<Puzzle>(2, 0, 1, 1);
    play.Put<NormalShade>(0, 0, 1);
    play.Put<NormalShade>(1, 0, 1);
    play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::PUZZLE);
    play.Start();
    // No shade lies over this puzzle, so it is collected as soon as the game starts.
    EXPECT_FALSE(play.Has(2, 0, EntityIndex::PUZZLE));
    play.Hit(0, 0);
    // The puzzle covers two tiles, and the shade on (1, 0) still holds it.
    EXPECT_TRUE(play.Has(0, 0, EntityIndex::PUZZLE));
    play.Hit(1, 0);
    EXPECT_TRUE(play.At(0, 0).Entities().empty() && play.At(1, 0).Entities().empty());
    EXPECT_TRUE(play.play.HasWon());
}

}  // namespace
}  // namespace board
