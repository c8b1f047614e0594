#include "engine/motion/particle_effect.h"

#include "engine/scene/scene.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

class ParticleEffectTest : public testing::Test {
protected:
    ParticleEffectTest() {
        auto shard = std::make_shared<Sprite>();
        shard->name = "shard";
        shard->size = {10, 10};
        assets.sprites.Add(shard);
    }
    ParticleEffect& Make(const char* emitter) {
        motion.effects.Add("test", std::string(R"({"emitters": [)") + emitter + "]}");
        auto& effect = object.Add<ParticleEffect>();
        effect.SetEffect("test");
        return effect;
    }

    FrameLoop loop{MakeVirtualClock(0.1)};
    SceneAssets assets;
    Scene scene{assets};
    Motion motion;
    SceneObject& object = scene.Root().AddChild("Effect");
};

TEST_F(ParticleEffectTest, SendsParticlesOutAndEnds) {
    auto& effect = Make(R"({"sprites": ["shard"], "burst": 8, "speed": 100, "direction": 0, "life": 0.5})");
    EXPECT_FALSE(effect.IsPlaying());
    effect.Play();
    loop.RunFrame();
    EXPECT_EQ(effect.Bounds(), Rect::Around({}, {10, 10}));
    loop.RunFor(0.2);
    EXPECT_NEAR(effect.Bounds().Centre().x, 20, 1e-3);
    loop.RunFor(0.4);
    EXPECT_FALSE(effect.IsPlaying());
}

TEST_F(ParticleEffectTest, KeepsOnUntilStopped) {
    auto& effect = Make(R"({"sprites": ["shard"], "rate": 20, "duration": 0.5, "loops": true, "life": 0.2})");
    effect.Play();
    loop.RunFor(3);
    EXPECT_TRUE(effect.IsPlaying());
    effect.Stop();
    loop.RunFor(0.3);
    EXPECT_FALSE(effect.IsPlaying());
}

TEST_F(ParticleEffectTest, WhatStaysBehindDoesNotMoveWithTheObject) {
    auto& effect = Make(R"({"sprites": ["shard"], "burst": 1, "life": 5, "staysBehind": true})");
    effect.Play();
    object.SetWorldPosition({50, 0});
    loop.RunFrame();
    object.SetWorldPosition({80, 0});
    EXPECT_NEAR(effect.Bounds().Centre().x, -30, 1e-3);
}

}  // namespace
}  // namespace engine
