#pragma once

#include "engine/core/tasks/task.h"
#include "engine/graphics/geometry.h"

#include <functional>

namespace engine {
class Fields;
class LayoutRect;
class ParticleEffect;
class SceneObject;
class TextLabel;
}  // namespace engine

namespace game {

class Gauge;

// What a banner tells the holder that it embeds.
class IEventAnimBanner {
public:
    virtual ~IEventAnimBanner() = default;

    virtual engine::SceneObject& BannerObject() const = 0;
    virtual engine::Task<> Animate() = 0;
    virtual bool CanAnim() const = 0;
    // Once the gain is applied.
    virtual bool IsFullWhenActive() const = 0;
    virtual int ProgressValueWhenGain() const = 0;
    virtual int ProgressValueWhenActive() const = 0;
    virtual int GainAmount() const = 0;
    virtual bool HasTimer() const = 0;
    virtual int MaximumProgressValue() const = 0;
    virtual bool HasFullIcon() const = 0;
    // Applies the gain.
    virtual void UpdateDataProcess() = 0;
    virtual void UpdateGainAmountText() = 0;
};

// A banner's gain animation, made of tweens: the gain pops out and jumps into the icon, which bounces, and
// opens when it is full. A banner holds one, hands it its Describe, and calls Init before anything else.
class EventBannerAnimHolder {
public:
    void Init(IEventAnimBanner& banner);
    void SetUpUI();
    // One at a time, as a routine of the banner. When that is destroyed meanwhile, the gain is still applied,
    // and the callback is not called.
    engine::Task<> GainAnimationAsync(std::function<void()> onEnd = {});

    // Its steps. A cancelled one ends normally.
    engine::Task<> AnimateGainIconAsync(engine::CancellationToken token);
    void AnimateMainIconBounce();
    void SetUpBeforeProgressBarAnimation() { eventAnimBanner->UpdateGainAmountText(); }
    // The bar shows what the banner's own update gives it.
    engine::Task<> AnimateProgressBarAsync(engine::CancellationToken) { return {}; }
    engine::Task<> AnimateOpenIconAsync(engine::CancellationToken token);
    enum class Ending { Played, Canceled };
    void UpdateDataAndUI(Ending ending);

    bool HasTimer() const { return eventAnimBanner->HasTimer(); }
    bool IsFullWhenActive() const { return eventAnimBanner->IsFullWhenActive(); }
    bool HasFullIcon() const { return eventAnimBanner->HasFullIcon(); }
    int ProgressValueWhenGain() const { return eventAnimBanner->ProgressValueWhenGain(); }
    int ProgressValueWhenActive() const { return eventAnimBanner->ProgressValueWhenActive(); }
    int MaximumProgressValue() const { return eventAnimBanner->MaximumProgressValue(); }
    engine::SceneObject& TrIconSprite() const { return *icon; }

    void Describe(engine::Fields& fields);

private:
    struct Run;

    engine::SceneObject* icon = nullptr;
    engine::SceneObject* timeBG = nullptr;
    engine::SceneObject* fullRoot = nullptr;
    engine::LayoutRect* gain = nullptr;
    engine::TextLabel* gainCount = nullptr;
    Gauge* progress = nullptr;
    engine::ParticleEffect* flareParticle = nullptr;
    IEventAnimBanner* eventAnimBanner = nullptr;
    engine::Vec2 originGainPos;
};

}  // namespace game
