/*
 * Checks abilities that move pieces or change them in place: shuffling, switching two tiles,
 * turning special pieces into cubes and moving a large boss. A staged view records which phases an
 * ability goes through and can break one of them. The tests then look for what must hold at the
 * end: a move is available, no piece is lost, and no tile stays locked.
 */
#include "board/abilities/ability_view.h"
#include "board/abilities/rearranging/convert_special_to_normal_ability.h"
#include "board/abilities/rearranging/jump_move_ability.h"
#include "board/abilities/rearranging/shuffle_abilities.h"
#include "board/abilities/rearranging/switch_ability.h"
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/boss/boss_piece.h"
#include "board/entities/locks/covers.h"
#include "board/model/rules/interaction_helper.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// Each stage takes a second, and may fail then.
struct StagedView : IAbilityView {
    engine::Task<> OnPrepareAbility(IPlayGameView&, Ability&, std::span<Tile* const>, std::span<Tile* const>,
                                    TileCallback) override {
        return Stage("prepare");
    }
    engine::Task<> OnRun(IPlayGameView&, Ability&, std::span<Tile* const>, std::span<Tile* const>) override {
        return Stage("run");
    }
    engine::Task<> OnAfterRun(IPlayGameView&, Ability&, std::span<Tile* const>,
                              std::span<Tile* const>) override {
        return Stage("after");
    }
    // The name is taken by value because a coroutine keeps its own copy of such a parameter; a
    // reference would dangle once the caller's temporary is gone, and the name is needed again
    // after the wait.
    engine::Task<> Stage(std::string name) {
        stages.push_back(name);
        co_await engine::Delay(1);
        // The stage has been recorded by now, so a failing stage still shows up in the list.
        if (name == failing) throw std::runtime_error("the animation broke");
    }

    std::vector<std::string> stages;
    // Must equal a stage's name exactly to make that stage throw.
    std::string failing;
};

bool OffersAMove(const FrameworkPlay& play) {
    return InteractionHelper::IsInteractable(*play.board, std::nullopt);
}

// The first row has two cubes of colour 0, so bringing them together is enough. In the second all
// six colours differ, and no order gives a pair, so colours have to change. The cover survives in
// both cases.
TEST(ShuffleAbilityTest, FindsAMoveByMovingPiecesAndElseByNewColours) {
    for (const auto& [row, recolours] : {std::pair("012340", false), std::pair("012345", true)}) {
        StagedView view;
        FrameworkPlay play({row});
        play.Put<DurableCover>(1, 0, 1);
        play.Start();
        ShuffleAbility ability;
        ability.SetView(&view);
        play.Fire(ability, 0, 0);
        EXPECT_TRUE(OffersAMove(play));
        EXPECT_EQ(ability.ShuffleHistories().at(0).colorChanged, recolours);
        EXPECT_EQ(play.Count(EntityIndex::DURABLE_COVER), 1);
        EXPECT_THAT(view.stages, ElementsAre("prepare", "run", "after"));
    }
}

// The wall keeps the two cubes apart, so neither a new order nor new colours give a move. The
// board stays as it was and no shuffle is recorded.
TEST(ShuffleAbilityTest, LeavesABoardThatNoArrangementHelps) {
    FrameworkPlay play({"0#1"});
    play.Start();
    ShuffleAbility ability;
    play.Fire(ability, 0, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("0#1"));
    EXPECT_TRUE(ability.ShuffleHistories().empty());
}

TEST(ShuffleAbilityTest, TheBoosterShufflesByTheGamesRule) {
    FrameworkPlay play({"012340"});
    play.Start();
    // Cleared after the start, so the booster has to manage with no rule set.
    play.game->shuffleRule = nullptr;
    ShuffleAllAbility ability(false);
    EXPECT_TRUE(ability.CanUseAbility(*play.board, {}));
    EXPECT_TRUE(ability.Run(*play.board, {}).IsDone());
    EXPECT_TRUE(OffersAMove(play));
}

TEST(SwitchAbilityTest, ExchangesTwoDifferentTilesThatCanMove) {
    FrameworkPlay play({"01B."});
    play.Put<FixedBlockerPiece>(3, 0, 1);
    play.Start();
    SwitchAbility ability;
    // The fixed blocker on x 3 cannot move, so a pair that includes it is refused.
    EXPECT_FALSE(ability.CanUseAbility(*play.board, std::array{&play.At(0, 0), &play.At(3, 0)}));
    // Either would lose a piece.
    for (const int x : {1, 3})
        EXPECT_TRUE(ability.Run(*play.board, std::array{&play.At(1, 0), &play.At(x, 0)}).IsDone());
    // Starting from "01B", only this exchange takes effect and gives "B10". Had one of the two
    // runs before it changed anything, x 1 would show it.
    EXPECT_TRUE(ability.Run(*play.board, std::array{&play.At(0, 0), &play.At(2, 0)}).IsDone());
    EXPECT_THAT(play.Picture()[0], testing::StartsWith("B10"));
}

// Four special pieces could be converted and three are, while the rainbow is left alone. New cubes
// need a real colour, or they could not be matched. There is no run stage here, only one before
// and one after.
TEST(ConvertSpecialToNormalAbilityTest, TurnsSoManyIntoCubesThatCanBeMatched) {
    StagedView view;
    FrameworkPlay play({"HBFVa"});
    play.Start();
    play.Fire<ConvertSpecialToNormalAbility>(0, 0, &view, 3);
    EXPECT_EQ(play.Count(EntityIndex::NORMAL_PIECE), 3);
    EXPECT_EQ(play.Count(EntityIndex::RAINBOW_PIECE), 1);
    for (const Tile* tile : play.board->Tiles())
        EXPECT_TRUE(!tile->HasEntity(EntityIndex::NORMAL_PIECE) || tile->Piece()->GetColor().IsRealColor());
    EXPECT_THAT(view.stages, ElementsAre("prepare", "after"));
}

// The boss covers 2 x 2 tiles and moves one step to the right. It must end up there even when a
// stage throws, because otherwise the tiles and its own position would disagree.
TEST(JumpMoveAbilityTest, LandsAndLetsGoOfItsTilesAlsoWhenAnAnimationFails) {
    for (const char* failing : {"", "prepare", "run"}) {
        StagedView view;
        view.failing = failing;
        FrameworkPlay play({"012", "345"});
        auto& boss = play.Put<BossPiece>(0, 0, ColorIndex(0), 2, 2);
        play.Start();
        // The boss's own position is changed before the jump, while the tiles still list it at the
        // old place; the ability brings them into line.
        boss.SetX(1);
        const JumpMoveData jump{.targetEntity = &boss, .fromTile = &play.At(0, 0), .toTile = &play.At(1, 0)};

        play.Fire<JumpMoveAbility>(0, 0, jump, nullptr, nullptr, &view);

        // Column 0 shows its cubes 0 and 3 again, which the boss had covered.
        EXPECT_THAT(play.Picture(), ElementsAre("0..", "3.."));
        for (const Tile* tile : play.board->Tiles()) {
            EXPECT_EQ(tile->HasEntity(boss), tile->X() >= 1);
            // Under the boss each tile keeps its cube as a hidden entity, and the column it left
            // must have none.
            EXPECT_EQ(tile->HiddenEntities().size(), tile->X() >= 1 ? 1u : 0u);
            EXPECT_FALSE(tile->IsLocked() || tile->IsLockedDrop());
        }
    }
}

}  // namespace
}  // namespace board
