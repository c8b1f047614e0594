#include "board/entities/specials/rainbow_piece.h"
#include "game/board/boosters/booster_steps.h"
#include "game/board/boosters/booster_tile_choice.h"
#include "game/board/boosters/custom_hit_abilities.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/states/custom_after_play_game_state.h"
#include "support/game_play.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;
using enum BoosterIndex;
using testing::ElementsAre;

std::vector<Tile*> SpecialTiles(GamePlay& play) {
    std::vector<Tile*> tiles;
    std::ranges::copy_if(play.board->Tiles(), std::back_inserter(tiles),
                         [](const Tile* tile) { return Glintberry::HasSpecialPiece(*tile); });
    return tiles;
}

int TouchingPairs(const std::vector<Tile*>& tiles) {
    int ends = 0;
    for (const Tile* tile : tiles)
        ends += static_cast<int>(
            std::ranges::count_if(tiles, [&](Tile* t) { return Tile::IsAdjacent(*tile, *t); }));
    return ends / 2;
}

template <BoosterIndex... boosters>
void Arm(PlayGameController& controller) {
    (CustomPlayGameController::From(controller).AddStartBooster(boosters), ...);
}

template <typename Step>
int Queued(PlayGameController& controller) {
    return CustomAfterPlayGameState::Of(controller).Step<Step>().GetCreateBoosterCount();
}

void RunSteps(GamePlay& play) {
    play.board->PushState(GameStateIndex::AFTER_PLAY, AfterPlayParam{.timePaused = true});
}

TEST(BoostersTest, TwoStartApartAndThreeWithATouchingPair) {
    std::set<std::string> lines;
    for (int seed = 1; seed <= 30; ++seed) {
        SCOPED_TRACE(seed);
        {
            GamePlay two(FullBoardPicture(),
                         {.seed = seed, .prepare = Arm<START_WITH_LINE_PIECE, DOUBLE_FLYER>});
            EXPECT_EQ(SpecialTiles(two).size(), 2u);
            EXPECT_EQ(TouchingPairs(SpecialTiles(two)), 0);
            EXPECT_EQ(two.board->UsedMove(), 0);
            for (const std::string& row : two.Picture()) {
                if (const size_t at = row.find_first_of("HV"); at != row.npos)
                    lines.insert(row.substr(at, 1));
            }
        }
        GamePlay three(
            FullBoardPicture(),
            {.seed = seed,
             .prepare = Arm<START_WITH_LINE_PIECE, START_WITH_BOMB_PIECE, START_WITH_RAINBOW_PIECE>});
        EXPECT_EQ(SpecialTiles(three).size(), 3u);
        EXPECT_GE(TouchingPairs(SpecialTiles(three)), 1);
    }
    EXPECT_THAT(lines, ElementsAre("H", "V"));
}

TEST(BoostersTest, ALoneCubeGivesWayAndItsColourToTheRainbow) {
    GamePlay play({"000", "020", "111"},
                  {.prepare = Arm<START_WITH_RAINBOW_PIECE, START_WITH_LINE_AND_BOMB_PIECE>});

    EXPECT_THAT(play.Picture(), ElementsAre("000", "0c0", "111"));
}

TEST(BoostersTest, TheyAppearOneByOneWhileTapsWait) {
    GamePlay play(FullBoardPicture());
    Arm<START_WITH_BOMB_PIECE, START_WITH_BOMB_PIECE, START_WITH_BOMB_PIECE>(*play.board);
    RunSteps(play);

    play.RunFor(0.05);
    EXPECT_EQ(SpecialTiles(play).size(), 1u);
    play.RunFor(0.1);
    EXPECT_EQ(SpecialTiles(play).size(), 2u);
    EXPECT_TRUE(play.board->IsLockedInput());
    ASSERT_TRUE(play.play.Settle());
    EXPECT_FALSE(play.board->IsLockedInput());
}

TEST(BoostersTest, WhatFindsNoRoomStaysQueued) {
    GamePlay play({"B0B"}, {.prepare = [](PlayGameController& controller) {
                      CustomPlayGameController::From(controller).AddPicnicBasketBooster(DOUBLE_FLYER);
                      CustomPlayGameController::From(controller).AddPicnicBasketBooster(DOUBLE_FLYER);
                  }});
    EXPECT_THAT(play.Picture(), ElementsAre("B0B"));
    EXPECT_EQ(Queued<CustomCheckPicnicBasketStep>(*play.board), 2);

    Arm<DOUBLE_FLYER, START_WITH_BOMB_PIECE>(*play.board);
    RunSteps(play);
    ASSERT_TRUE(play.play.Settle());
    EXPECT_THAT(play.Picture(), ElementsAre("BFB"));
    EXPECT_EQ(Queued<CustomCheckBoosterStep>(*play.board), 1);
}

TEST(BoostersTest, NeitherASelectedHammerNorACopyOfThePlayTakesThem) {
    GamePlay play(FullBoardPicture());
    Arm<DOUBLE_FLYER>(*play.board);
    play.board->SetIsIngameBoosterSelected(true);
    RunSteps(play);
    ASSERT_TRUE(play.play.Settle());

    const std::unique_ptr<PlayGameController> copy = play.board->Clone();
    copy->PushState(GameStateIndex::AFTER_PLAY);
    ASSERT_TRUE(HeadlessPlay(*copy).Settle());
    EXPECT_EQ(Queued<CustomCheckBoosterStep>(*copy), 0);
    EXPECT_EQ(SpecialTiles(play).size(), 0u);

    play.board->SetIsIngameBoosterSelected(false);
    RunSteps(play);
    ASSERT_TRUE(play.play.Settle());
    EXPECT_EQ(SpecialTiles(play).size(), 1u);
}

TEST(BoostersTest, TheBasketIsShownFirstAndItsFailureCostsNothing) {
    struct Basket : IEventEffects {
        engine::Task<> CreatePicnicBasketEffect(std::span<Tile* const> end,
                                                std::span<Entity* const>) override {
            targets.assign(end.begin(), end.end());
            co_await engine::Delay(1);
            throw std::runtime_error("the basket tore");
        }
        std::vector<Tile*> targets;
    } basket;
    GamePlay play(FullBoardPicture());
    play.board->SubjectManager().SubscribeSubjects(basket);
    play.board->AddPicnicBasketBooster(START_WITH_BOMB_PIECE);
    play.board->AddPicnicBasketBooster(DOUBLE_FLYER);
    RunSteps(play);

    play.RunFor(0.9);
    EXPECT_EQ(basket.targets.size(), 2u);
    EXPECT_EQ(SpecialTiles(play).size(), 0u);
    ASSERT_TRUE(play.play.Settle());
    EXPECT_THAT(SpecialTiles(play), testing::UnorderedElementsAreArray(basket.targets));
}

TEST(BoostersTest, TheChoiceEndsWhenEveryTileWouldTakeTheLastMove) {
    GamePlay play({"00"});
    CheckBoosterStep queue;
    queue.AddBooster(*play.board->Arena().Make<RainbowPiece>());
    play.board->GetTile(1, 0)->SetVisible(false);
    const TileLock noTap(*play.board->GetTile(1, 0));
    play.board->GetTile(0, 0)->SetVisible(false);

    auto choice = GetBoosterInfoList(1, {play.board->GetTile(0, 0)}, *play.board, queue);

    ASSERT_TRUE(choice.IsDone());
    EXPECT_TRUE(choice.Result().tiles.empty());
    EXPECT_TRUE(queue.CanCreate(*play.board));
}

TEST(BoostersTest, TheHammerReachesALockOverNothing) {
    GamePlay play({"00."}, {.prepare = [](PlayGameController& controller) {
                      controller.GetTile(2, 0)->AddOrUpdateEntity(
                          *controller.CreateEntity(EntityIndex::PASSABLE_BLOCKER_LOCK));
                  }});
    CustomHitOneTileAbility hammer(false, HitType::ABILITY);

    EXPECT_TRUE(play.board->CanUseAbility(hammer, play.board->GetTile(2, 0)->AsSpan()));
}

TEST(BoostersTest, TheHammerBreaksOneCubeAndCostsNoMove) {
    GamePlay play({"C#.", "0#0", "1#0"});
    CustomHitOneTileAbility hammer(false, HitType::ABILITY);
    const auto at = [&](int x, int y) { return play.board->GetTile(x, y)->AsSpan(); };
    EXPECT_FALSE(play.board->CanUseAbility(hammer, at(0, 2)));
    EXPECT_FALSE(play.board->CanUseAbility(hammer, at(2, 2)));
    ASSERT_TRUE(play.board->CanUseAbility(hammer, at(0, 0)));

    play.board->UseAbility(hammer, at(0, 0));
    ASSERT_TRUE(play.play.Settle());

    EXPECT_THAT(play.BrokenPicture(), ElementsAre("...", "...", "x.."));
    EXPECT_EQ(play.board->AllowedMove(), 30);
}

}  // namespace
}  // namespace game
