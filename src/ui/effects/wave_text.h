#pragma once

#include "engine/scene/component.h"

#include <limits>

namespace engine {
class TextLabel;
}

namespace ui {

// Lets the characters of a text hop one after another, again and again while it is enabled. Times are seconds
// of game time.
class WaveText final : public engine::Component {
public:
    engine::TextLabel* targetText = nullptr;
    // The first and the last character that hop; blanks count.
    int startIndex = 0, endIndex = std::numeric_limits<int>::max();
    float bounceHeight = 10;
    float bounceSpeed = 10;  // radians a second; a hop takes pi of them
    float startDelay = 0.2f;
    float bounceInterval = 1;  // after each pass
    float charInterval = 0.05f;

    engine::Task<> BounceAnimation();
    engine::Task<> BounceChar(int index, float height, float speed);

    void WhenEnabled() override { StartRoutine(BounceAnimation()); }
    void WhenDisabled() override { StopRoutines(); }
    void Describe(engine::Fields& fields) override;
};

}  // namespace ui
