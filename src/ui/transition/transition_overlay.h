#pragma once

#include "engine/core/tasks/task.h"
#include "engine/motion/tween.h"
#include "engine/scene/handle.h"

#include <string>

namespace ui {

// The canvas over the whole screen on which a transition draws. It is built when it is first asked for, again
// if it was destroyed, and is shown only while an operation runs.
class TransitionOverlay {
public:
    static constexpr int sortingOrder = 1000;

    explicit TransitionOverlay(std::string name) : name(std::move(name)) {}
    TransitionOverlay(const TransitionOverlay&) = delete;
    TransitionOverlay& operator=(const TransitionOverlay&) = delete;
    ~TransitionOverlay();

    engine::SceneObject& Object();
    // Shows it until the tween has ended. Whoever waits for that goes on before the next picture is drawn.
    engine::Task<> ShowDuring(engine::Tween tween);

private:
    const std::string name;
    engine::Handle<engine::SceneObject> canvas;
};

}  // namespace ui
