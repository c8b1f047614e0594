#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace tools {

class TinkerdeckButton;

// The tab with a button for each cheat that there is when it is shown.
class CheatView final : public engine::Component {
public:
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* cheatParent = nullptr;
    std::vector<engine::Handle<TinkerdeckButton>> buttons;
};

}  // namespace tools
