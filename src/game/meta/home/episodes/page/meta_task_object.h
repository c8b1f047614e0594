#pragma once

#include "engine/scene/component.h"

namespace engine {
class Image;
class ParticleEffect;
class TextLabel;
}  // namespace engine

namespace game {

struct TaskData;

// The button of the next task: its cost on a star, and its text beside that.
class MetaTaskObject final : public engine::Component {
public:
    enum class Price { Affordable, TooDear };

    void Init(const TaskData& task, Price price);
    engine::SceneObject& GetStarTransform() const;
    // A star has landed on it.
    void ArrivedTween();

    void Describe(engine::Fields& fields) override;

private:
    void SetDirection(const TaskData& task);
    void SetSprite(Price price);

    engine::SceneObject* tsContent = nullptr;
    engine::Image* imageContentBg = nullptr;
    engine::TextLabel* textContent = nullptr;
    engine::Image* imageIconBg = nullptr;
    engine::Image* imageIcon = nullptr;
    engine::TextLabel* textCost = nullptr;
    engine::ParticleEffect* particle = nullptr;
};

}  // namespace game
