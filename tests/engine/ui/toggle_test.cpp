#include "engine/ui/toggle.h"

#include "scene_fixture.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

class ToggleTest : public SceneTest {
protected:
    Toggle& AddToggle(std::string name) {
        SceneObject& object = root.AddChild(name);
        auto& toggle = object.Add<Toggle>();
        toggle.SetMark(&object.AddChild("Mark"));
        toggle.SetGroup(&group);
        hearing.push_back(
            toggle.OnChange([this, name](bool on) { log.push_back(name + (on ? " on" : " off")); }));
        return toggle;
    }

    ToggleGroup& group = root.Add<ToggleGroup>();
    std::vector<Subscription> hearing;
};

TEST_F(ToggleTest, OneOfAGroupIsOnAndStaysSoUnlessNoneIsAllowed) {
    Toggle &a = AddToggle("a"), &b = AddToggle("b");
    for (Toggle* tapped : {&a, &b, &b})
        tapped->OnPointerClick({});
    EXPECT_THAT(log, testing::ElementsAre("a on", "a off", "b on"));
    EXPECT_FALSE(a.Object().Child(0).IsActive());
    EXPECT_TRUE(b.Object().Child(0).IsActive());

    group.SetAllowsNone(true);
    b.OnPointerClick({});
    EXPECT_EQ(group.Chosen(), nullptr);
}

TEST_F(ToggleTest, OneThatIsGoneOrOffCountsForNothing) {
    Toggle &a = AddToggle("a"), &b = AddToggle("b");
    a.SetOnSilently(true);
    a.Object().Destroy();
    loop.RunFrame();
    b.SetInteractable(false);
    b.OnPointerClick({});
    EXPECT_EQ(group.Chosen(), nullptr);
    EXPECT_THAT(log, testing::IsEmpty());
}

}  // namespace
}  // namespace engine
