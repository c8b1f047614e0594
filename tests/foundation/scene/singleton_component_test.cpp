/*
 * Checks that a component singleton is found in the scene, made with a console notice when
 * missing, and kept to a single instance.
 */
#include "foundation/scene/singleton_component.h"

#include "engine/scene/scene_fixture.h"

#include <gmock/gmock.h>

namespace foundation {
namespace {

using testing::ElementsAre;

class Oven final : public SingletonComponent<Oven> {
public:
    void Init() override { isHot = true; }

    bool isHot = false;
};

using SingletonComponentTest = engine::SceneTest;

TEST_F(SingletonComponentTest, IsFoundWhereverItLies) {
    Oven& oven = root.AddChild("Kitchen").Add<Oven>();
    // Init has already run by the time Add returns.
    EXPECT_TRUE(oven.isHot);
    EXPECT_EQ(&Oven::Instance(), &oven);
    EXPECT_THAT(console, testing::IsEmpty());
}

TEST_F(SingletonComponentTest, IsMadeWhenThereIsNone) {
    Oven& oven = Oven::Instance();
    EXPECT_EQ(&Oven::Instance(), &oven);
    EXPECT_TRUE(oven.isHot);
    EXPECT_THAT(console,
                ElementsAre(testing::MatchesRegex("No instance of .*Oven, a temporary one is created.")));

    oven.Object().Destroy();
    EXPECT_NE(&Oven::Instance(), &oven);
}

TEST_F(SingletonComponentTest, ASecondOneRemovesItself) {
    Oven& first = Oven::Instance();
    // Drops the notice about the temporary instance, so the later check sees just the new message.
    console.clear();
    engine::SceneObject& kitchen = root.AddChild("Kitchen");
    const Oven& second = kitchen.Add<Oven>();
    // Add still returns a reference to the second one, but it is already invalid and never got its
    // Init.
    EXPECT_FALSE(second.IsValid());
    EXPECT_FALSE(second.isHot);
    EXPECT_TRUE(first.IsValid());
    EXPECT_EQ(kitchen.Get<Oven>(), nullptr);
    EXPECT_THAT(console, ElementsAre("Destory for SingletonComponent"));
}

}  // namespace
}  // namespace foundation
