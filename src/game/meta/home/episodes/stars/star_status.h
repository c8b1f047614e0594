#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/component.h"
#include "game/ui/status/gain/gain_animatable.h"

#include <functional>

namespace engine {
class ParticleEffect;
class TextLabel;
}  // namespace engine

namespace game {

// The star counter of the main page and of the meta page. It shows what it was last told.
class StarStatus final : public engine::Component, public IGainAnimatable {
public:
    enum class Count { Current, Previous };

    void Init(Count count);
    void SetText(int starCount);
    // A star is born and flies in. The number is the caller's to change.
    engine::Task<> AnimateStarEffect();
    // A star leaves, and the number drops by one. The action runs when it has landed.
    engine::Task<> AnimateUseStar(engine::SceneObject& starTransform, std::function<void()> action);
    void OnClick();

    engine::SceneObject& GainObject() const override { return Object(); }
    // Throws: stars come from levels alone.
    void GainItem(const RewardInfo&) override;
    void OnArrived() override;
    engine::Vec3 GetDestPos() const override;
    engine::Vec3 GetDestScale() const override;

    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

private:
    static engine::Task<> OpenEarnStarPopup();

    engine::SceneObject* tsRoot = nullptr;
    engine::TextLabel* textCount = nullptr;
    engine::SceneObject* tsStar = nullptr;
    engine::ParticleEffect* particle = nullptr;
    int shownCount = 0;
};

}  // namespace game
