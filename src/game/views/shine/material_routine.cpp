/*
 * Ties a derived class's Run to the time that its object is enabled. Each enabling calls Run anew,
 * so its locals start over while the fields of the component keep their values.
 */
#include "game/views/shine/material_routine.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/material_drawer.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/debugger.h"

namespace game {

void MaterialRoutine::WhenEnabled() {
    if (auto* const material = Object().Get<engine::MaterialDrawer>()) {
        StartRoutine(Run(*material));
    } else {
        foundation::Debugger::Warning(Object().FullName() + " has no MaterialDrawer");
    }
}

float MaterialRoutine::DeltaTime() {
    return static_cast<float>(engine::FrameLoop::Current().DeltaTime());
}

engine::Task<> MaterialRoutine::Rest(double seconds) {
    if (seconds > 0) {
        co_await engine::Delay(seconds);
    } else {
        co_await engine::NextFrame();
    }
}

}  // namespace game
