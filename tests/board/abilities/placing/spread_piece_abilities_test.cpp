/*
 * Checks abilities that throw pieces onto cubes elsewhere on the board. They choose target tiles,
 * put copies of a model piece there, hold the tiles during the animation, and may wait for more
 * room until a time limit. The tests cover the choice of targets, the waiting, the way back when
 * the animation fails, and a setting that builds such an ability.
 */
#include "board/abilities/placing/spread_piece_abilities.h"

#include "board/entities/locks/covers.h"
#include "board/entities/special_pieces.h"
#include "board/level/model/global_settings.h"
#include "board/model/grid/normal_piece.h"
#include "engine/core/tasks/completion_source.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// One model serves several tests, which works because the abilities place copies of it.
const BombPiece thrownBomb(ColorIndex::NO_COLOR);
constexpr std::span<Tile* const> noTiles;

// From x 2 the nearest cubes would include x 3, but that tile is passed as excluded, and x 1 holds
// no cube. So x 0 and x 4 are taken, both two steps away. The cover on x 4 goes too, and the goal
// stays at 10.
TEST(SpreadPieceAbilityTest, ReplacesTheNearestCubesWithoutCollectingThem) {
    for (const double lag : {0.0, 0.5}) {
        FrameworkPlay play({"0H10101"}, {.goal = 10});
        play.Put<DurableCover>(4, 0, 1);
        play.Start();
        play.view.lag = lag;
        play.Fire<SpreadPieceNearbyAbility>(2, 0, 2, thrownBomb, play.At(3, 0).AsSpan(), 0);
        EXPECT_THAT(play.Picture(), ElementsAre("BH10B01"));
        EXPECT_EQ(play.Count(EntityIndex::DURABLE_COVER), 0);
        EXPECT_EQ(play.board->GetTotalRemainMissionCount(), 10);
    }
}

TEST(SpreadPieceAbilityTest, WaitsForRoomUntilItsTimeIsUp) {
    FrameworkPlay play({"01HH"});
    play.Start();
    // Three pieces are wanted, but besides the start only x 1 holds a cube; the last argument
    // gives the rest one second to find a place.
    SpreadPieceRandomAbility ability(3, thrownBomb, noTiles, 1);
    const engine::Task<> thrown = ability.Run(*play.board, play.At(0, 0).AsSpan());
    play.RunFor(0.5);
    // This cube replaces the piece on x 2 after half a second, and the waiting throw takes it.
    play.Put<NormalPiece>(2, 0, ColorIndex(0));
    play.RunFor(0.3);
    EXPECT_THAT(play.Picture(), ElementsAre("0BBH"));
    EXPECT_FALSE(thrown.IsDone());
    play.RunFor(0.4);
    EXPECT_TRUE(thrown.IsDone());
    // The count is what is still to be thrown: 3 wanted less 2 placed.
    EXPECT_EQ(ability.PieceCount(), 1);
}

TEST(SpreadPieceAbilityTest, GivesItsTilesBackWhenTheThrowFails) {
    struct ThrowingView : InstantView {
        // The thrown pieces are already on the board when this is called, so the test can look at
        // them before the landing.
        engine::Task<> OnSpreadPiece(Tile&, std::span<Tile* const>, Entity&, TileCallback) override {
            co_await landing.Completion();
        }
        engine::CompletionSource<bool> landing;
    } view;
    const LoggedErrors errors;
    FrameworkPlay play({"010"}, {.view = &view});
    play.Start();
    SpreadPieceNearbyAbility ability(2, thrownBomb, noTiles, 0);
    const engine::Task<> thrown = ability.Run(*play.board, play.At(0, 0).AsSpan());
    EXPECT_THAT(play.Picture(), ElementsAre("0BB"));
    EXPECT_TRUE(play.At(1, 0).IsLocked());
    EXPECT_NE(play.At(1, 0).Piece(), play.At(2, 0).Piece());

    // The failure must not escape from the task. The old cubes come back, the locks are released
    // and the error is only logged.
    view.landing.SetError(std::make_exception_ptr(std::runtime_error("the animation broke")));

    EXPECT_TRUE(thrown.IsDone());
    EXPECT_THAT(play.Picture(), ElementsAre("010"));
    EXPECT_FALSE(play.At(1, 0).IsLocked() || play.At(2, 0).IsLocked());
    EXPECT_THAT(errors.Text(), testing::HasSubstr("the animation broke"));
}

// The goals lie below x 0 and x 2. Two treasures fit above them in the top row; with three, the
// top row still wins, and x 1 is used although it has no goal below.
TEST(SpreadPieceAbilityTest, ThrowsTreasureHighUpAndAboveGoalsWhenThereAreEnough) {
    const std::vector<std::pair<int, std::vector<std::string>>> cases{{2, {"X1X.", "1010"}},
                                                                      {3, {"XXX.", "1010"}}};
    for (const auto& [count, expected] : cases) {
        FrameworkPlay play({"010.", "1010"});
        for (const int x : {0, 2})
            play.Put<Thing>(x, 0, EntityIndex::TREASURE_GOAL, Layer::TREASURE_GOAL);
        play.Start();
        play.Fire<SpreadTreasurePieceAbility>(3, 0, count, *play.board->Arena().Make<Crate>(1, 1), noTiles,
                                              1);
        EXPECT_EQ(play.Picture(), expected);
    }
}

TEST(SpreadPieceAbilityTest, ABoosterSettingThrowsEachOfItsBoosters) {
    FrameworkPlay play({"01010"});
    play.Start();
    const auto& setting = *play.board->GetGlobalSetting<BoosterGlobalSetting>(GlobalSettingIndex::BOOSTER);
    // With no boosters listed there is no ability at all, so callers have to check for null.
    EXPECT_EQ(setting.GetBoosterAbility(play.board->Arena()), nullptr);
    // The setting was fetched before this list was filled and still has to see it.
    play.Setting<BoosterGlobalSettingParameter>(GlobalSettingIndex::BOOSTER).createBoosters = {
        &thrownBomb, play.game->templates.at(EntityIndex::LINE_PIECE)};
    play.Fire(*setting.GetBoosterAbility(play.board->Arena()), 0, 0);
    EXPECT_EQ(play.Count(EntityIndex::BOMB_PIECE), 1);
    EXPECT_EQ(play.Count(EntityIndex::LINE_PIECE), 1);
}

}  // namespace
}  // namespace board
