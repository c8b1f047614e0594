#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace engine {
class Animator;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// The home's way to the meta page: how far the episode is, and a mark when the next task can be paid.
class MetaIcon final : public engine::Component {
public:
    // Shows the present state.
    void Init();
    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;
    std::vector<engine::SceneObject*> goRoot;  // the first is its look
    engine::SceneObject* soon = nullptr;       // its look when no episode is left
    engine::Image* imageValue = nullptr;
    engine::TextLabel* textValue = nullptr;
    engine::SceneObject* goAlarm = nullptr;
};

}  // namespace game
