#pragma once

#include "engine/scene/component.h"

namespace engine {
class Animator;
}

namespace game {

// An event whose icon lags behind its total until the gain was shown.
class ICollectForIconAnim {
public:
    virtual ~ICollectForIconAnim() = default;
    virtual void UpdateIconProgress() = 0;
};

// The same for an event whose icon shows the player's rank.
class ICollectRankForIconAnim : public ICollectForIconAnim {
public:
    // 0 for none.
    virtual int CachedRankOnIcon() const = 0;
    virtual void UpdateCachedRank() = 0;
    virtual void ReserveAnimIcon(bool isReserve) = 0;
    virtual bool IsAlreadyAnimIcon() const = 0;
};

// What an icon tells its collect animation.
class IAnimSpecsForCollectingIcon {
public:
    virtual ~IAnimSpecsForCollectingIcon() = default;

    virtual ICollectForIconAnim& CollectForIconAnim() = 0;
    // Writes the gained count on what flies in.
    virtual void InitGainIcon() = 0;
    virtual void Redraw() = 0;
    // The total has reached a reward.
    virtual bool CanPlayCompleteAnim() const = 0;
    // The gauge counts up to the total.
    virtual engine::Task<> AnimProgressUI() = 0;
    virtual void SetProgressReset() = 0;
};

class IconAnimStrategy {
public:
    virtual ~IconAnimStrategy() = default;
    virtual engine::Task<> Anim(IAnimSpecsForCollectingIcon& icon) = 0;
};

// The gain flies to the icon, the gauge counts up, and the icon opens when that reaches a reward. The timing
// is that of the animator's states "gain" and "open", which call back. One run at a time; for an icon that is
// hidden it only brings the numbers up to date.
class CollectAnimStrategy : public engine::Component, public IconAnimStrategy {
public:
    engine::Task<> Anim(IAnimSpecsForCollectingIcon& icon) override;
    void Describe(engine::Fields& fields) override;

protected:
    virtual void PlayAppearSound();
    virtual void PlayEarnSound();
    virtual void PlayCompleteSound();

private:
    // The calls of this run's states that have come.
    struct Heard {
        bool gain = false, completeGain = false, completeOpen = false;
    };

    void Play(const char* state);
    engine::Task<> WaitFor(bool Heard::*call);
    void Gain();

    engine::Animator* animator = nullptr;
    Heard heard;
};

}  // namespace game
