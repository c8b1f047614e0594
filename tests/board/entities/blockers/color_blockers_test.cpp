/*
 * Breaks blockers that depend on colour, using matches of known colours and hits that carry none,
 * and reads the result from the picture and the missions. A mission's colour is set on its own
 * entity, where ALL accepts any. The order of the hits matters, since each leaves the colours that
 * the next one meets.
 */
#include "board/entities/blockers/color_blockers.h"

#include "board/abilities/spreading_hit_abilities.h"
#include "board/entities/blockers/multi_color_blocker_piece.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(ColorBlockers, BreakByTheirOwnColourAndCountForItsMission) {
    FrameworkPlay play({"1111", "....", "0000"});
    play.Put<FixedColorBlockerPiece>(0, 1, ColorIndex(0));
    play.Put<FixedColorBlockerPiece>(1, 1, ColorIndex(1));
    play.Put<MovableColorBlockerPiece>(2, 1, ColorIndex(1));
    const auto& durable = play.Put<FixedDurableColorBlockerPiece>(3, 1, ColorIndex(1), 2);
    const Mission& ofFirst =
        play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::FIXED_COLOR_BLOCKER_PIECE, 5);
    ofFirst.MissionEntity()->As<IColor>()->SetColor(ColorIndex(0));
    const Mission& ofAny = play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::FIXED_COLOR_BLOCKER_PIECE, 5);
    ofAny.MissionEntity()->As<IColor>()->SetColor(ColorIndex::ALL);
    play.Start();
    // Four cubes of colour 1 touch the whole middle row. Two blockers break and the durable one
    // drops to 1. The movable one is another kind of entity, so the open mission goes from 5 to 4
    // and not to 3.
    play.Tap(0, 2);
    EXPECT_THAT(play.Picture(), ElementsAre("....", "X..X", "0000"));
    EXPECT_EQ(durable.Durability(), 1);
    EXPECT_EQ(ofFirst.GetRemainCount(*play.board), 5);
    EXPECT_EQ(ofAny.GetRemainCount(*play.board), 4);
}

TEST(ColorBlockers, OneOfSeveralColoursLosesThatOfAMatchOrAnyToAHit) {
    FrameworkPlay play({"11.33"});
    const auto& blocker = play.Put<MultiColorBlockerPiece>(2, 0, std::vector<std::string>(3), 1, 1);
    play.Start();
    // The match of colour 1 removes index 1 from 0, 1, 2. The match of colour 3 finds nothing to
    // remove. Each plain hit then takes one of the two left, and the second breaks the blocker.
    play.Tap(0, 0);
    play.Tap(3, 0);
    EXPECT_THAT(blocker.ColorIndices(), ElementsAre(0, 2));
    play.Hit(2, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("..X.."));
    play.Hit(2, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("....."));
}

TEST(ColorBlockers, AnAbsorbPieceLeavesTheColourOfItsLastHit) {
    FrameworkPlay play({"22.2#.#."});
    for (const int x : {2, 5, 7})
        play.Put<AbsorbPiece>(x, 0, 1, EntityIndex::ABSORBED_COLOR_PIECE);
    play.Put<FixedColorBlockerPiece>(3, 0, ColorIndex(2));
    const Mission& mission = play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::ABSORBED_COLOR_PIECE);
    mission.MissionEntity()->As<IColor>()->SetColor(ColorIndex::ALL);
    play.Start();
    // No count was given, so the mission takes it from the three absorb pieces on the board.
    EXPECT_EQ(mission.GetRemainCount(*play.board), 3);

    play.Tap(0, 0);
    EXPECT_EQ(PlayTileExtension::GetColor(&play.At(2, 0)), ColorIndex(2));
    play.Fire<RemoveLineWithSpreadAbility>(5, 0, LineDirection::VERTICAL, ColorIndex(4), true);
    EXPECT_EQ(PlayTileExtension::GetColor(&play.At(5, 0)), ColorIndex(4));
    // A hit without a colour leaves nothing behind here and doesn't count. The mission drops from
    // 3 to 2 for the coloured piece at 2, which is destroyed next.
    play.Hit(7, 0);
    play.Hit(2, 0, HitType::RAINBOW);
    EXPECT_THAT(play.Picture(), ElementsAre("....#X#."));
    EXPECT_EQ(mission.GetRemainCount(*play.board), 2);
}

}  // namespace
}  // namespace board
