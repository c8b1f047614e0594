/*
 * Checks panels that throw entities onto other tiles when hit, and the spread that is to fill the
 * board. A throw is limited by what the mission still lacks, so the tests fix the goal first and
 * then count what lands over repeated hits. A view with lag must not lead to more throws, although
 * earlier ones are then still on their way.
 */
#include "board/entities/panels/spreaders.h"

#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/panels/spread.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(SpreaderTest, ThrowsWhatTheMissionStillLacksAndNotWhereThePlayerTapped) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({".00123"});
        play.view.lag = lag;
        play.Put<MissionEntitySpreader>(0, 0, play.game->templates.at(EntityIndex::MOVABLE_BLOCKER_PIECE));
        play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::MOVABLE_BLOCKER_PIECE, 2);
        play.Start();
        play.Hit(0, 0);
        EXPECT_THAT(play.Picture(), ElementsAre("XX0123"));
        play.Hit(0, 0);
        // The goal is 2 and both are already on the board, so this third hit adds nothing.
        play.Hit(0, 0);
        EXPECT_THAT(play.Picture(), ElementsAre("XXX123"));
    }
    FrameworkPlay play({"00#.1", "00###"});
    play.Put<MissionEntitySpreader>(0, 1, play.game->templates.at(EntityIndex::MOVABLE_BLOCKER_PIECE));
    play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::MOVABLE_BLOCKER_PIECE, 2);
    play.Start();
    // The tapped tiles stay free, and so does the empty (3, 1). The blocker lands on the 1, the
    // one cube left.
    play.Tap(0, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("X.#.X", "..###"));
}

TEST(SpreaderTest, ThrowsCubesAtEveryThirdHitAndNoMoreThanAreMissing) {
    FrameworkPlay play({".1111114"}, {.goal = 6, .wanted = ColorIndex(4)});
    play.view.lag = 0.5;
    const auto& spreader = play.Put<PermanentNormalPieceSpreader>(0, 0, ColorIndex(4));
    play.Start();
    std::vector<long> counts;
    for (int hit = 0; hit < 9; ++hit) {
        play.Hit(0, 0);
        counts.push_back(std::ranges::count(play.Picture().front(), '4'));
    }
    // One 4 is there from the start. The third hit throws three and makes 4, and the sixth throws
    // just the two missing from 6. The ninth throws none, and the spreader is no longer active.
    EXPECT_THAT(counts, ElementsAre(1, 1, 4, 4, 4, 6, 6, 6, 6));
    EXPECT_FALSE(spreader.IsActive(*play.board));
}

TEST(SpreaderTest, LargeOneCountsABlastOnceAndThrowsFourAtTheFourth) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({"00#12345", "..######"});
        play.view.lag = lag;
        const auto& spreader = play.Put<PermanentPieceSpreader>(0, 0, 2, 1);
        play.Start();
        // Both 0s lie above the spreader, one over each of its tiles, yet the blast takes it from
        // 4 to 3 and not to 2. Three more hits reach zero, throw four pieces and set it back to 4.
        play.Tap(0, 1);
        EXPECT_EQ(spreader.Durability(), 3);
        for (int hit = 0; hit < 3; ++hit)
            play.Hit(1, 0);
        EXPECT_THAT(play.Picture(), ElementsAre("..#XXXX5", "XX######"));
        EXPECT_EQ(spreader.Durability(), 4);
    }
}

TEST(SpreaderTest, LargeOneWithoutItsSettingIsAnError) {
    FrameworkPlay play({".0"});
    // With durability 1 the very next hit has to throw, which needs the setting removed below.
    play.Put<PermanentPieceSpreader>(0, 0, 1, 1).SetDurability(1);
    std::erase(play.board->GlobalSettings(),
               play.board->FindGlobalSetting(GlobalSettingIndex::PIECE_SPREADER));
    play.Start();
    const LoggedErrors errors;
    play.Hit(0, 0);
    EXPECT_THAT(errors.Text(), testing::HasSubstr("(0, 0) has nothing to throw"));
}

TEST(SpreadTest, FillsTheTilesThatCanEverTakeIt) {
    FrameworkPlay play({"C####", "#000.", "###.#"});
    play.Put<Spread>(1, 1);
    play.Put<FixedBlockerPiece>(3, 0, 9);
    play.Put<PermanentNormalPieceSpreader>(4, 1, ColorIndex(0));
    const Mission& fill = play.Goal(MissionIndex::FILL_ENTITY, EntityIndex::SPREAD);
    play.Start();
    // The tiles that count are (1, 1), (2, 1), (3, 1) and the one under the blocker, which can
    // still break. The first has its spread, so 3 remain. The corner piece and the permanent
    // spreader do not count. The match covers two more and leaves the blocker's tile.
    EXPECT_EQ(fill.GetRemainCount(*play.board), 3);
    play.Tap(2, 1);
    EXPECT_EQ(fill.GetRemainCount(*play.board), 1);
}

}  // namespace
}  // namespace board
