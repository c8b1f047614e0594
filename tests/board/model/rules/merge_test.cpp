/*
 * Checks what happens when special pieces merge: which pair is chosen, where its ability runs,
 * what it costs, and how the board recovers from a failure. Load registers two merge rules with
 * the game, builds the board and starts it; Place swaps cubes for special pieces, and Tap plays
 * one move. The rules share one NotedAbility, which writes the tiles it ran on into ranOn.
 * ChainGame differs from PlainGame only in its interaction strategy.
 */
#include "board/abilities/ability.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"
#include "board/model/rules/interaction_helper.h"
#include "engine/core/frame_loop.h"
#include "support/plain_game.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// A coloured special piece of any kind that does nothing of its own.
class Firework final : public EntityKind<Firework, SpecialPiece<ZeroParameter>> {
public:
    explicit Firework(EntityIndex index) : EntityKind(index) {}
    // The pictures use only the digits 0 to 2, so this colour matches none of their cubes.
    ColorIndex GetColor() const override { return ColorIndex(9); }
};

// Notes where it ran; prepares itself with a random number, as some merges do.
class NotedAbility final : public Ability {
public:
    explicit NotedAbility(std::vector<int>& ranOn) : ranOn(&ranOn) {}
    // The copy keeps the same pointer, so a clone made by the board still writes to the test's
    // list.
    Ability* Clone(board::Arena& arena) const override { return arena.Make<NotedAbility>(*this); }
    // The draw matters to the hint test: a search that prepared merges with the board's generator
    // and didn't undo it could change what falls next.
    void OnMerge(PlayGameController& controller, MergeCondition&) override { controller.Random().Next(0, 6); }
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    engine::Task<> Run(PlayGameController&, std::span<Tile* const> targets) override {
        for (const Tile* tile : targets)
            ranOn->push_back(tile->Index());
        // Not a coroutine: the notes are made during the call, and an empty task is handed back.
        return {};
    }

private:
    std::vector<int>* ranOn;
};

class ChainGame : public PlainGame {
public:
    const IInteractionStrategy& InteractionStrategy() const override { return strategy; }

private:
    ChainMergeInteractionStrategy strategy;
};

constexpr auto line = EntityIndex::LINE_PIECE;
constexpr auto bomb = EntityIndex::BOMB_PIECE;

class MergeTest : public testing::Test {
protected:
    void Load(std::shared_ptr<PlainGame> newGame, const std::vector<std::string_view>& picture) {
        Load(std::move(newGame), picture, view);
    }
    void Load(std::shared_ptr<PlainGame> newGame, const std::vector<std::string_view>& picture,
              IPlayGameView& shownBy) {
        game = std::move(newGame);
        for (const MergeRule& rule : {MergeRule{line, line, &ability, false, false, 1},
                                      MergeRule{line, bomb, &ability, true, false, 2}}) {
            // The game keeps plain pointers and the fixture owns the conditions, so they have to
            // outlive the game's use of them.
            game->mergeConditions.push_back(rules.emplace_back(std::make_unique<MergeCondition>(rule)).get());
        }
        board = LoadBoard(game, picture, {.view = &shownBy});
        HeadlessPlay(*board).Start();
    }
    void Place(EntityIndex kind, int x, int y) {
        board->GetTile(x, y)->SetEntity(*board->Arena().Make<Firework>(kind));
    }
    void Tap(int x, int y) { HeadlessPlay(*board).Tap(*board->GetTile(x, y)); }

    // Members are destroyed from last to first, so the board goes before the rules, the ability
    // and the view that it uses.
    InstantView view;
    std::vector<int> ranOn;
    NotedAbility ability{ranOn};
    std::vector<std::unique_ptr<MergeCondition>> rules;
    std::shared_ptr<PlainGame> game;
    std::unique_ptr<PlayGameController> board;
};

TEST_F(MergeTest, ClusterMergesIntoItsStrongestPair) {
    Load(std::make_shared<ChainGame>(), {"0022", "1010"});
    Place(line, 0, 0);
    Place(line, 1, 0);
    Place(bomb, 2, 0);
    Tap(0, 0);
    // Where it was tapped, the line that joined first, the bomb.
    EXPECT_THAT(ranOn, ElementsAre(0, 0, 2));
    EXPECT_EQ(board->AllowedMove(), 29);
    // All three pieces are gone, including the line at (1, 0) on which nothing ran: the upper
    // cubes of columns 0 to 2 fell one row.
    EXPECT_THAT(Picture(*board), ElementsAre("...2", "0020"));
}

TEST_F(MergeTest, NeighbourMergesIntoTheTappedPiece) {
    Load(std::make_shared<PlainGame>(), {"0100", "1011", "0100"});
    Place(bomb, 1, 1);
    Place(line, 1, 0);
    Place(line, 1, 2);
    Tap(1, 1);
    // Both rank alike, so the upper one merges.
    EXPECT_THAT(ranOn, ElementsAre(5, 9, 5));
    EXPECT_NE(board->GetTile(1, 0)->GetEntity(line), nullptr);
    EXPECT_EQ(board->AllowedMove(), 29);
}

// An animation that breaks must not leave the board waiting for it.
TEST_F(MergeTest, FailedAnimationLeavesNothingLocked) {
    // NextFrame needs a running loop; the virtual clock lets frames pass without real waiting.
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    class BrokenView : public InstantView {
        engine::Task<> OnMerge(std::span<Tile* const>, Tile&, MergeCondition&) override {
            // Waiting one frame makes the failure arrive while the merge is under way, not in the
            // call that starts it.
            co_await engine::NextFrame();
            throw std::runtime_error("no such effect");
        }
    } brokenView;
    Load(std::make_shared<PlainGame>(), {"0022", "1010"}, brokenView);
    Place(line, 0, 0);
    Place(bomb, 1, 0);
    Tap(0, 0);
    EXPECT_FALSE(board->GetTile(0, 0)->IsLocked());
    // The failed merge costs no move. The pair of 2s in the upper row can then still be cleared,
    // which shows that the board takes input again.
    EXPECT_EQ(board->AllowedMove(), 30);
    Tap(2, 1);
    EXPECT_EQ(board->AllowedMove(), 29);
    // The view and the loop are locals and die before the fixture's members, so the board that
    // uses them must go first.
    board.reset();
}

// The hint comes when the player hesitates; what falls next must not depend on that.
TEST_F(MergeTest, LookingForAHintDrawsNothing) {
    Load(std::make_shared<PlainGame>(), {"0022", "1010"});
    Place(line, 0, 0);
    Place(line, 1, 0);
    const uint64_t before = Checksum(*board);
    EXPECT_EQ(board->GetBestInteraction()->Priority(), 101);
    EXPECT_EQ(Checksum(*board), before);
}

}  // namespace
}  // namespace board
