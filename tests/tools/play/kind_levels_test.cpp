/*
 * Takes the levels named by game::KindLevels() through the checks, a solver, a slow view and a
 * player who taps at random. KindLevel reads the level of its parameter, and WatchedPlay plays it
 * on a view whose lag a test can raise. The single test after them turns the question round: it
 * asks whether these levels together hold each blocker that the editor can place.
 */
#include "support/kind_levels.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/verify/level_verify.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/logged_errors.h"
#include "support/noting_view.h"
#include "tools/play/solve.h"

#include <map>
#include <set>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace tools {
namespace {

class KindLevel : public testing::TestWithParam<std::string> {
protected:
    // The same level and seed on a view that can be slowed down.
    struct WatchedPlay {
        WatchedPlay(const LevelSource& level, int seed)
            : board(std::make_shared<const game::CustomGameInitializer>(), {.view = &view, .seed = seed}) {
            EXPECT_EQ(board::RecordSerializationManager::Load(board, level.Record()).message, "");
            headless.Start();
        }

        // The order matters: the board keeps a pointer to the view, and headless refers to the
        // board. Members are built from the top down and destroyed in reverse, so neither outlives
        // what it uses.
        board::NotingView view;
        game::CustomPlayGameController board;
        board::HeadlessPlay headless{board};
    };

    // Returns an index and not a tile, because the same move is then made on another board. Tiles
    // without a cube or a group count as 0, and among equals the first wins: sizes 2, 5, 5 give
    // the second tile.
    static int LargestGroupOfCubes(const board::PlayGameController& board) {
        const auto size = [](const board::Tile* tile) {
            const board::TileSet* const group = tile->CachedColorConnectedTiles();
            return group && tile->HasEntity(board::EntityIndex::NORMAL_PIECE) ? group->size() : 0;
        };
        return std::ranges::max(board.Tiles(), {}, size)->Index();
    }

    // The hits that each kind of blocker still takes.
    static std::map<std::string, int> BlockerCounts(const board::PlayGameController& board) {
        // Sums by kind: two blockers of one kind with durability 3 and 1 give 4, and one without
        // durability counts as 1. What can match is left out, as cubes are no blockers.
        std::map<std::string, int> counts;
        for (const board::Tile* tile : board.Tiles()) {
            for (const board::Entity* entity : tile->Entities()) {
                const auto* const durable = entity->As<board::IDurability>();
                if (!entity->Answers(board::Rule::CanMatch))
                    counts[Name(entity->Index())] += durable ? durable->Durability() : 1;
            }
        }
        return counts;
    }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    const board::LoggedErrors errors;
    const foundation::QorviResult<LevelSource> level = LevelSource::Read(game::KindLevelFile(GetParam()));
};

TEST_P(KindLevel, PassesTheChecksAndTheSolverClearsIt) {
    ASSERT_EQ(level.message, "");
    const board::LevelVerifyResult checked =
        board::LevelVerifyUtility::CheckLevel(level.data.NewPlay(1)->board);
    EXPECT_THAT(checked.errorMessages, testing::IsEmpty());
    EXPECT_THAT(checked.warningMessages, testing::IsEmpty());

    const auto solver = MakeSolver(Skill::Best);
    bool isCleared = false;
    // One win within three seeds is enough, and the loop stops at it.
    for (int seed = 1; seed <= 3 && !isCleared; ++seed)
        isCleared = Solve(*level.data.NewPlay(seed), *solver).isCleared;
    EXPECT_TRUE(isCleared);
    EXPECT_EQ(errors.Text(), "");
}

// Each move from the same board: creators fill a slow board in another order, and so with other colours.
// What flies finds a board that has fallen further meanwhile, so only matches are compared.
TEST_P(KindLevel, AMatchDoesTheSameToTheBlockersOnASlowView) {
    constexpr int seed = 3;
    constexpr size_t longestPlay = 12;
    WatchedPlay instant(level.data, seed);
    std::vector<int> taps;
    while (taps.size() < longestPlay && !instant.headless.HasEnded()) {
        // Built anew for each move and brought level by repeating the earlier taps before the lag
        // is set, so only the newest move runs slowly. Twelve moves cost 0 + 1 + ... + 11 = 66
        // repeated taps.
        WatchedPlay slow(level.data, seed);
        for (const int tap : taps)
            slow.headless.Tap(*slow.board.GetTile(tap));
        slow.view.lag = 0.5;

        // Chosen on the instant board alone and tapped on both, so that the two plays make the
        // same move.
        taps.push_back(LargestGroupOfCubes(instant.board));
        ASSERT_TRUE(instant.headless.Tap(*instant.board.GetTile(taps.back())));
        ASSERT_TRUE(slow.headless.Tap(*slow.board.GetTile(taps.back())));
        EXPECT_EQ(BlockerCounts(slow.board), BlockerCounts(instant.board)) << "move " << taps.size();
    }
    EXPECT_EQ(errors.Text(), "");
}

TEST_P(KindLevel, AnImpatientPlayerReachesTheEnd) {
    WatchedPlay play(level.data, 1);
    play.view.lag = 0.3;
    engine::Random random(1);
    const std::vector<board::Tile*>& tiles = play.board.Tiles();
    // The limit of frames keeps a play that never ends from hanging the test; the assertion after
    // the loop then fails.
    for (int frame = 0; frame < 20000 && !play.headless.HasEnded(); ++frame) {
        play.headless.Advance();
        // True for one of the five numbers 0 to 4, so on about every fifth frame. The tap does not
        // wait for the board to come to rest.
        if (random.Next(0, 5) == 0)
            play.board.HandleUserInput(
                tiles[static_cast<size_t>(random.Next(0, static_cast<int>(tiles.size())))]->AsSpan());
    }
    ASSERT_TRUE(play.headless.HasEnded() && play.headless.Settle());
    EXPECT_EQ(play.headless.HasWon(), play.board.IsMissionCompleted());
    EXPECT_FALSE(play.board.IsLockedInput());
    EXPECT_EQ(errors.Text(), "");
}

TEST(KindLevels, HoldEachBlockerThatTheEditorOffers) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    std::set<std::string> missing;
    // The display type is part of the name, so a kind with several types needs each of them in
    // some level.
    const auto kindOf = [](const board::Entity& entity) {
        return fmt::format("{} {}", Name(entity.Index()), entity.DisplayType());
    };
    const game::CustomGameInitializer game;
    for (const board::Entity* brush : game.ForPlacementEntities()) {
        // Brushes without a layer leave nothing on a tile to be found later, so they are not asked
        // for.
        const bool staysOnTile = brush->Layer() != board::Layer::NONE;
        if (staysOnTile && !brush->Answers(board::Rule::CanMatch)) missing.insert(kindOf(*brush));
    }
    for (const std::string& name : game::KindLevels()) {
        const auto play = LevelSource::Read(game::KindLevelFile(name)).data.NewPlay(1);
        for (const board::Tile* tile : play->board.Tiles()) {
            for (const board::Entity* entity : tile->Entities())
                missing.erase(kindOf(*entity));
        }
    }
    EXPECT_THAT(missing, testing::IsEmpty()) << "add it to a level of tests/game/board/levels";
}

// The level's name becomes the test's name, so it has to be unique and made of characters that
// GoogleTest accepts there, such as letters and digits.
INSTANTIATE_TEST_SUITE_P(All, KindLevel, testing::ValuesIn(game::KindLevels()),
                         [](const auto& level) { return level.param; });

}  // namespace
}  // namespace tools
