/*
 * Checks the ways in which gravity moves pieces: down through portals, against walls, and upwards
 * over reverse gravity panels. Start lets the pieces settle, and the picture, top row first, shows
 * where they came to rest. An entrance and an exit belong together when their indices are equal.
 * The fill ability widens an area of panels, and its reach comes from a global setting.
 */
#include "board/entities/paths/portals.h"

#include "board/abilities/fill_reverse_gravity_ability.h"
#include "board/entities/paths/reverse_gravity_panel.h"
#include "board/entities/paths/walls.h"
#include "board/level/model/setting_parameters.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(GravityKindsTest, PiecesFallThroughPortalsStopAtWallsAndRiseOverPanels) {
    FrameworkPlay play({"0.1.", "....", "...2"});
    play.Put<EntrancePortal>(0, 1, Direction::DOWN, 3);
    play.Put<ExitPortal>(1, 2, Direction::UP, 3);
    play.Put<TopWall>(2, 0);
    for (int y = 0; y < 3; ++y)
        play.Put<ReverseGravityPanel>(3, y);
    play.Start();
    // The 0 enters the portal at (0, 1), comes out at (1, 2) and falls to the floor. The 1 stops
    // above the wall on (2, 0), and the 2 rises to the top of its column of panels.
    EXPECT_THAT(play.Picture(), ElementsAre("...2", "..1.", ".0.."));
}

TEST(GravityKindsTest, PanelAboveOrdinaryTilesKeepsItsPiece) {
    FrameworkPlay play({"01", "..", ".."});
    play.Put<ReverseGravityPanel>(0, 2);
    play.Put<ReverseGravityPanel>(1, 2);
    // No exit has this index, so the portal below the panel leads nowhere.
    play.Put<EntrancePortal>(1, 1, Direction::DOWN, 1);
    play.Start();
    EXPECT_THAT(play.Picture(), ElementsAre("01", "..", ".."));
}

TEST(GravityKindsTest, WheelEditsPortals) {
    FrameworkPlay play({"0"});
    auto& portal = play.Put<EntrancePortal>(0, 0, Direction::DOWN, 1);
    auto& reverse = play.Put<ReverseGravityExitPortal>(0, 0, Direction::DOWN, 1);
    const auto wheel = [&](Entity& entity, int amount, char key) {
        return entity.OnWheelScrollCombination(*play.board, play.At(0, 0), amount, key);
    };
    // The index stops at 0 (1 - 3), one notch back turns DOWN to RIGHT, and the reverse exit goes
    // from 1 to 3. Each kind answers only to its own keys.
    EXPECT_TRUE(wheel(portal, -3, 'p') && wheel(portal, -1, 'q') && wheel(reverse, 2, 'v'));
    EXPECT_FALSE(wheel(portal, 1, 'v') || wheel(reverse, 1, 'p') || wheel(reverse, 1, 'q'));
    EXPECT_EQ(portal.TargetIndex(), 0);
    EXPECT_EQ(portal.Direction(), Direction::RIGHT);
    EXPECT_EQ(reverse.TargetIndex(), 3);
}

TEST(GravityKindsTest, FillGrowsRowByRowAndThroughPortalsThatItHasReached) {
    FrameworkPlay play({"..#.", "..#.", "..#.", "01#2"});
    play.Put<ReverseGravityPanel>(0, 0);
    play.Put<ReverseGravityPanel>(1, 0);
    play.Put<ReverseGravityEntrancePortal>(0, 1, Direction::UP, 4);
    play.Put<ReverseGravityExitPortal>(3, 0, Direction::DOWN, 4);
    play.Start();
    play.Fire<FillReverseGravityAbility>(0, 0);
    // The first run adds the row y = 1. It reaches the entrance at (0, 1) only now, so the 2
    // beyond the portal stays where it is.
    EXPECT_EQ(play.Count(EntityIndex::REVERSE_GRAVITY_PANEL), 4);
    EXPECT_THAT(play.Picture(), ElementsAre("..#.", "..#.", "01#.", "..#2"));

    play.Setting<ReverseGravityGlobalSettingParameter>(GlobalSettingIndex::REVERSE_GRAVITY).fillLength = 2;
    play.Fire<FillReverseGravityAbility>(0, 0);
    // With a length of 2 the left side gains the rows 2 and 3, and the area beyond the exit gains
    // (3, 0) and (3, 1), so the 2 rises by one tile.
    EXPECT_THAT(play.Picture(), ElementsAre("01#.", "..#.", "..#2", "..#."));
}

TEST(GravityKindsTest, FillWithoutItsSettingIsAnError) {
    FrameworkPlay play({"0", "1"});
    play.Put<ReverseGravityPanel>(0, 0);
    // The board has this setting from the start, so it must be taken out to reach the error.
    std::erase(play.board->GlobalSettings(),
               play.board->FindGlobalSetting(GlobalSettingIndex::REVERSE_GRAVITY));
    play.Start();
    const LoggedErrors errors;
    play.Fire<FillReverseGravityAbility>(0, 0);
    EXPECT_THAT(errors.Text(), testing::HasSubstr("no REVERSE_GRAVITY setting"));
}

}  // namespace
}  // namespace board
