#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"

namespace tools {

// Tells once of an input that was held long enough, by the clock and so at any speed of the game.
class BaseGestureDetector : public engine::Component {
public:
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

    engine::Listeners<> onGestureAccepted;

protected:
    virtual bool HasGestureInput() const = 0;

private:
    float gestureSecond = 0.5f;
    float gestureElapsed = 0;
    bool gestureAccepted = false;
};

class MultiTouchGestureDetector final : public BaseGestureDetector {
public:
    void Describe(engine::Fields& fields) override;

private:
    bool HasGestureInput() const override;

    int gestureTouchCount = 2;  // it takes more than these
};

class RightClickGestureDetector final : public BaseGestureDetector {
    bool HasGestureInput() const override;
};

}  // namespace tools
