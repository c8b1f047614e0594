/*
 * Hands abilities to their view handlers on one shared board and checks what each of them shows,
 * when it reports its tiles as hit, and that it leaves the stage as it found it. The table gives
 * the handler, the ability, the expected effect and the times. The loop starts a handler, counts
 * its effects at once, lets 3.5 seconds pass and then looks at the hits, the views and the log.
 */
#include "board/abilities/ray_hit_abilities.h"
#include "board/abilities/spreading_explosion_abilities.h"
#include "game/board/abilities/blockers/custom_direction_clear_ability.h"
#include "game/board/abilities/blockers/custom_group_blocker_piece_ability.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/boosters/custom_hit_abilities.h"
#include "game/board/setup/custom_color_index.h"
#include "game/views/effects/color_ability_handlers.h"
#include "game/views/effects/diagonal_handlers.h"
#include "resources/pool/pool.h"
#include "support/board_stage.h"
#include "support/complaints.h"

#include <map>

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(AbilityHandlerTest, EachShowsItsEffectAndHitsEveryTileOnceInItsTime) {
    using namespace CustomColorIndex;
    using enum CustomHitSameColorAbility::TYPE;
    CustomGroupBlockerPieceAbility gum(1);
    CustomDirectionClearAbility clearing(board::Direction::UP);
    CustomHitSameColorAbility jam(BLUE, JAMJAR), wand(BLUE, MAGIC_WAND);
    CustomRemoveCrossAbility cross(true, CustomRemoveCrossAbility::DISPLAY_COMBINATION);
    board::RemoveRhombusBombWithSpreadAbility big(GREEN, 3, true, true), bigger(ORANGE, 4, true, true);
    board::RemoveLineAndDiagonalCrossAbility star(RED, board::FlagLineDirection::VERTICAL);
    // Built here and not looked up by ability, so that the one star can be given to four of them.
    const HitSameColorAbilityHandler sameColor;
    const RemoveRhombusBombWithSpreadAbilityHandler bomb;
    const RemoveDiagonalCrossWithColorAbilityHandler diagonal;
    const RemoveLineAndDiagonalCrossWithColorAbilityHandler lineAndDiagonal;
    const RemoveWideDiagonalCrossWithColorAbilityHandler wide;
    const RainbowByMergeAbilityHandler rainbow;
    const struct {
        const AbilityHandler* handler;
        board::Ability& ability;
        const char* effect;
        // How many items of the effect are in use right after the start, before any time has
        // passed.
        size_t effects;
        double rising, falling;  // when the tiles two steps along each diagonal are hit
        // What the case must write to the log; empty for all but the last.
        const char* complaint = "";
    } cases[] = {
        {AbilityHandler::Find(gum), gum, "LinePieceEffect", 0, 0.2, 0.2},
        {AbilityHandler::Find(clearing), clearing, "LinePieceEffect", 0, 0.2, 0.2},
        {&sameColor, jam, "Fragments", 2, 1, 1},
        {&sameColor, wand, "Fragments", 0, 0, 0},
        {&bomb, big, "CrashBombGreenBig", 1, 0.2, 0.2},
        {&bomb, bigger, "CrashBombOrange", 1, 0.2, 0.2},
        {&diagonal, star, "LinePieceEffect", 2, 0.2, 0.2},
        {&lineAndDiagonal, star, "LinePieceEffect", 3, 0.2, 0.2},
        {&wide, star, "LinePieceEffect", 3, 0.2, 0.7},
        {&rainbow, star, "RainbowBeam", 1, 0.2, 0.2},
        {AbilityHandler::Find(cross), cross, "LinePieceEffect", 0, 0.2, 0.2,
         "T1|RemoveCrossWithSpreadAbility's Color Must Exist\n"},
    };
    Complaints complaints;
    BoardStage stage({"CCCCCCC", "0123401", "2340123", "4012340", "1234012", "3401244"});
    const auto at = [&](int x, int y) { return stage.board->GetTile(x, y); };
    // The stage is not reopened between cases, so an effect, lock or changed picture that one
    // handler leaves behind would spoil the next.
    for (int index = 0; const auto& [handler, ability, effect, effects, rising, falling, complaint] : cases) {
        SCOPED_TRACE(index++);
        ASSERT_TRUE(handler);
        const double start = stage.loop.Time();
        std::map<const board::Tile*, std::vector<double>> hits;
        // The tiles to hit, (5, 4) and (5, 0), lie two steps from (3, 2), one along the rising and
        // one along the falling diagonal. The callback notes the time of each hit since the start.
        const engine::Task<> shown = handler->HandleAbility(
            {*stage.view,
             ability,
             {at(3, 2), at(3, 2), at(4, 2)},
             {at(5, 4), at(5, 0)},
             [&](board::Tile& tile) { hits[&tile].push_back(stage.loop.Time() - start); }});
        EXPECT_EQ(resources::Pool::GetUsingItems(effect).size(), effects);
        stage.RunFor(3.5);
        EXPECT_TRUE(shown.IsDone());
        // A list with one entry also means that the tile was hit once and not again.
        EXPECT_THAT(hits[at(5, 4)], testing::ElementsAre(testing::DoubleNear(rising, 0.06)));
        // The wide cross sends this diagonal half a second after the other, at 0.7 instead of 0.2.
        EXPECT_THAT(hits[at(5, 0)], testing::ElementsAre(testing::DoubleNear(falling, 0.06)));
        EXPECT_THAT(stage.view->EffectParent().Children(), testing::IsEmpty());
        // The views must still show what the board holds.
        EXPECT_EQ(stage.ShownPicture(), stage.BoardPicture());
        EXPECT_FALSE(at(4, 2)->IsLockedDrop());
        // Taking the log also empties it, so each case answers only for its own lines.
        EXPECT_EQ(complaints.Take(), complaint);
    }
}

}  // namespace
}  // namespace game
