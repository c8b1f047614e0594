/*
 * Follows a hit through the layers of a tile: what it takes off, what it sets off on other tiles,
 * what it scores and how long the tile stays held. The board has no creators, so an emptied tile
 * stays empty. Tests that care only for the outcome call BeInstant first, so that the effect is
 * there when Hit returns. The last two leave the view slow and end each animation themselves.
 */
#include "board/abilities/ability.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/entity_kind.h"
#include "support/plain_game.h"
#include "support/slow_view.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using PlayTileExtension::Hit;

// Notes when it fires, and what then stands on its tile.
class NotingAbility final : public Ability {
public:
    explicit NotingAbility(std::vector<const Entity*>& seen) : seen(&seen) {}
    engine::Task<> Run(PlayGameController&, std::span<Tile* const> targets) override {
        seen->push_back(targets[0]->Piece());
        return {};
    }
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    Ability* Clone(Arena& arena) const override { return arena.Make<NotingAbility>(*this); }

private:
    // Belongs to the test. A clone copies the pointer and so writes to the same list.
    std::vector<const Entity*>* seen;
};

class FiringPiece final : public EntityKind<FiringPiece, SpecialPiece<ZeroParameter>> {
public:
    explicit FiringPiece(board::Ability& fired) : EntityKind(EntityIndex::BOMB_PIECE) { SetAbility(&fired); }
    // Only reports a result; the caller fires the ability and then removes the piece, as
    // APieceFiresBeforeItLeaves shows.
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        return {true, true, false};
    }
};

// Goes whenever a cube does.
class Mourner final : public EntityKind<Mourner, EntityWithParameter<ZeroParameter>> {
public:
    Mourner() : EntityKind(EntityIndex::NORMAL_SHADE, board::Layer::SHADE) {
        Answer(Rule::ReactsToDestruction, true);
    }
    // True takes the shade itself away. Neither tile is looked at, so the distance to the
    // destroyed cube plays no part.
    bool OnDestroyEntity(PlayGameController&, Tile&, Tile&, Entity& destroyed) override {
        return destroyed.Has(Trait::NormalPiece);
    }
};

class HitTest : public testing::Test {
protected:
    Tile& At(int x, int y) { return *board->GetTile(x, y); }
    template <typename T, typename... Arguments>
    T& Put(Tile& tile, Arguments&&... arguments) {
        // Forwarding keeps an ability a reference to the object in the arena; a parameter taken by
        // value would be a copy that is gone after the call.
        T* const entity = board->Arena().Make<T>(std::forward<Arguments>(arguments)...);
        tile.SetEntity(*entity);
        return *entity;
    }

    std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>();
    SlowView view;
    std::unique_ptr<PlayGameController> board = LoadBoard(game, {"012", "012", "012"}, {.view = &view});
};

TEST_F(HitTest, ACoverShieldsThePiece) {
    view.BeInstant();
    Put<Cover>(At(0, 0), 2);
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_TRUE(At(0, 0).HasLayer(Layer::COVER));
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_FALSE(At(0, 0).HasLayer(Layer::COVER));
    EXPECT_TRUE(At(0, 0).Piece());
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_FALSE(At(0, 0).Piece());
}

TEST_F(HitTest, AnInfiniteHitClearsTheTile) {
    view.BeInstant();
    Put<Cover>(At(0, 0), 3);
    // The infinite hit works on a locked tile too, and takes off a cover of 3 at once where a
    // plain hit lowers it by 1.
    At(0, 0).Lock();
    PlayTileExtension::HitInfinite(At(0, 0), *board, HitType::INFINITE, nullptr, false);
    EXPECT_TRUE(At(0, 0).Entities().empty());
    At(0, 0).Unlock();
}

TEST_F(HitTest, SplashesReachTheNeighboursOnly) {
    view.BeInstant();
    Put<Cover>(At(1, 0), 1);
    Put<Cover>(At(1, 1), 1);
    Put<Cover>(At(2, 0), 1);
    Hit(At(0, 0), *board, HitType::NONE, nullptr, false);
    EXPECT_TRUE(At(1, 0).HasLayer(Layer::COVER)) << "a hit without a kind sends none";
    // Gives the second hit a cube to take, whatever the first one left. Its splash reaches (1,0),
    // but neither the diagonal (1,1) nor (2,0), two tiles away.
    Put<NormalPiece>(At(0, 0), ColorIndex(0));
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_FALSE(At(1, 0).HasLayer(Layer::COVER));
    EXPECT_TRUE(At(1, 1).HasLayer(Layer::COVER));
    EXPECT_TRUE(At(2, 0).HasLayer(Layer::COVER));
}

TEST_F(HitTest, OneAbilityChangesATileOnce) {
    view.BeInstant();
    std::vector<const Entity*> seen;
    Ability& ability = *board->Arena().Make<NotingAbility>(seen);
    Cover& cover = Put<Cover>(At(0, 0), 3);
    Hit(At(0, 0), *board, HitType::ABILITY, &ability, false);
    Hit(At(0, 0), *board, HitType::ABILITY, &ability, false);
    // The second hit by the same ability was ignored: 3 fell to 2, not to 1. After the clearing it
    // counts again.
    EXPECT_EQ(cover.Durability(), 2);
    board->ClearAbilityResistance();
    Hit(At(0, 0), *board, HitType::ABILITY, &ability, false);
    EXPECT_EQ(cover.Durability(), 1);
}

TEST_F(HitTest, APieceFiresBeforeItLeaves) {
    view.BeInstant();
    std::vector<const Entity*> seen;
    FiringPiece& piece = Put<FiringPiece>(At(0, 0), *board->Arena().Make<NotingAbility>(seen));
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_THAT(seen, testing::ElementsAre(&piece));
    EXPECT_EQ(At(0, 0).Piece(), nullptr);
}

TEST_F(HitTest, SomeGoWhenOthersDo) {
    view.BeInstant();
    for (Tile* tile : {&At(0, 1), &At(2, 2)})
        Put<Mourner>(*tile);
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_FALSE(At(0, 1).HasLayer(Layer::SHADE));
    EXPECT_FALSE(At(2, 2).HasLayer(Layer::SHADE));
}

TEST_F(HitTest, EveryHitThatChangesScoresAlsoTheLast) {
    view.BeInstant();
    game->scores.SetScores(EntityIndex::BLOCKER_LOCK, {.destroyScore = 100, .hitScore = 1});
    Put<Cover>(At(0, 0), 2);
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_EQ(board->Score(), 1);
    // The last hit scores its own 1 and the 100 for the destruction, on top of the 1 from before.
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_EQ(board->Score(), 102);
}

TEST_F(HitTest, WhatAHitHasTakenOffIsNotHitAnyMore) {
    struct Crusher : EntityKind<Crusher, EntityWithParameter<ZeroParameter>> {
        Crusher() : EntityKind(EntityIndex::CAPTURE_LOCK, board::Layer::LOCK) {}
        HitResult Hit(PlayGameController&, Tile& tile, HitType, board::Ability*) override {
            // Removes the piece in the middle of a hit that would otherwise reach it next. The hit
            // has to notice, or the ability of a piece no longer there would fire.
            tile.DestroyEntity(Layer::PIECE);
            return HitResult::NONE;
        }
    };
    view.BeInstant();
    std::vector<const Entity*> seen;
    Put<FiringPiece>(At(0, 0), *board->Arena().Make<NotingAbility>(seen));
    Put<Crusher>(At(0, 0));
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_THAT(seen, testing::IsEmpty());
}

TEST_F(HitTest, SpreadStaysWhereTheHitGotThrough) {
    view.BeInstant();
    // The spread is made from this template. The cover at (0,0) absorbs the hit, so only (2,2)
    // receives it.
    game->AddTemplate<Thing>(EntityIndex::SPREAD, Layer::SPREAD);
    Put<Cover>(At(0, 0), 2);
    for (Tile* tile : {&At(0, 0), &At(2, 2)})
        Hit(*tile, *board, HitType::ABILITY, nullptr, true);
    EXPECT_THAT(board->GetTilesByEntityIndex(EntityIndex::SPREAD), testing::ElementsAre(&At(2, 2)));
}

TEST_F(HitTest, TheTileIsHeldWhileTheHitIsShown) {
    const int scoreBefore = board->Score();
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    EXPECT_TRUE(At(0, 0).IsLockedDrop());
    EXPECT_FALSE(board->IsBoardStable());
    // Each call ends one animation. The piece is gone after the first, but the tile is held until
    // the second is over.
    view.Finish();  // the hit
    EXPECT_EQ(At(0, 0).Piece(), nullptr);
    EXPECT_TRUE(At(0, 0).IsLockedDrop()) << "the destruction";
    view.Finish();
    EXPECT_FALSE(At(0, 0).IsLockedDrop());
    EXPECT_EQ(board->Score(), scoreBefore + 10);
}

TEST_F(HitTest, ABrokenAnimationReleasesTheTile) {
    Hit(At(0, 0), *board, HitType::ABILITY, nullptr, false);
    view.Finish();
    // Fails the second animation, the destruction. The tile and the running task must be released
    // on this way out as well.
    view.Fail();
    EXPECT_FALSE(At(0, 0).IsLocked() || At(0, 0).IsLockedDrop());
    EXPECT_FALSE(board->HasRunningTasks());
}

}  // namespace
}  // namespace board
