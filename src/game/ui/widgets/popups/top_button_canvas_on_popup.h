#pragma once

#include "engine/scene/component.h"

namespace game {

// A canvas with a button that is to be drawn just above the top popup.
class TopButtonCanvasOnPopup final : public engine::Component {
public:
    // Changes nothing while no popup is open.
    void SetLayer();

    void Describe(engine::Fields& fields) override;

private:
    engine::Canvas* canvas = nullptr;
};

}  // namespace game
