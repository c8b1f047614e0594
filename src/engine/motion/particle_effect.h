#pragma once

#include "engine/graphics/sprite.h"
#include "engine/motion/motion.h"
#include "engine/scene/drawing/drawable.h"

#include <random>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Shows a particle effect about its object. The tint colours all of it.
class ParticleEffect final : public Drawable, Animated {
public:
    ParticleEffect() { sortingLayer = "Default"; }

    // By name. An unknown one is reported once and shows nothing.
    void SetEffect(std::string_view name);
    // Its particles take this sprite in place of their own, until the effect changes.
    void SetSprite(SpriteRef sprite);

    // From the beginning; what still flies goes on.
    void Play();
    // Sends out nothing more.
    void Stop();
    // While particles come or fly.
    bool IsPlaying() const { return isEmitting || !particles.empty(); }

    void WhenEnabled() override;
    void WhenDisabled() override;
    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    void Describe(Fields& fields) override;

private:
    struct Particle {
        const EffectEmitter* emitter;
        SpriteRef sprite;
        Color tint;
        Vec2 position, velocity;  // in the object's coordinates; in the world's when it stays behind
        float angle, spin;
        float size;
        float age, life;
    };

    bool Advance(double seconds) override;
    // False without an effect.
    bool Load();
    void Emit(double from, double to);
    void Send(const EffectEmitter& emitter);
    void Move(Particle& particle, float seconds);
    float Any(EffectRange range);
    // From the particle's own coordinates, in which it is a sprite about (0, 0), to the object's.
    Affine Place(const Particle& particle) const;

    std::string effectName;
    std::shared_ptr<const Effect> effect;
    SpriteRef sprite;
    std::vector<Particle> particles;
    std::minstd_rand random;
    double time = 0;
    double emittedUntil = 0;
    bool playsWhenEnabled = false;
    bool isEmitting = false;
};

}  // namespace engine
