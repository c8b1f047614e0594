#include "engine/scene/scene_object.h"

#include "engine/scene/layout_rect.h"
#include "scene_fixture.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

// Notes the hooks that it hears.
class Witness : public Component {
public:
    explicit Witness(std::vector<std::string>& log) : log(log) {}
    void WhenCreated() override { Note("created"); }
    void WhenEnabled() override { Note("enabled"); }
    void WhenDisabled() override { Note("disabled"); }
    void WhenStarted() override { Note("started"); }
    void EachFrame() override { Note("frame"); }
    void WhenDestroyed() override { Note("destroyed"); }

private:
    void Note(const char* what) { log.push_back(Object().Name() + " " + what); }
    std::vector<std::string>& log;
};

class SceneObjectTest : public SceneTest {
protected:
    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }
};

TEST_F(SceneObjectTest, HooksFollowTheObjectsLife) {
    SceneObject& page = root.AddChild("Page");
    SceneObject& cube = page.AddChild("Cube");
    page.SetActive(false);
    cube.Add<Witness>(log);
    EXPECT_THAT(TakeLog(), ElementsAre("Cube created"));

    loop.RunFrame();
    page.SetActive(true);
    loop.RunFrame();
    EXPECT_THAT(TakeLog(), ElementsAre("Cube enabled", "Cube started", "Cube frame"));

    cube.Get<Witness>()->SetEnabled(false);
    loop.RunFrame();
    cube.Get<Witness>()->SetEnabled(true);
    EXPECT_THAT(TakeLog(), ElementsAre("Cube disabled", "Cube enabled"));

    page.Destroy();
    EXPECT_THAT(TakeLog(), ElementsAre("Cube disabled", "Cube destroyed"));
    loop.RunFrame();
    EXPECT_THAT(TakeLog(), ElementsAre());
}

TEST_F(SceneObjectTest, ADestroyedObjectCanBeAskedUntilTheFrameEnds) {
    SceneObject& cube = root.AddChild("Cube");
    const Handle<SceneObject> handle = cube;
    cube.Destroy();
    EXPECT_FALSE(handle);
    EXPECT_FALSE(cube.Exists());
    EXPECT_EQ(cube.FullName(), "Scene/Cube");
    EXPECT_EQ(root.ChildCount(), 0);
    loop.RunFrame();
    EXPECT_FALSE(handle);
}

TEST_F(SceneObjectTest, AHandleIsEmptyOnceTheObjectIsHandedOutAnew) {
    SceneObject& cube = root.AddChild("Cube");
    Witness& witness = cube.AddChild("Eyes").Add<Witness>(log);
    const Handle<SceneObject> object = cube;
    const Handle<Witness> component = witness;
    cube.EndUse();
    EXPECT_FALSE(object);
    EXPECT_FALSE(component);
    EXPECT_TRUE(Handle<Witness>(witness));
}

TEST_F(SceneObjectTest, ANewParentKeepsTheLocalOrTheWorldPlace) {
    SceneObject& board = root.AddChild("Board");
    board.SetLocalPosition({100, 50});
    board.SetLocalScale(2);
    board.SetLocalAngle(90);
    SceneObject& cube = root.AddChild("Cube");
    cube.SetLocalPosition({10, 20, 3});

    cube.SetParent(board, KeepPlace::World);
    EXPECT_NEAR(cube.WorldPosition().x, 10, 1e-3);
    EXPECT_NEAR(cube.WorldPosition().y, 20, 1e-3);
    EXPECT_NEAR(cube.WorldPosition().z, 3, 1e-3);
    EXPECT_NEAR(cube.WorldAngle(), 0, 1e-3);
    EXPECT_NEAR(cube.LocalScale().x, 0.5, 1e-3);
    EXPECT_NEAR(cube.WorldScale().y, 1, 1e-3);

    cube.SetLocalPosition({10, 0});
    cube.SetParent(root);
    EXPECT_EQ(cube.LocalPosition(), Vec3(10, 0));
}

TEST_F(SceneObjectTest, WorldPositionsFollowEveryAncestor) {
    SceneObject& board = root.AddChild("Board");
    SceneObject& tile = board.AddChild("Tile");
    tile.SetLocalPosition({38, 40});
    EXPECT_EQ(tile.WorldPosition(), Vec3(38, 40));
    board.SetLocalPosition({-342, -360});
    EXPECT_EQ(tile.WorldPosition(), Vec3(-304, -320));
    tile.SetWorldPosition({0, 0});
    EXPECT_EQ(tile.LocalPosition(), Vec3(342, 360));
}

TEST_F(SceneObjectTest, SearchesFindWhatIsSwitchedOffToo) {
    SceneObject& panel = root.AddChild("Panel");
    SceneObject& close = panel.AddChild("Buttons").AddChild("Close");
    close.Add<Witness>(log);
    close.SetActive(false);
    EXPECT_EQ(panel.Find("Buttons/Close"), &close);
    EXPECT_EQ(panel.Find("Close"), nullptr);
    EXPECT_EQ(root.FindBelow("Close"), &close);
    EXPECT_EQ(panel.AllBelow<Witness>().size(), 1u);
    EXPECT_EQ(panel.AllBelow<Witness>(Search::Active).size(), 0u);
    EXPECT_EQ(close.GetAbove<LayoutRect>(), root.Rect());
}

Task<> Count(int& frames) {
    while (true) {
        co_await NextFrame();
        ++frames;
    }
}

TEST_F(SceneObjectTest, RoutinesStopWithTheirObjectAndNotWithTheirComponent) {
    SceneObject& cube = root.AddChild("Cube");
    Witness& witness = cube.Add<Witness>(log);
    int frames = 0, freeFrames = 0;
    const Task<> free = Count(freeFrames);
    const RoutineId routine = witness.StartRoutine(Count(frames));
    loop.RunFrame();
    witness.SetEnabled(false);
    loop.RunFrame();
    EXPECT_EQ(frames, 2);
    EXPECT_TRUE(witness.IsRunning(routine));
    cube.SetActive(false);
    cube.SetActive(true);
    loop.RunFrame();
    EXPECT_EQ(frames, 2);
    EXPECT_FALSE(witness.IsRunning(routine));
    EXPECT_EQ(freeFrames, 3);
}

// Destroys its own object in the middle of its frame, and makes others.
class Restless : public Component {
public:
    void EachFrame() override {
        Object().Parent()->AddChild("Next").Add<Restless>();
        Object().Destroy();
    }
};

TEST_F(SceneObjectTest, HooksMayChangeTheTree) {
    root.AddChild("First").Add<Restless>();
    for (int i = 0; i < 5; ++i)
        loop.RunFrame();
    EXPECT_EQ(root.ChildCount(), 1);
}

class Clumsy : public Component {
public:
    void EachFrame() override { throw std::runtime_error("slipped"); }
};

TEST_F(SceneObjectTest, AFailingComponentDoesNotStopTheOthers) {
    root.AddChild("Clumsy").Add<Clumsy>();
    root.AddChild("Cube").Add<Witness>(log);
    loop.RunFrame();
    EXPECT_EQ(log.back(), "Cube frame");
    EXPECT_THAT(console, ElementsAre("Scene/Clumsy failed: slipped"));
}

TEST_F(SceneObjectTest, DestroyTokenIsCancelledWithTheObject) {
    SceneObject& cube = root.AddChild("Cube");
    const CancellationToken token = cube.DestroyToken();
    EXPECT_FALSE(token.IsCancelled());
    cube.Destroy();
    EXPECT_TRUE(token.IsCancelled());
}

class Hooks : public Component {
public:
    std::function<void()> enabled = [] {}, destroyed = [] {};
    void WhenEnabled() override { enabled(); }
    void WhenDestroyed() override { destroyed(); }
};

TEST_F(SceneObjectTest, WhatIsBelowIsActiveWhenAHookHearsThatItsObjectIs) {
    SceneObject& effect = root.AddChild("Effect");
    SceneObject& sparks = effect.AddChild("Sparks");
    effect.SetActive(false);
    sparks.Add<Witness>(log);
    effect.Add<Hooks>().enabled = [&] { log.push_back(sparks.IsActive() ? "can play" : "can't play"); };
    effect.SetActive(true);
    EXPECT_THAT(log, ElementsAre("Sparks created", "can play", "Sparks enabled"));
}

TEST_F(SceneObjectTest, WhatAHookMovesOutOfADestroyedTreeLivesOn) {
    SceneObject& page = root.AddChild("Page");
    SceneObject& first = page.AddChild("First");
    SceneObject& saved = page.AddChild("Saved");
    first.Add<Hooks>().destroyed = [&] {
        saved.SetParent(root);
        first.SetParent(root);  // too late for this one
    };
    page.Destroy();
    loop.RunFrame();
    EXPECT_THAT(root.Children(), ElementsAre(&saved));
    EXPECT_TRUE(saved.Exists() && saved.IsActive());
}

}  // namespace
}  // namespace engine
