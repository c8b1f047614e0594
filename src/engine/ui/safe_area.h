#pragma once

#include "engine/scene/component.h"

namespace engine {

// Keeps its object's rectangle inside the part of the screen that no notch or system bar covers. The parent
// fills the screen.
class SafeArea final : public Component {
public:
    void WhenCreated() override { Fit(); }
    void EachFrame() override { Fit(); }

private:
    void Fit();
};

}  // namespace engine
