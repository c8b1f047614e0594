/*
 * Plays bosses through their life: they take hits, jump along a lane, throw blockers, arrive when
 * a mission wants them and are saved. A boss hides the cubes below it and gives them back when it
 * leaves, which is why the tests count cubes as well as bosses. The fixture builds a quiet board,
 * and a test then changes the settings it needs before it puts its bosses and starts. Turns are
 * passed one by one, since the intervals decide in which of them something happens.
 */
#include "board/abilities/area_hit_abilities.h"
#include "board/entities/boss/boss_piece.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/level/model/global_settings.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

class BossTest : public testing::Test {
protected:
    // Bosses that neither move nor throw, until a test says otherwise.
    void LayOut(const std::vector<std::string_view>& picture, int seed = 1) {
        play.reset();
        play.emplace(picture, BoardOptions{.seed = seed});
        Setting().health = 2;
        // An interval of 100 is far longer than any test here runs, so a boss acts only where a
        // test shortens it.
        Setting().moveInterval = Setting().abilityInterval = 100;
        Setting().directionChangeProbability = 0;
    }
    // Looks the setting up anew on each call, because a reference kept from before LayOut would
    // belong to the board that was thrown away.
    BossGlobalSettingParameter& Setting() {
        return play->Setting<BossGlobalSettingParameter>(GlobalSettingIndex::BOSS);
    }
    BossPiece& PutBoss(int x, int y, Direction direction, int size = 2) {
        auto& boss = play->Put<BossPiece>(x, y, ColorIndex(0), size, size);
        boss.SetDirection(direction);
        return boss;
    }
    int Thrown() const { return play->Count(EntityIndex::MOVABLE_BLOCKER_PIECE); }

    // No two neighbouring cubes share a colour in these layouts, either in a row or in a column.
    const std::vector<std::string_view> twoRows{"012345", "123450"};
    const std::vector<std::string_view> fourRows{"012345", "123450", "012345", "123450"};
    // Empty until LayOut builds the board, so that a test can pick its own picture and start over
    // inside a loop.
    std::optional<FrameworkPlay> play;
};

TEST_F(BossTest, TakesOnePointForABlastOrAMatchAndGivesBackWhatItHidWhenItBreaks) {
    for (const double lag : {0.0, 0.3}) {
        LayOut({"3124", "3451"});
        BossPiece& boss = PutBoss(1, 0, Direction::LEFT);
        play->Start();
        play->view.lag = lag;
        EXPECT_THAT(play->Picture(), ElementsAre("3..4", "3..1"));

        // Both cubes of the match touch the boss, and it loses one point, 2 to 1.
        play->Tap(0, 0);
        EXPECT_EQ(boss.Durability(), 1);
        // The line runs over two tiles of the boss, takes its last point and uncovers 1 and 2 in
        // the same row. These two survive the line that freed them, while the 4 behind them is
        // broken.
        play->Fire<RemoveLineAbility>(0, 1, LineDirection::HORIZONTAL, false);

        EXPECT_EQ(play->Count(EntityIndex::BOSS_PIECE), 0);
        EXPECT_THAT(play->Picture(), ElementsAre(".12.", ".451"));
    }
}

TEST_F(BossTest, JumpsAlongItsLaneAndComesInAgainFromASide) {
    for (const auto& [turnsRound, x, direction] :
         {std::tuple(0, 0, Direction::RIGHT), std::tuple(100, 4, Direction::LEFT)}) {
        LayOut(twoRows);
        // An interval of 1 means one turn of waiting before each jump, so the boss moves in the
        // second and the fourth turn.
        Setting().moveInterval = 1;
        Setting().directionChangeProbability = turnsRound;
        BossPiece& boss = PutBoss(0, 0, Direction::RIGHT);
        play->Start();
        play->view.lag = 0.3;
        play->PassTurn();
        EXPECT_THAT(play->Picture(), ElementsAre("..2345", "..3450"));
        play->PassTurn();
        // The jump goes from x 0 to 3, and the four cubes that it had covered are back in place.
        EXPECT_THAT(play->Picture(), ElementsAre("012..5", "123..0"));
        play->PassTurn();
        play->PassTurn();
        // Another jump of 3 would leave the six columns. The boss comes in at the left edge again,
        // or, when it turns round, at the right one, where 6 - 2 = 4 is the last x at which it
        // fits.
        EXPECT_EQ(boss.X(), x);
        EXPECT_EQ(boss.Direction(), direction);
        EXPECT_EQ(play->Count(EntityIndex::NORMAL_PIECE), 8);
    }
}

TEST_F(BossTest, StaysWhereItIsWhenItFitsNowhere) {
    for (const Direction direction : {Direction::UP, Direction::NONE}) {
        // The lanes of the other two leave it no room.
        LayOut({"012", "120"});
        // These values make the boss try to move and to turn in the very first turn, so it is the
        // lack of room that holds it. The counts show that no boss or cube is lost in the attempt.
        Setting().moveInterval = 0;
        Setting().directionChangeProbability = 100;
        BossPiece& boss = PutBoss(0, 0, direction, 1);
        PutBoss(1, 0, Direction::LEFT, 1);
        PutBoss(2, 1, Direction::LEFT, 1);
        play->Start();
        play->PassTurn();
        EXPECT_TRUE(play->At(0, 0).HasEntity(boss));
        EXPECT_EQ(play->Count(EntityIndex::BOSS_PIECE), 3);
        EXPECT_EQ(play->Count(EntityIndex::NORMAL_PIECE), 3);
    }
}

TEST_F(BossTest, BossesThrowEverySoManyTurnsWithinOneBudget) {
    LayOut(fourRows);
    Setting().abilityInterval = 1;
    Setting().maxAttackEntityOnScreen = 10;
    PutBoss(0, 0, Direction::UP);
    PutBoss(4, 2, Direction::UP);
    play->Start();
    std::vector<int> thrown;
    for (int turn = 0; turn < 6; ++turn) {
        play->PassTurn();
        thrown.push_back(Thrown());
    }
    // The two throw 6 together in every second turn. The fourth turn would bring 12, but the limit
    // of 10 on the screen allows just 4 more, and the sixth adds none.
    EXPECT_THAT(thrown, ElementsAre(0, 6, 6, 10, 10, 10));
}

// Two turns with a throw due in each would give more than 2 if the mission didn't set the limit.
TEST_F(BossTest, ThrowsNoMoreThanAMissionStillNeeds) {
    LayOut(fourRows);
    Setting().abilityInterval = 0;
    play->Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::MOVABLE_BLOCKER_PIECE, 2);
    PutBoss(0, 0, Direction::UP);
    play->Start();
    play->PassTurn();
    play->PassTurn();
    EXPECT_EQ(Thrown(), 2);
}

TEST_F(BossTest, NewOnesComeOnlyWhenWantedEachInALaneOfItsOwn) {
    LayOut(fourRows);
    play->Start();
    play->PassTurn();
    EXPECT_EQ(play->Count(EntityIndex::BOSS_PIECE), 0);

    // Without a mission for bosses none came above. With one for two, both must be there after
    // four turns whatever the seed.
    for (int seed = 0; seed < 5; ++seed) {
        LayOut(fourRows, seed);
        Setting().spawnDirection = Direction::DOWN;
        play->Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::BOSS_PIECE, 2);
        play->Start();
        for (int turn = 0; turn < 4; ++turn)
            play->PassTurn();
        EXPECT_EQ(play->Count(EntityIndex::BOSS_PIECE), 2);
        EXPECT_EQ(play->Picture()[3], "123450");
        // Four covered tiles in the top row mean that the two bosses, each two wide, stand side by
        // side without overlap. They stay there because the move interval is still 100.
        EXPECT_EQ(std::ranges::count(play->Picture()[0], '.'), 4);
    }
}

TEST_F(BossTest, ReportsAnAttackThatTheGameLacksAndStillMoves) {
    for (const int index : {-1, 99}) {
        // Made before the board, so that it also catches what is logged while the board is set up.
        const LoggedErrors errors;
        LayOut(twoRows);
        Setting().moveInterval = 0;
        Setting().attackEntityIndex = index;
        BossPiece& boss = PutBoss(0, 0, Direction::RIGHT);
        play->Start();
        play->PassTurn();
        // The same jump of 3 as with a valid attack, now in the first turn because the interval is
        // 0.
        EXPECT_EQ(boss.X(), 3);
        EXPECT_THAT(errors.Text(), testing::HasSubstr("attackEntityIndex=" + std::to_string(index)));
    }
}

TEST_F(BossTest, StandsStillInAGameWithoutItsSetting) {
    const LoggedErrors errors;
    LayOut(twoRows);
    // LayOut has already written to the setting, so it is removed afterwards. From here on the
    // test must not call Setting().
    std::erase(play->board->GlobalSettings(), play->board->FindGlobalSetting(GlobalSettingIndex::BOSS));
    BossPiece& boss = PutBoss(0, 0, Direction::RIGHT);
    play->Start();
    play->PassTurn();
    EXPECT_TRUE(play->At(0, 0).HasEntity(boss));
    EXPECT_THAT(errors.Text(), testing::HasSubstr("BossGlobalSetting is null!!"));
}

TEST_F(BossTest, IsSavedWithWhatItHidesAndTurnsInTheEditor) {
    LayOut(twoRows);
    BossPiece& boss = PutBoss(1, 0, Direction::RIGHT);
    play->Start();
    // Scrolls over the upper right tile, not the one where the boss was put, and this turns it
    // from RIGHT to DOWN.
    EXPECT_TRUE(boss.OnWheelScrollCombination(*play->board, play->At(2, 1), -3, 'b'));

    // The new controller shares the game and thus its templates, but has a board of its own, so
    // what it holds comes from the saved text.
    PlayGameController loaded(play->game, {});
    ASSERT_EQ(JsonSerializationManager::Load(loaded, JsonSerializationManager::Save(*play->board)).message,
              "");

    EXPECT_EQ(loaded.GetTile(2, 1)->GetEntity<BossPiece>()->Direction(), Direction::DOWN);
    ASSERT_EQ(loaded.GetTile(2, 1)->HiddenEntities().size(), 1u);
    // The upper row reads 012345, so the cube hidden at x 2 has colour 2.
    EXPECT_EQ(loaded.GetTile(2, 1)->HiddenEntities()[0]->GetColor(), ColorIndex(2));
}

}  // namespace
}  // namespace board
