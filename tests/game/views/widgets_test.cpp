#include "engine/motion/animator.h"
#include "game/ui/widgets/animator_extension.h"
#include "game/ui/widgets/tween_utility.h"
#include "support/board_stage.h"

#include <gtest/gtest.h>

namespace game {
namespace {

class WidgetsTest : public testing::Test {
protected:
    BoardStage stage{{"00"}};
    engine::SceneObject& object = stage.scene.Root().AddChild("Object");
};

TEST_F(WidgetsTest, AToggledObjectIsSeenWhileItShrinksAndWhileItGrows) {
    const engine::Task<> hiding = TweenUtility::Toggle(object, false, 0.2);
    stage.RunFor(0.1);
    EXPECT_TRUE(object.IsActive());
    stage.RunFor(0.2);
    EXPECT_FALSE(object.IsActive());
    EXPECT_EQ(object.LocalScale().x, 0);

    const engine::Task<> showing = TweenUtility::Toggle(object, true, 0.2);
    EXPECT_TRUE(object.IsActive());
    stage.RunFor(0.3);
    EXPECT_EQ(object.LocalScale().x, 1);
}

TEST_F(WidgetsTest, TheWaitForAnIdleStateEndsAfterItsFirstRound) {
    auto& animator = *stage.assets.templates.Create("CustomRainbowPiece", object)->Get<engine::Animator>();
    // 0.2 s, then rounds of 0.3 s.
    animator.Play("on");
    const engine::Task<> waiting = AnimatorExtension::WaitUntilIdleClip(animator);
    stage.RunFor(0.45);
    EXPECT_FALSE(waiting.IsDone());
    stage.RunFor(0.2);
    EXPECT_TRUE(waiting.IsDone());
}

}  // namespace
}  // namespace game
