/*
 * Drives an undo and redo history through edits that change one shared string. An edit is a pair
 * of actions: Do runs redo and records the pair, after which Undo and Redo move along the history.
 * That history does not belong to the fixture, which therefore resets the singletons after each
 * test.
 */
#include "foundation/scene/revokel_helper.h"

#include "engine/scene/scene.h"
#include "foundation/diagnostics/singleton.h"

#include <stdexcept>
#include <string>

#include <gtest/gtest.h>

namespace foundation {
namespace {

class RevokelHelperTest : public testing::Test {
protected:
    // The recorded actions hold this fixture's address, so they are dropped before text is
    // destroyed.
    ~RevokelHelperTest() override { Singletons::Reset(); }

    void Type(char letter) {
        RevokelHelper::Do({.redo = [=, this] { text += letter; }, .undo = [this] { text.pop_back(); }});
    }

    std::string text;
};

TEST_F(RevokelHelperTest, GoesBackAndForth) {
    RevokelHelper::Undo();
    RevokelHelper::Redo();
    Type('a');
    Type('b');
    RevokelHelper::Undo();
    EXPECT_EQ(text, "a");
    Type('c');
    // The b undone earlier is still waiting although c was typed since: a new edit does not clear
    // what can be redone.
    RevokelHelper::Redo();
    EXPECT_EQ(text, "acb");
    RevokelHelper::Redo();
    EXPECT_EQ(text, "acb");
    for (int i = 0; i < 4; ++i)
        RevokelHelper::Undo();
    EXPECT_EQ(text, "");
    RevokelHelper::Reset();
    RevokelHelper::Redo();
    EXPECT_EQ(text, "");
}

TEST_F(RevokelHelperTest, ShiftHoldsUndoBack) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    engine::SceneAssets assets;
    engine::Scene scene(assets);
    Type('a');
    scene.Input().KeyDown("Left Shift");
    loop.RunFrame();
    RevokelHelper::Undo();
    EXPECT_EQ(text, "a");
    scene.Input().KeyUp("Left Shift");
    loop.RunFrame();
    RevokelHelper::Undo();
    EXPECT_EQ(RevokelHelper::UndoStack().size(), 1u);
}

TEST_F(RevokelHelperTest, AnEditWithoutActionsStillTakesItsPlace) {
    Type('a');
    RevokelHelper::Do({});
    RevokelHelper::Undo();
    RevokelHelper::Redo();
    // Takes back the empty edit, not the letter, so the a stays.
    RevokelHelper::Undo();
    EXPECT_EQ(text, "a");
}

TEST_F(RevokelHelperTest, AFailedEditCanBeTakenBack) {
    const auto failHalfWay = [&] {
        text += '?';
        throw std::runtime_error("the tile is gone");
    };
    EXPECT_THROW(RevokelHelper::Do({.redo = failHalfWay, .undo = [&] { text.pop_back(); }}),
                 std::runtime_error);
    // The edit was recorded although its redo threw, so its undo can remove the question mark.
    RevokelHelper::Undo();
    EXPECT_EQ(text, "");
    // Redoing it fails again: from then on it is out of the way.
    EXPECT_THROW(RevokelHelper::Redo(), std::runtime_error);
    RevokelHelper::Redo();
    RevokelHelper::Undo();
    // The second question mark remains, since the failed edit can no longer be undone.
    EXPECT_EQ(text, "?");
}

}  // namespace
}  // namespace foundation
