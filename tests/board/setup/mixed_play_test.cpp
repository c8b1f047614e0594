/*
 * Plays seeded random levels to their end or to a limit and looks for disorder whenever the board
 * rests. Each seed gives one level, which Play runs twice with the same taps: once undisturbed and
 * once with copies of the board played in between. Play returns a checksum per turn, and the two
 * lists have to agree. That shows both that a seed repeats and that a copy shares no state with
 * its original. FindDisorder names the first thing wrong, and Sketch prints the board for the
 * failure message.
 */
#include "board/level/binary/record_serialization_manager.h"
#include "board/model/controller/headless_play.h"
#include "board/model/grid/rect.h"
#include "support/logged_errors.h"
#include "support/mixed_level.h"
#include "support/noting_view.h"

#include <cstdlib>

#include <fmt/format.h>
#include <gmock/gmock.h>

// Random plays on boards that mix all kinds. For more of them, or for other ones:
//
//     MIXED_PLAYS=5000 MIXED_FIRST=1000 build/test/board_tests --gtest_filter='*MixedPlay*'

namespace board {
namespace {

// Text that does not begin with a number counts as 0, which for MIXED_PLAYS means that nothing is
// played.
int FromEnvironment(const char* name, int usual) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}

// What must never be left behind when the board has come to rest.
std::string FindDisorder(PlayGameController& board) {
    // Returns at the first finding; an empty string means order. Locks and announced fly aways
    // belong to a running turn, so one that is left over would hold its tile for good.
    for (const Tile* tile : board.Tiles()) {
        if (tile->IsLocked() || tile->IsLockedDrop() || tile->IsLockedFlyAway() || tile->FlyAwayCount() > 0)
            return tile->ToString() + " is held";
        for (const Entity* entity : tile->Entities()) {
            const std::string where = fmt::format("{} on {}", entity->ToString(), tile->ToString());
            if (entity->MatchState() != MatchState::READY) return where + " is busy";
            const IRect* const rect = entity->As<IRect>();
            if (!rect) continue;
            // An entity with an area must be on each tile of that area, and the tile it was found
            // on must be part of it. The list may hold null for a place without a tile, which
            // counts as torn.
            const std::vector<Tile*> covered = board.GetRectAreaTiles(*rect);
            const auto holds = [&](const Tile* other) { return other && other->HasEntity(*entity); };
            if (!std::ranges::all_of(covered, holds) || std::ranges::count(covered, tile) == 0)
                return where + " is torn";
        }
    }
    return "";
}

// The state, and the kinds on each tile from the top row down.
std::string Sketch(const PlayGameController& board) {
    std::string sketch = Name(board.GetCurrentStateIndex());
    for (int y = board.Height() - 1; y >= 0; --y) {
        sketch += '\n';
        for (int x = 0; x < board.Width(); ++x) {
            std::string kinds = board.GetTile(x, y)->Visible() ? "" : "#";
            for (const Entity* entity : board.GetTile(x, y)->Entities())
                kinds += fmt::format("{},", static_cast<int>(entity->Index()));
            // Padding to 13 characters keeps the columns in line as long as the list of a tile is
            // no longer than that.
            sketch += fmt::format("{:13}", kinds);
        }
    }
    return sketch;
}

class MixedPlay : public testing::TestWithParam<double> {
protected:
    enum class Copies { None, PlayedAhead };

    // The checksum after each turn.
    std::vector<uint64_t> Play(const std::string& level, int seed, Copies copies) {
        // Declared first and therefore destroyed last, after the view, the board and the play.
        engine::FrameLoop loop(engine::MakeVirtualClock());
        NotingView view;
        view.lag = GetParam();
        PlayGameController board(game, {.view = &view, .seed = seed});
        EXPECT_EQ(RecordSerializationManager::Load(board, level).message, "");
        HeadlessPlay play(board);
        // The taps have a generator of their own, so choosing them takes no numbers from the
        // board's. The same seed gives the same choices in both runs.
        engine::Random taps(seed);
        std::vector<uint64_t> sums;
        // The start counts as the first turn. The loop ends at the first failure, at the end of
        // the game or at the limit.
        for (bool isAtRest = play.Start(); !HasFailure(); isAtRest = Tap(play, board, taps)) {
            EXPECT_EQ(isAtRest ? FindDisorder(board) : "no rest", "")
                << "turn " << sums.size() << ", " << Sketch(board);
            sums.push_back(Checksum(board));
            if (play.HasEnded() || sums.size() == longestPlay) break;
            // True after checksums 1, 5, 9, 13, 17 and 21; at 25 the loop has already been left.
            if (copies == Copies::PlayedAhead && sums.size() % 4 == 1) PlayACopy(board);
        }
        return sums;
    }

    // Picks at random among the first tiles of the moves on offer. If there is no move, a tile of
    // the whole board is tapped instead, so the play goes on. Returns whether the board came to
    // rest.
    static bool Tap(HeadlessPlay& play, PlayGameController& board, engine::Random& taps) {
        std::vector<Tile*> offered;
        board.Initializer().InteractionStrategy().CreateInteractionInfos(
            board, std::nullopt, [&](InteractionPtr move) {
                offered.push_back(move->InputTiles()[0]);
                return true;
            });
        if (offered.empty()) offered = board.Tiles();
        return play.Tap(*offered[static_cast<size_t>(taps.Next(0, static_cast<int>(offered.size())))]);
    }

    static void PlayACopy(PlayGameController& board) {
        // Saved before and after: the turns on the copy must not show in the original. The copy is
        // tapped from a generator of its own, so the original's taps stay as they were.
        const std::string before = RecordSerializationManager::Save(board);
        // A copy of a copy that is gone: under the sanitizers, whatever still points there shows.
        const std::unique_ptr<PlayGameController> copy = board.Clone()->Clone();
        HeadlessPlay play(*copy);
        engine::Random taps(1);
        for (int turn = 0; turn < 3 && !play.HasEnded(); ++turn)
            EXPECT_TRUE(Tap(play, *copy, taps)) << "on a copy, " << Sketch(*copy);
        EXPECT_EQ(FindDisorder(*copy), "") << "on a copy";
        EXPECT_TRUE(RecordSerializationManager::Save(board) == before);
    }

    // Counts the start, so a play has at most 24 taps.
    static constexpr size_t longestPlay = 25;
    const std::shared_ptr<const FrameworkGame> game = std::make_shared<const FrameworkGame>();
};

TEST_P(MixedPlay, ComesToRestAndRepeatsFromItsSeedWhateverItsCopiesDo) {
    const std::vector<EntityIndex> kinds = AllKinds(*game);
    const int first = FromEnvironment("MIXED_FIRST", 1);
    for (int seed = first; seed < first + FromEnvironment("MIXED_PLAYS", 20) && !HasFailure(); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        // Between 10 and 29 strokes, depending on the seed: seed 1 paints 11, seed 19 paints 29
        // and seed 20 paints 10.
        const std::string level = MixedLevel(game, kinds, 10 + seed % 20, seed);
        // Lives through both plays, so the check at the end covers errors from either.
        const LoggedErrors errors;
        const std::vector<uint64_t> sums = Play(level, seed, Copies::None);
        if (HasFailure()) break;
        EXPECT_EQ(Play(level, seed, Copies::PlayedAhead), sums);
        // Rules may report errors on such careless levels; what must not occur is a message that
        // something failed.
        EXPECT_THAT(errors.Text(), testing::Not(testing::HasSubstr("failed")));
    }
}

// Without lag most steps of the view take no time. With 0.2 a merge takes 0.2 seconds and a
// destruction 0.1, so that steps of a turn can overlap.
INSTANTIATE_TEST_SUITE_P(Lag, MixedPlay, testing::Values(0, 0.2));

}  // namespace
}  // namespace board
