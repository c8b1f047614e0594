/*
 * Checks which levels may be opened: beside 4 level 5 is open and beside 3 it is not, unless the
 * build is a tester's or cheats are on.
 */
#include "game/board/setup/define.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(DefineTest, OnlyTestersAndDevelopersSkipLevels) {
    EXPECT_FALSE(Define::IsTesting());
    EXPECT_TRUE(Define::CanOpenLevel(5, 4));
    EXPECT_FALSE(Define::CanOpenLevel(5, 3));

    engine::SetBuildKind(engine::BuildKind::Tester);
    EXPECT_TRUE(Define::IsTesting());
    EXPECT_TRUE(Define::CanOpenLevel(5, 3));
    // The build kind is global; left as it was, it would open the level in the next check too.
    engine::SetBuildKind(engine::BuildKind::Player);

    foundation::Define::SetEnableCheat(true);
    EXPECT_TRUE(Define::CanOpenLevel(5, 3));
    foundation::Define::SetEnableCheat(false);
}

}  // namespace
}  // namespace game
