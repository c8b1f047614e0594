#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <vector>

namespace engine {
class Animator;
class ParticleEffect;
class TextLabel;
}  // namespace engine

namespace game {

// A round badge that promises moves: "+5".
class MoveBadge : public engine::Component {
public:
    void SetBadgeText(int move);

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* badgeText = nullptr;
};

// The one of an offer, also on the shop's banners.
class ContinueMoveBadge final : public MoveBadge {
public:
    void AnimShine();

    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;  // optional
};

// The one of a video: still shut, open to be earned, or ticked.
class ContinueAdMoveBadge final : public MoveBadge {
public:
    // As it stood before the video that was just watched.
    void AnimIdle(int myIndex);
    engine::Task<> AnimComplete();
    engine::Task<> AnimOpen();

    void Describe(engine::Fields& fields) override;

private:
    // Until the clip sets the flag; a clip that never does is not waited for forever.
    engine::Task<> PlayUntil(const char* state, bool& hasEnded);

    engine::Animator* animator = nullptr;
    bool isComplete = false, isOpen = false;
};

// The one that brings a video's moves to the play page.
class PlayPageContinueAdMoveBadge final : public MoveBadge {
public:
    void SetAlpha(float alpha);
    void PlayParticle();

    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::ParticleEffect*> startParticles;
    engine::GroupOpacity* fadeGroup = nullptr;  // optional
};

// A badge for each video of an offer, in their order.
class ContinueAdBadgeHolder : public engine::Component {
public:
    virtual void SetView() = 0;
};

class ContinuePopupAdBadgeHolder final : public ContinueAdBadgeHolder {
public:
    void SetView() override;

    void Describe(engine::Fields& fields) override;

private:
    std::vector<ContinueMoveBadge*> moveBadges;
};

class ContinueAdRewardPopupAdBadgeHolder final : public ContinueAdBadgeHolder {
public:
    void SetView() override;
    // Ticks the video that was just watched, and opens the next.
    engine::Task<> Anim();

    void Describe(engine::Fields& fields) override;

private:
    std::vector<ContinueAdMoveBadge*> moveBadges;
};

class PlayPageContinueAdBadgeHolder final : public ContinueAdBadgeHolder {
public:
    // None is seen, and none flies any more.
    void SetView() override;
    // Those of the watched videos, one after another, to that place in the world. Call it before
    // ContinueHelper::ContinueGame, which forgets the videos.
    void FlyWatchedBadges(engine::Vec3 moveTextPosition);
    void SetViewBeforeAnim();
    engine::Task<> AnimOneBadge(int index, engine::Vec3 moveTextPosition);

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> FlyInTurn(int count, engine::Vec3 moveTextPosition);

    std::vector<PlayPageContinueAdMoveBadge*> moveBadges;
    std::vector<engine::Vec3> restPositions;
};

}  // namespace game
