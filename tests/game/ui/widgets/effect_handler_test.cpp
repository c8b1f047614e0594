/*
 * Takes effects from the pool and checks by the number of items lying ready that each one goes
 * back exactly once: when its time is up, when it is told to, or when the object it stands on is
 * given back. The fixture registers the components and adds the three templates before each test,
 * and the loop is then run by hand to let time pass.
 */
#include "game/ui/widgets/effect_handler.h"

#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "game/ui/widgets/components.h"
#include "resources/pool/pool.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::SceneObject;
using resources::Pool;

class EffectHandlerTest : public testing::Test {
protected:
    EffectHandlerTest() {
        RegisterWidgetComponents();
        assets.templates.Add("Flash", R"({"EffectHandler": {"effectSecond": 1}})");
        assets.templates.Add("Glow", R"({"EffectHandler": {"effectSecond": 0}})");
        assets.templates.Add("Piece", "{}");
    }

    engine::FrameLoop loop{engine::MakeVirtualClock(0.1)};
    engine::SceneAssets assets;
    engine::Motion motion;
    engine::Scene scene{assets};
};

TEST_F(EffectHandlerTest, ReturnsAfterItsTimeOrWhenToldAndOnlyOnce) {
    EffectHandler* flash = EffectHandler::CreateEffect("Flash", scene.Root(), {5, 6});
    EffectHandler* glow = EffectHandler::CreateEffect("Glow", scene.Root(), {});
    ASSERT_TRUE(flash && glow);
    EXPECT_EQ(flash->Object().LocalPosition(), engine::Vec3(5, 6));
    loop.RunFor(1.2);
    // Flash has an effectSecond of 1 and is back by itself after 1.2 seconds. Glow has 0 and stays
    // out until it is told.
    EXPECT_EQ(Pool::GetPreparedItemCount("Flash"), 1);
    EXPECT_EQ(Pool::GetPreparedItemCount("Glow"), 0);
    // Flash is already back and Glow is told twice, yet neither may be counted a second time.
    flash->DestroyEffect();
    glow->DestroyEffect();
    glow->DestroyEffect();
    loop.RunFrame();
    EXPECT_EQ(Pool::GetPreparedItemCount("Flash"), 1);
    EXPECT_EQ(Pool::GetPreparedItemCount("Glow"), 1);
    // No template has this name, so the caller gets null.
    EXPECT_EQ(EffectHandler::CreateEffect("Flush", scene.Root(), {}), nullptr);
}

// A piece that goes back to its pool must not come out of it with the last effect still on it.
TEST_F(EffectHandlerTest, GoesHomeWhenWhatItStandsOnGoes) {
    SceneObject& piece = Pool::GetItem("Piece");
    EffectHandler::CreateEffect("Flash", piece, {});
    Pool::AbandonImmediate(piece);
    loop.RunFrame();
    EXPECT_EQ(piece.ChildCount(), 0);
    EXPECT_EQ(Pool::GetPreparedItemCount("Flash"), 1);
}

}  // namespace
}  // namespace game
