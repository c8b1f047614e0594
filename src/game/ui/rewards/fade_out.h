#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace game {

// A curtain that covers the whole screen, holds for a moment, and uncovers it again.
class FadeOut final : public engine::Component {
public:
    engine::Task<> Show();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* curtain = nullptr;
    float duration = 1.5f;  // of each of the two fades
    float delay = 0.2f;     // between them
};

class FadeOutHelper {
public:
    // With a curtain from the pool. It runs to its end even if the task that awaits it does not.
    static engine::Task<> Show();
    static bool IsShowing();
};

}  // namespace game
