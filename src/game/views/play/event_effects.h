#pragma once

#include "engine/core/tasks/completion_source.h"
#include "engine/scene/component.h"

namespace engine {
class Animator;
class Drawable;
}  // namespace engine

namespace game {

// The basket that brings boosters for wins in a row.
class WinningStreakBoosterEffect final : public engine::Component {
public:
    // With a star for each win, one to three. Ends when it is open, or gone; it plays on by itself.
    engine::Task<> ShowAnimation(int wins);

    void WhenDisabled() override { taskCompletionSource.SetResult(false); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;
    engine::CompletionSource<bool> taskCompletionSource;
};

// Rises from a fly-away that counts for the event, and fades.
class ZazoviZarerEffect final : public engine::Component {
public:
    void Play();
    void Describe(engine::Fields& fields) override;

private:
    engine::Drawable* spriteRenderer = nullptr;
    engine::Drawable* textLabel = nullptr;
};

// The treat that a cube has carried.
class PlayBoneEffectHandler final : public engine::Component {
public:
    void Play();
    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;
};

}  // namespace game
