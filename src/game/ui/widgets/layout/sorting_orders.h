#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace game {

// Puts its own canvas and sorting group in front of the canvas above it, each time that it is shown.
class SortingOrderAutoUpdate final : public engine::Component {
public:
    void WhenEnabled() override;
    // A popup gets its order only after it was switched on.
    void WhenStarted() override { WhenEnabled(); }
};

// Puts objects in front of its canvas, one above the other, each time that it is shown.
class CanvasUpdateChildrenOrder final : public engine::Component {
public:
    void UpdateChildrenOrder();

    void WhenEnabled() override { UpdateChildrenOrder(); }
    void WhenStarted() override { UpdateChildrenOrder(); }
    void Describe(engine::Fields& fields) override;

private:
    int orderStep = 10;
    std::vector<engine::SceneObject*> orderedChildren;
};

}  // namespace game
