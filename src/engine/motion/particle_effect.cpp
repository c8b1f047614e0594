/*
 * Sends out the particles of a named effect, moves them and draws them. Play wakes the object, and
 * from then on Advance runs in the animation phase: it ages what is flying, sends out what has
 * come due and reports whether there is more to do. Draw and Bounds both find a particle's
 * transform through Place. Each particle points to its emitter inside the loaded effect, so the
 * particles must be cleared before the effect is replaced.
 */
#include "engine/motion/particle_effect.h"

#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

Affine Turn(float degrees) {
    const float cos = std::cos(Radians(degrees)), sin = std::sin(Radians(degrees));
    return {cos, -sin, sin, cos, 0, 0};
}

// How many particles an emitter has sent out by that time after its start.
int CountAt(const EffectEmitter& emitter, double time) {
    // Take a delay of 0.5, a burst of 5, a rate of 10 and looping rounds of 1 second. At 2.75 the
    // emitter has run for 2.25 seconds: two full rounds of 15, then a burst of 5 and 2 steady
    // ones, 37 in all. Without loops the steady part stops growing at the duration.
    time -= emitter.delay;
    if (time < 0) return 0;
    int rounds = 0;
    if (emitter.loops) {
        rounds = static_cast<int>(time / emitter.duration);
        time -= rounds * emitter.duration;
    }
    const int steady = static_cast<int>(emitter.rate * std::min<double>(time, emitter.duration));
    const int each = emitter.burst + static_cast<int>(emitter.rate * emitter.duration);
    return rounds * each + emitter.burst + steady;
}

}  // namespace

void ParticleEffect::SetEffect(std::string_view name) {
    Stop();
    particles.clear();
    effectName = name;
    effect = nullptr;
    // A sprite set earlier goes too, so SetSprite has to come after SetEffect.
    sprite = nullptr;
}

void ParticleEffect::SetSprite(SpriteRef newSprite) {
    sprite = std::move(newSprite);
}

bool ParticleEffect::Load() {
    if (!effect && !effectName.empty()) effect = Motion::Current().effects.Find(effectName);
    return effect != nullptr;
}

void ParticleEffect::Play() {
    if (!IsActive() || !Load()) return;
    // Looks random, yet a recorded play shows the same pictures every time.
    random.seed(static_cast<unsigned>(Object().Id() + FrameLoop::Current().FrameCount()));
    isEmitting = true;
    time = 0;
    // The first particles come in the animation phase, when the object stands where it is wanted.
    emittedUntil = -1;
    Wake();
}

void ParticleEffect::Stop() {
    // Particles already out live on to their end; WhenDisabled clears them at once.
    isEmitting = false;
}

void ParticleEffect::WhenEnabled() {
    if (playsWhenEnabled && !IsPlaying()) Play();
}

void ParticleEffect::WhenDisabled() {
    Stop();
    particles.clear();
    Sleep();
}

bool ParticleEffect::Advance(double seconds) {
    // Those already out move first, so that new particles are first drawn at age 0, where they
    // were sent out.
    for (Particle& particle : particles)
        Move(particle, static_cast<float>(seconds));
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
    if (isEmitting) {
        time += seconds;
        Emit(emittedUntil, time);
        emittedUntil = time;
        // Asked after Emit, so the frame that passes the end of an emitter still sends out its
        // last share.
        isEmitting = std::ranges::any_of(effect->emitters, [this](const EffectEmitter& emitter) {
            return emitter.loops || time < emitter.delay + emitter.duration;
        });
    }
    return IsPlaying();
}

void ParticleEffect::Emit(double from, double to) {
    for (const EffectEmitter& emitter : effect->emitters) {
        // Totals are compared, so no fraction is lost: at a rate of 10 and frames of 0.06 seconds
        // they run 0, 1, 1, 2. Play sets the first `from` to -1, before the start; with 0 a burst
        // without delay would count as already sent.
        const int count = CountAt(emitter, to) - CountAt(emitter, from);
        for (int i = 0; i < count; ++i)
            Send(emitter);
    }
}

float ParticleEffect::Any(EffectRange range) {
    return std::uniform_real_distribution<float>(0, 1)(random) * (range.max - range.min) + range.min;
}

void ParticleEffect::Send(const EffectEmitter& emitter) {
    const auto anyOf = [this](const auto& list) -> const auto& {
        return list[random() % list.size()];
    };
    const float direction = Any(emitter.direction);
    const Vec2 ahead{std::cos(Radians(direction)), std::sin(Radians(direction))};
    const Vec2 half = emitter.area / 2;

    Particle particle{};
    particle.emitter = &emitter;
    particle.sprite = sprite ? sprite : GetScene().Assets().sprites.Find(anyOf(emitter.sprites));
    particle.tint = emitter.tints.empty() ? white : anyOf(emitter.tints);
    particle.position = Vec2{Any({-half.x, half.x}), Any({-half.y, half.y})} + ahead * Any(emitter.distance);
    particle.velocity = ahead * Any(emitter.speed);
    particle.angle = Any(emitter.angle);
    particle.spin = Any(emitter.spin);
    particle.size = Any(emitter.size);
    particle.life = Any(emitter.life);
    // Comes after the random draws, so a sprite that is not found leaves the numbers for the next
    // particles unchanged.
    if (!particle.sprite) return;
    if (emitter.staysBehind) {
        // From here on such a particle is kept in scene coordinates, and its emitter's gravity
        // acts in them too. A velocity is no point, so the shift of the transform is taken off it
        // again.
        const Affine& toWorld = Object().ToWorld();
        particle.velocity = toWorld * particle.velocity - toWorld * Vec2();
        particle.position = toWorld * particle.position;
        particle.angle += Object().WorldAngle();
        particle.size *= Object().WorldScale().x;
    }
    particles.push_back(std::move(particle));
}

void ParticleEffect::Move(Particle& particle, float seconds) {
    const EffectEmitter& emitter = *particle.emitter;
    particle.age += seconds;
    particle.velocity += emitter.gravity * seconds;
    // With a drag of 0.75 a quarter of the speed is left after 1 second and half of it after 0.5,
    // so two short steps slow it as much as one long one.
    particle.velocity = particle.velocity * std::pow(1 - emitter.drag, seconds);
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
}

Affine ParticleEffect::Place(const Particle& particle) const {
    const EffectEmitter& emitter = *particle.emitter;
    float angle = particle.angle;
    // atan2 gives radians; dividing by Radians(1) makes them degrees.
    if (emitter.pointsAhead) angle += std::atan2(particle.velocity.y, particle.velocity.x) / Radians(1);
    const float size = particle.size * emitter.growth.At(particle.age / particle.life);
    // Applied from the right: scaled and turned about its own centre, then moved.
    const Affine place = Affine{1, 0, 0, 1, particle.position.x, particle.position.y} * Turn(angle) *
                         Affine{size, 0, 0, size, 0, 0};
    // Draw puts the object's transform in front, so a particle in scene coordinates is first
    // brought back into those of the object.
    return emitter.staysBehind ? Object().ToWorld().Inverse() * place : place;
}

void ParticleEffect::Draw(Painter& painter) {
    const Affine object = painter.Transform();
    for (const Particle& particle : particles) {
        const EffectEmitter& emitter = *particle.emitter;
        Color color = particle.tint * tint;
        color.a *= emitter.opacity.At(particle.age / particle.life);
        painter.SetTransform(object * Place(particle));
        painter.SetBlend(emitter.glows ? Blend::Add : blend);
        painter.DrawSprite(*particle.sprite, Rect::Around({}, particle.sprite->size), color);
    }
    painter.SetTransform(object);
    painter.SetBlend(blend);
}

Rect ParticleEffect::Bounds() const {
    Rect bounds;
    for (const Particle& particle : particles) {
        const Rect covered = Place(particle).Bounds(Rect::Around({}, particle.sprite->size));
        // The first rectangle replaces the default one instead of joining it, so that only what
        // particles cover counts.
        bounds = &particle == particles.data() ? covered : bounds.Union(covered);
    }
    return bounds;
}

void ParticleEffect::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("effect", effectName).Add("playsWhenEnabled", playsWhenEnabled).Add("sprite", sprite);
    fields.Operation("Play", [this] { Play(); }).Operation("Stop", [this] { Stop(); });
}

}  // namespace engine
