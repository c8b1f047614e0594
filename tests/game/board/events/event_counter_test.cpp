#include "board/model/rules/merge_condition.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "support/game_play.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;

bool CarriesTreat(const Entity* entity) {
    const auto* const cube = entity ? entity->As<CustomNormalPiece>() : nullptr;
    return cube && cube->IsVuzezAriro();
}

struct Treats final : IVuzezAriro {
    float GetValue(int) const override { return share; }
    bool CanCollect() const override { return isOn; }
    bool CanUpdateDestroyCount(const Entity& entity) const override { return CarriesTreat(&entity); }
    void UpdateTempProgress(int count) override { collected += count; }

    float share = 0.25f;
    bool isOn = true;
    int collected = 0;
};

struct FlyAways final : IZazoviZarer {
    bool CanUpdateCreateCount(const Entity& entity) const override {
        return entity.Index() == EntityIndex::FLY_AWAY_PIECE;
    }
    bool CanUpdateDestroyCount(const Entity&) const override { return false; }
    bool CanUpdateMergeCount(const MergeCondition& merge) const override {
        return merge.Rule().entityIndex2 == EntityIndex::FLY_AWAY_PIECE;
    }
    void UpdateTempProgress(int count) override { collected += count; }

    int collected = 0;
};

class EventCounterTest : public testing::Test {
protected:
    EventCounterTest() {
        treats = {};
        flyAways = {};
    }

    static void Join(PlayGameController& controller) {
        CustomPlayGameController::From(controller).EventCounter().Join({&treats, &flyAways});
    }
    static long TreatsOn(const GamePlay& play) {
        return std::ranges::count_if(play.board->Tiles(), CarriesTreat, &Tile::Piece);
    }

    static inline Treats treats;
    static inline FlyAways flyAways;
};

TEST_F(EventCounterTest, TheShareOfCubesCarriesTreatsWhileTheEventCollects) {
    EXPECT_EQ(TreatsOn(GamePlay({"0011", "2233"}, {.prepare = Join})), 2);
    EXPECT_EQ(TreatsOn(GamePlay({"00110", "22331"}, {.prepare = Join})), 3);
    treats.isOn = false;
    EXPECT_EQ(TreatsOn(GamePlay({"0011", "2233"}, {.prepare = Join})), 0);
}

TEST_F(EventCounterTest, BrokenTreatsCountAndNewCubesBringMore) {
    struct Effects : IEventEffects {
        void CreateVuzezAriroEffect(Tile&) override { ++shown; }
        int shown = 0;
    } effects;
    treats.share = 1;
    GamePlay play({"CCC", "000", "112"}, {.prepare = Join});
    play.board->SubjectManager().SubscribeSubjects(effects);

    const std::unique_ptr<PlayGameController> copy = play.board->Clone();
    ASSERT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(0, 1)));
    EXPECT_EQ(treats.collected, 0);

    for (const int x : {0, 1})
        play.board->GetTile(x, 0)->Piece()->As<CustomNormalPiece>()->SetIsVuzezAriro(false);
    ASSERT_TRUE(play.Tap(0, 1));
    EXPECT_EQ(treats.collected, 3);
    EXPECT_EQ(effects.shown, 3);
    EXPECT_EQ(TreatsOn(play), 4);
}

TEST_F(EventCounterTest, BonusTimeCollectsNothing) {
    treats.share = 1;
    GamePlay play({"0012", "2121"}, {.goal = 2, .prepare = Join});
    ASSERT_TRUE(play.Tap(0, 1));
    play.board->StartBonusTime();
    play.RunFor(20);

    EXPECT_EQ(TreatsOn(play), 0);
    EXPECT_EQ(treats.collected, 2);
}

TEST_F(EventCounterTest, OnlyFlyAwaysThatThePlayerMakesOrMergesCount) {
    GamePlay play({"FF#00000#1", "23#12121#2"}, {.prepare = Join});
    play.board->AddStartBooster(BoosterIndex::DOUBLE_FLYER);
    play.board->PushState(GameStateIndex::AFTER_PLAY);
    ASSERT_TRUE(play.play.Settle());
    EXPECT_EQ(flyAways.collected, 0);

    ASSERT_TRUE(play.Tap(3, 1));
    EXPECT_EQ(flyAways.collected, 1);
    ASSERT_TRUE(play.Tap(0, 1));
    EXPECT_EQ(flyAways.collected, 2);
}

}  // namespace
}  // namespace game
