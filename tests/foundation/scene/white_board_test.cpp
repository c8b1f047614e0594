/*
 * Checks that components register themselves on a shared board under their type's name, the newest
 * replacing the older, and that destroyed objects read as null.
 */
#include "foundation/scene/white_board.h"

#include "engine/scene/scene_fixture.h"

namespace foundation {
namespace {

class Bell final : public WhiteBoardComponent<Bell> {};

using WhiteBoardTest = engine::SceneTest;

TEST_F(WhiteBoardTest, TheNewestStandsUnderTheNameOfItsType) {
    EXPECT_EQ(Bell::Instance(), nullptr);
    Bell& first = root.AddChild("Door").Add<Bell>();
    EXPECT_EQ(WhiteBoard::Instance().Read("Bell"), &first.Object());
    Bell& second = root.AddChild("Counter").Add<Bell>();
    EXPECT_EQ(Bell::Instance(), &second);

    first.Destroy();
    // Destroying the older bell must not clear the entry the newer one took over.
    EXPECT_EQ(Bell::Instance(), &second);
    second.Object().Destroy();
    EXPECT_EQ(Bell::Instance(), nullptr);
}

TEST_F(WhiteBoardTest, WhatWasDestroyedReadsAsNone) {
    engine::SceneObject& door = root.AddChild("Door");
    WhiteBoard::Instance().Write("Exit", door);
    EXPECT_EQ(WhiteBoard::Instance().Read("Exit"), &door);
    // The entry exists, but the door carries no Bell.
    EXPECT_EQ(WhiteBoard::Instance().Read<Bell>("Exit"), nullptr);
    door.Destroy();
    EXPECT_EQ(WhiteBoard::Instance().Read("Exit"), nullptr);
}

}  // namespace
}  // namespace foundation
