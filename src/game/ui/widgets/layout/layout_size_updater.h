#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace engine {
class LayoutGroup;
}

namespace game {

// Arranges its layouts anew, in their order, a frame after it is shown.
class LayoutSizeUpdater final : public engine::Component {
public:
    void WhenEnabled() override { StartRoutine(ArrangeLater()); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> ArrangeLater();

    std::vector<engine::LayoutGroup*> layouts;
};

}  // namespace game
