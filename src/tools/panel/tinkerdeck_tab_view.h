#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <string>

namespace engine {
class TextLabel;
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace tools {

// Keeps an object active exactly while the toggle beside it is on.
class ToggleActivator final : public engine::Component {
public:
    void OnValueChanged(bool isOn);

    void WhenCreated() override;

    engine::Handle<engine::SceneObject> activationObject;

private:
    engine::Subscription following;
};

class TinkerdeckTabView final : public engine::Component {
public:
    void Init(const std::string& title, engine::SceneObject& activatorTarget,
              engine::ToggleGroup& toggleGroup, bool isOn);
    void Select();
    // Before it goes back to its pool.
    void LeaveGroup();

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* titleText = nullptr;
    ToggleActivator* toggleActivator = nullptr;
    engine::Toggle* toggle = nullptr;
};

}  // namespace tools
