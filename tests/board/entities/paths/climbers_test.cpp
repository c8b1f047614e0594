/*
 * Checks pieces that rise by one tile after a move, by changing places with the piece above. They
 * run through PassTurn, except where a step is built by hand to try another strategy. The order
 * within a turn matters: climbers rise first and changers make new ones afterwards, so a tile just
 * left must not get another.
 */
#include "board/entities/paths/climbers.h"

#include "board/entities/paths/check_climber_step.h"
#include "board/entities/paths/walls.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(ClimberTest, RisesByOneUnlessAWallOrAHoleIsAbove) {
    for (const double lag : {0.0, 0.5}) {
        FrameworkPlay play({"123", "02|", "000"});
        play.view.lag = lag;
        for (const auto& [x, y] : {std::pair{0, 0}, {0, 1}, {1, 0}, {2, 0}})
            play.Put<ClimberPiece>(x, y, ColorIndex(0));
        play.Put<TopWall>(1, 0);
        play.Start();
        play.PassTurn();
        // In the first column the upper climber changes places with the 1 before the lower one
        // does, so both rise and the 1 ends at the bottom. The wall stops the second column and
        // the | tile the third.
        EXPECT_THAT(play.Picture(), ElementsAre("X23", "X2|", "1XX")) << lag;
    }
}

TEST(ClimberTest, PassesAHoleWithTheOtherStrategy) {
    FrameworkPlay play({"3", "|", "0"});
    play.Put<ClimberPiece>(0, 0, ColorIndex(0));
    play.Start();
    CheckClimberStep step(nullptr, std::make_unique<ClimberRisePassThroughStrategy>());
    // Run directly rather than by a turn. Without lag it must be done within this one call, and
    // the 3 comes down in exchange.
    ASSERT_TRUE(step.Activate(*play.board, false).IsDone());
    EXPECT_THAT(play.Picture(), ElementsAre("X", "|", "3"));
}

// In the second column another climber is below, so the one at the top turns into a cube instead
// of leaving a gap. Neither way out counts for the mission. The hit on (1, 1) strikes the climber
// that rose there, and that one counts.
TEST(ClimberTest, LeavesAtTheTopWithoutCountingAndBecomesACubeWhenAnotherFollows) {
    FrameworkPlay play({"00", "11", "20"});
    for (const auto& [x, y] : {std::pair{0, 2}, {1, 2}, {1, 0}})
        play.Put<ClimberPiece>(x, y, ColorIndex(0));
    Mission& climbers = play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::CLIMBER_PIECE, 5);
    climbers.MissionEntity()->As<IColor>()->SetColor(ColorIndex::ALL);
    play.Start();
    play.PassTurn();
    EXPECT_FALSE(play.At(0, 2).Piece());
    EXPECT_TRUE(play.Has(1, 2, EntityIndex::NORMAL_PIECE));
    EXPECT_EQ(climbers.GetRemainCount(*play.board), 5);
    play.Hit(1, 1);
    EXPECT_EQ(climbers.GetRemainCount(*play.board), 4);
}

TEST(ClimberTest, ChangersMakeAsManyAsTheSettingAllowsAndNoneWhereOneJustRose) {
    for (const double lag : {0.0, 0.5}) {
        for (const int perTurn : {1, 9}) {
            FrameworkPlay play({"1234", "1234", "0B12"});
            play.view.lag = lag;
            for (int x = 0; x < 4; ++x)
                play.Put<ClimberChanger>(x, 0, Direction::UP);
            const auto& climber = play.Put<ClimberPiece>(0, 0, ColorIndex(0));
            auto& spawn = FrameworkPlay::RecordOf<SpawnConditionParameter>(
                *play.board->GetSpawnPieceGlobalSetting(climber));
            spawn.maxCount = 9;
            spawn.spawnCountPerTurn = perTurn;
            play.Start();
            play.PassTurn();
            // The bomb cannot change and the climber has just left (0, 0), so two cubes are open
            // to the changers. A limit of 1 gives 1 + 1 = 2 climbers, and a limit of 9 gives 1 + 2
            // = 3.
            EXPECT_EQ(play.Count(EntityIndex::CLIMBER_PIECE), perTurn == 1 ? 2 : 3) << lag;
            EXPECT_THAT(play.Picture().back(), testing::StartsWith("1B"));
        }
    }
}

}  // namespace
}  // namespace board
