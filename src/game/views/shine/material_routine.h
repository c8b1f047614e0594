#pragma once

#include "engine/scene/component.h"

namespace engine {
class MaterialDrawer;
}

namespace game {

// Changes the material of its object, frame by frame, for as long as it is active. An object without a
// MaterialDrawer is reported.
class MaterialRoutine : public engine::Component {
public:
    void WhenEnabled() override;
    void WhenDisabled() override { StopRoutines(); }

protected:
    virtual engine::Task<> Run(engine::MaterialDrawer& material) = 0;

    static float DeltaTime();
    // At least for a frame, so that a pass without any frame of its own can't hold the game.
    static engine::Task<> Rest(double seconds);
};

}  // namespace game
