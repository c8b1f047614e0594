/*
 * Adds up real time while an input lasts and calls the listeners once when the sum passes the
 * threshold; each subclass decides what counts as the input.
 */
#include "tools/panel/gesture_detectors.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/input.h"
#include "engine/scene/scene.h"

namespace tools {

void BaseGestureDetector::EachFrame() {
    if (!HasGestureInput()) {
        gestureAccepted = false;
        gestureElapsed = 0;
        return;
    }
    gestureElapsed += static_cast<float>(engine::FrameLoop::Current().UnscaledDeltaTime());
    // The flag keeps a long hold from calling the listeners again. A frame without the input
    // clears it together with the time, so the next hold starts from zero.
    if (gestureAccepted || gestureElapsed <= gestureSecond) return;
    gestureAccepted = true;
    onGestureAccepted.Call();
}

void BaseGestureDetector::Describe(engine::Fields& fields) {
    fields.Add("gestureSecond", gestureSecond);
}

void MultiTouchGestureDetector::Describe(engine::Fields& fields) {
    BaseGestureDetector::Describe(fields);
    fields.Add("gestureTouchCount", gestureTouchCount);
}

bool MultiTouchGestureDetector::HasGestureInput() const {
    return std::ssize(GetScene().Input().Touches()) > gestureTouchCount;
}

bool RightClickGestureDetector::HasGestureInput() const {
    return GetScene().Input().IsHeld(engine::MouseButton::Second);
}

}  // namespace tools
