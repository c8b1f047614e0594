/*
 * Plays twenty moves on a board crowded with blockers and checks after each that the view shows
 * what the board holds. LayOutPastries is handed to the stage as its prepare step: it puts the
 * pieces on the tiles and sets goals for some of them. The test then lets the board settle, saves
 * a picture and goes on tapping.
 */
#include "board/level/model/missions.h"
#include "game/board/pieces/blockers/color_blockers.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/setup/custom_color_index.h"
#include "game/board/setup/custom_destroy_entity_mission.h"
#include "support/folders.h"
#include "support/logged_errors.h"
#include "support/page_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// Pieces come from the arena of templates and missions from the play's own arena, so nothing here
// is deleted by hand. The coordinates reach x = 8 and y = 7, so the board needs at least 9 columns
// and 8 rows.
void LayOutPastries(board::PlayGameController& play) {
    using Movable = CustomMovableBlockerPiece;
    using Mixed = CustomMixedBlockerPiece;
    board::Arena& arena = play.Templates();
    // Returns the piece as a plain entity, so that the ones which are also goals can be kept for
    // the missions below.
    const auto put = [&](int x, int y, board::Entity* kind) {
        kind->Apply(play, play.GetTile(x, y));
        return kind;
    };
    // Pieces made with a size of 2 by 2 need the neighbouring cells too. The fridge at x = 0
    // therefore leaves x = 2 as the next free column in its row.
    auto* const fridge = put(0, 0, arena.Make<Mixed>(6, Mixed::Type::FRIDGE, 2, 2));
    put(7, 0, arena.Make<CustomSpinHitPiece>(10, 10, 2, 2));
    put(3, 0, arena.Make<board::FixedSpecialRectBlockerPiece>(3, 4, 2, 2));
    auto* const jar =
        put(5, 0, arena.Make<CustomHitMissionBlockerPiece>(CustomHitMissionBlockerPiece::Type::COOKIEJAR));
    put(2, 0, arena.Make<CustomGrowPiece>(1, 1));
    put(6, 0, arena.Make<CustomFixedColorBlockerPiece>(CustomColorIndex::GREEN, 1));
    put(0, 2, arena.Make<board::FixedBlockerPiece>(3));
    put(8, 2, arena.Make<CustomFixedColorBlockerPiece>(board::ColorIndex::RANDOM, 2));
    put(2, 3, arena.Make<Movable>(1, Movable::Type::MACARON));
    auto* const lemonade = put(4, 3, arena.Make<Movable>(2, Movable::Type::LEMONADE));
    put(6, 3, arena.Make<Movable>(3, Movable::Type::BISQUIT));
    put(1, 5, arena.Make<Movable>(4, Movable::Type::COFFEE));
    put(3, 5, arena.Make<CustomMovableColorBlockerPiece>(board::ColorIndex::RANDOM));
    auto* const oven =
        put(5, 5, arena.Make<CustomRegenerateBlockerPiece>(board::RegenerateType::RegenerateAll, 2));
    put(7, 5, arena.Make<CustomHitReactionMobilityChangeableBlockerPiece>(2));
    put(0, 7, arena.Make<CustomMovableSpecialBlockerPiece>(1));
    put(2, 7, arena.Make<CustomMovableTurnInvincibleBlockerPiece>(true, 1));
    put(6, 7, arena.Make<Mixed>(2, Mixed::Type::TOAST, 1, 1));
    put(8, 7, arena.Make<CustomMixedColorBlockerPiece>(CustomColorIndex::RED, 2));

    // The named return type lets missions of different classes go into one list, while SetGoal is
    // still called on the actual class.
    const auto goal = [](auto* mission, int count) -> board::Mission* {
        mission->SetGoal(count);
        return mission;
    };
    // The goals are two lemonades, one oven and three hits on the jar. The fridge's mission is
    // given no count here.
    play.Missions() = {goal(play.Arena().Make<CustomDestroyEntityMission>(lemonade), 2),
                       goal(play.Arena().Make<CustomDestroyEntityMission>(oven), 1),
                       goal(play.Arena().Make<board::HitEntityMission>(jar), 3),
                       play.Arena().Make<board::EliminateDurabilityEntityMission>(fridge)};
}

TEST(BlockersInPlayTest, ABoardOfPastriesIsShownAsItIsAfterEachMove) {
    const board::LoggedErrors errors;
    PageStage stage(board::FullBoardPicture(), {.prepare = LayOutPastries});
    engine::Window window(engine::Display::InMemory(720, 1280), stage.scene, engine::Redraw::OnRequest);
    // The folder has to exist before the picture is saved into it.
    std::filesystem::create_directories(BuildFolder() / "screens");
    ASSERT_TRUE(stage.Settle());
    EXPECT_TRUE(window.SavePicture(BuildFolder() / "screens/pastries.png"));
    for (int move = 0; move < 20; ++move) {
        // A failed assertion stops at the first bad move, since later differences could merely
        // follow from it. Settling comes before the comparison because moving pieces don't match
        // the board yet.
        ASSERT_TRUE(stage.TapBestTile());
        ASSERT_TRUE(stage.Settle());
        ASSERT_THAT(stage.Differences(), testing::IsEmpty()) << "after move " << move;
    }
    EXPECT_EQ(errors.Text(), "");
}

}  // namespace
}  // namespace game
