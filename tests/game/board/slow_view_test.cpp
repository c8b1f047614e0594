/*
 * Plays twenty random games with a view whose animations last random times, and with taps that do
 * not wait for the board. A seed determines the board, the delays and the taps, so a failing game
 * can be played again. Each game runs frame by frame to its end, then through the bonus time, and
 * afterwards no lock, pause or gap may remain. Errors written to the console are gathered over all
 * games and checked last.
 */
#include "engine/core/console.h"
#include "engine/core/random.h"
#include "support/game_play.h"

#include <string>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

// Every animation takes a time of its own, as with all the lags of a busy phone.
class SlowView final : public board::InstantView {
public:
    explicit SlowView(engine::Random& random) : random(random) {}

    engine::Task<> OnDestroyEntity(board::Tile&, board::Entity&, board::Ignored) override {
        return Take(0.3);
    }
    engine::Task<> OnMove(board::Tile&, board::Tile&) override { return Take(0.1); }
    engine::Task<> OnMakeEntity(board::Tile&, board::Entity&, board::MakeEntityReason) override {
        return Take(0.3);
    }
    engine::Task<> OnHitEntity(board::Tile&, board::Entity&, board::HitType) override { return Take(0.1); }
    engine::Task<> OnConvert(board::Tile&, board::Entity&, board::Entity*) override { return Take(0.5); }
    engine::Task<> OnShuffle(std::span<const board::ShuffleHistory>, board::ShuffleReason) override {
        return Take(1);
    }
    engine::Task<> OnMerge(std::span<board::Tile* const>, board::Tile&, board::MergeCondition&) override {
        // Counted so that the test can show at the end that merges took place at all.
        ++merges;
        return Take(0.6);
    }
    engine::Task<> OnDynamicFlyAway(board::FlyAwayAttackData&, int) override { return Take(1.5); }
    engine::Task<> OnPrepareAbility(board::Ability&, std::span<board::Tile* const>,
                                    std::span<board::Tile* const> affected,
                                    board::TileCallback onTileComplete) override {
        // Each tile is reported by a task of its own. The returned task does not wait for them, so
        // the ability may be over before or after its last tile is reached.
        for (board::Tile* tile : affected)
            effects.Run(Reach(*tile, onTileComplete));
        return Take(1);
    }
    void OnMatch(board::Tile& tile, std::span<board::Tile* const>) override {
        auto& play = static_cast<CustomPlayGameController&>(tile.Controller());
        // The board is paused from another task while the match goes on, so the pause overlaps
        // whatever else is running.
        play.Start(Pause(play));
    }

    int merges = 0;

private:
    engine::Task<> Take(double atMostSeconds) {
        // One time in four there is no wait at all, so the path that finishes at once is mixed
        // with the slow ones.
        if (random.Next(0, 4) == 0) co_return;
        co_await engine::Delay(atMostSeconds * random.NextDouble());
    }
    engine::Task<> Reach(board::Tile& tile, board::TileCallback onTileComplete) {
        co_await Take(0.8);
        onTileComplete(tile);
    }
    engine::Task<> Pause(CustomPlayGameController& play) {
        // Held by the coroutine, so the board goes on when the wait is over.
        const BoardPause pause(play);
        co_await engine::Delay(0.3);
    }

    engine::Random& random;
    engine::TaskScope effects{"effects"};
};

}  // namespace

// Taps at any moment, animations of any length: nothing hangs, nothing fails, no lock is forgotten.
TEST(SlowViewTest, ImpatientPlayerReachesTheEnd) {
    std::vector<std::string> failures;
    const engine::Subscription console =
        engine::Console::Listen([&](engine::ConsoleEntry kind, std::string_view text) {
            // Nothing is asserted in here; the texts are kept for the check after the last game.
            if (kind == engine::ConsoleEntry::Error) failures.emplace_back(text);
        });
    int merges = 0;
    for (int seed = 1; seed <= 20; ++seed) {
        SCOPED_TRACE(seed);
        engine::Random random(static_cast<uint64_t>(seed));
        SlowView view(random);
        std::vector<std::string> picture(9, std::string(8, '?'));
        for (std::string& row : picture) {
            for (char& symbol : row)
                symbol = "????HVBFbc|"[random.Next(0, 11)];
        }
        // Written after the random filling, so the whole top row is the same in each game.
        picture.front() = "CCCCCCCC";
        GamePlay game({picture.begin(), picture.end()}, {.goal = 150, .seed = seed, .view = &view});
        CustomPlayGameController& board = *game.board;
        const int tileCount = static_cast<int>(board.Tiles().size());

        // 36000 frames. A game that hangs then fails the check below, where it would otherwise run
        // on without end.
        constexpr int longestPlay = 60 * 60 * 10;
        int frame = 0;
        for (; frame < longestPlay && !game.play.HasEnded(); ++frame) {
            game.loop.RunFrame();
            board.Update();
            // About one frame in ten has a tap, whether the board is ready for it or not. That it
            // takes such taps without harm is the point of the test.
            if (random.Next(0, 10) != 0) continue;
            board::Tile& tile = *board.Tiles()[static_cast<size_t>(random.Next(0, tileCount))];
            board.HandleUserInput(tile.AsSpan());
        }

        ASSERT_LT(frame, longestPlay);
        merges += view.merges;
        ASSERT_GE(board.AllowedMove(), 0);
        ASSERT_EQ(game.play.HasWon(), board.IsMissionCompleted());
        board.StartBonusTime();
        // The frames go on counting from the game, so play and bonus share one limit.
        for (; frame < longestPlay && board.GetCurrentStateIndex() == board::GameStateIndex::BONUS; ++frame) {
            game.loop.RunFrame();
            board.Update();
        }
        ASSERT_LT(frame, longestPlay);
        // Effects that nobody waited for may still be running, the longest for 1.5 seconds.
        // Looking at the locks before they end would find some that are rightly held.
        game.loop.RunFor(5);
        EXPECT_FALSE(board.IsLockedInput());
        EXPECT_FALSE(board.IsPaused());
        for (const board::Tile* tile : board.Tiles()) {
            EXPECT_FALSE(tile->IsLocked() || tile->IsLockedDrop() || tile->IsLockedFlyAway() ||
                         tile->IsLockedRainbow())
                << tile->ToString();
            // Nothing stays in the holes, and no gap remains.
            EXPECT_EQ(tile->Piece() != nullptr, tile->Visible()) << tile->ToString();
        }
    }
    // Over all twenty games together. Without this the test could pass although the taps hardly
    // ever hit two pieces side by side.
    EXPECT_GT(merges, 20);
    EXPECT_THAT(failures, testing::IsEmpty());
}

}  // namespace game
