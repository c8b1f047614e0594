/*
 * Fires special pieces and abilities on boards without groups and checks the tiles they hit, the
 * moment of each hit and what is left afterwards. Some tests tap a piece and let the turn play,
 * others call the ability or the view directly. Tasks tell when an effect is over, while the
 * effect parent and the pool show what still exists.
 */
#include "board/abilities/ability_effect.h"
#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "game/board/abilities/custom_rainbow_target_color_ability.h"
#include "resources/pool/pool.h"
#include "support/board_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

std::vector<std::string> Effects(const BoardStage& stage) {
    std::vector<std::string> names;
    for (const engine::SceneObject* effect : stage.view->EffectParent().Children())
        names.push_back(effect->Name());
    return names;
}

// Two pieces side by side in the middle of a board without groups.
std::vector<std::string> BoardWith(std::string_view pieces) {
    std::vector<std::string> rows{"CCCCCCC", "0123401", "2340123", "4012340", "1234012", "3401234"};
    // String 3 of six is row 2 on the board, and the pieces start at column 3, so a tap at (3, 2)
    // always meets the first one. HB turns the row into 401HB40, a single V into 401V340.
    rows[3].replace(3, pieces.size(), pieces);
    return rows;
}

TEST(SpecialPiecesTest, FireAloneAndMergedAndLeaveTheBoardAsItIs) {
    for (const char* pieces : {"V", "F", "c", "HV", "HB", "BB", "FF", "FB", "cF", "cB", "ca"}) {
        // The stage gets string views into these rows, so they have to stay alive beside it.
        const std::vector<std::string> rows = BoardWith(pieces);
        BoardStage stage({rows.begin(), rows.end()});
        stage.Tap(3, 2);
        ASSERT_TRUE(stage.Settle()) << pieces;
        const std::vector<std::string> board = stage.BoardPicture();
        EXPECT_EQ(stage.ShownPicture(), board) << pieces;
        EXPECT_THAT(board, Each(Not(HasSubstr("*")))) << pieces;
        // Effects may outlast the turn, so they get a little longer to fade before the count.
        stage.RunFor(0.6);
        EXPECT_THAT(Effects(stage), IsEmpty()) << pieces;
    }
}

TEST(SpecialPiecesTest, LeaveNothingBehindInAPlayThatEnds) {
    for (const char* pieces : {"F", "c", "HB", "BB", "cB"}) {
        const std::vector<std::string> rows = BoardWith(pieces);
        BoardStage stage({rows.begin(), rows.end()});
        for (const double seconds : {0.1, 0.45, 0.9, 1.6}) {
            // Close leaves the stage without a board, so each round after the first opens a new
            // one.
            if (!stage.board) stage.Open({rows.begin(), rows.end()});
            stage.Tap(3, 2);
            stage.RunFor(seconds);
            stage.Close();
            // What was under way must not come back either.
            stage.RunFor(0.3);
            EXPECT_THAT(resources::Pool::GetUsingItems(), IsEmpty())
                << pieces << " after " << seconds << " s";
        }
    }
}

TEST(SpecialPiecesTest, HitAllTheirTilesThoughTheirEffectFails) {
    BoardStage stage({"001", "120"});
    // Replaces the template of the rainbow piece with an empty one to make the effect fail.
    stage.assets.templates.Add("CustomRainbowPiece", "{}");
    CustomRainbowTargetColorAbility ability(board::ColorIndex(0));
    const std::vector<board::Tile*> affected{stage.board->GetTile(0, 1), stage.board->GetTile(2, 0)};
    std::vector<board::Tile*> hit;
    const engine::Task<> shown =
        board::ShowAbility(*stage.board, ability, stage.board->GetTile(1, 0)->AsSpan(), affected,
                           board::TileLock::Kind::Drop, [&hit](board::Tile& tile) { hit.push_back(&tile); });
    // Nothing has run the loop yet, so the task must have ended within the call, with both tiles
    // hit in the given order and their drop locks released.
    EXPECT_TRUE(shown.IsDone());
    EXPECT_EQ(hit, affected);
    EXPECT_FALSE(affected[0]->IsLockedDrop());
}

// -- when and where

TEST(LineTest, HitsEachTileWhenItPasses) {
    BoardStage stage({"CCCCCCC", "0123401", "2340123", "401H340", "1234012", "3401234"});
    const auto standing = [&](int x) { return stage.board->GetTile(x, 2)->Piece() != nullptr; };
    stage.Tap(3, 2);
    // By 0.08 seconds the line has passed the neighbour at column 2 but not column 0, three tiles
    // away. At 0.2 seconds in all it has reached that too.
    stage.RunFor(0.08);
    EXPECT_FALSE(standing(2));
    EXPECT_TRUE(standing(0));
    stage.RunFor(0.12);
    EXPECT_FALSE(standing(0));
}

TEST(FlyAwayTest, TurnsToItsNewTargetOnTheWay) {
    BoardStage stage({"CCCCCCC", "0123401", "2340123", "4012340", "1234012", "3401234"});
    board::Tile& first = *stage.board->GetTile(6, 4);
    // Lies on the other side of the start at (3, 2) than the first target, so a flight that kept
    // its course would end far from it.
    board::Tile& second = *stage.board->GetTile(0, 0);
    board::DynamicFlyAwayAbility ability(1, nullptr, nullptr);
    board::FlyAwayAttackData flight(ability, stage.board->GetTile(3, 2), {&first});
    const engine::Task<> flying = stage.view->OnDynamicFlyAway(flight, 0);
    stage.RunFor(0.6);
    const std::vector<engine::SceneObject*> pieces = resources::Pool::GetUsingItems("CustomFlyAwayPiece");
    ASSERT_EQ(pieces.size(), 1u);
    // The flight's data changes first, since the view is told of the new target through that same
    // object.
    flight.ChangeTarget(*stage.board, {&second});
    stage.view->OnDynamicFlyAwayChangeTarget(flight);
    // Stops in the frame in which the flight ends, or after 300 frames, which are five seconds.
    for (int frame = 0; frame < 300 && !flying.IsDone(); ++frame)
        stage.RunFor(1 / 60.0);
    EXPECT_TRUE(flying.IsDone());
    EXPECT_EQ(pieces[0]->LocalPosition().Flat(), stage.view->GetTilePosition(second).Flat());
}

}  // namespace
}  // namespace game
