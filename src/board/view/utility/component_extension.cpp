/*
 * Each call here wraps its callback in a coroutine and hands it to the component's StartRoutine.
 */
#include "board/view/utility/component_extension.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/component.h"

namespace board::ComponentExtension {

namespace {

// The callback comes by value, because the coroutine outlives the call that made it and must own
// what it runs after the wait. An empty one is skipped.
engine::Task<> CoCallOnNextFrame(std::function<void()> callback) {
    co_await engine::NextFrame();
    if (callback) callback();
}

engine::Task<> CoCallOnNext(double delay, std::function<void()> callback) {
    co_await engine::Delay(delay);
    if (callback) callback();
}

}  // namespace

void CallOnNextFrame(engine::Component& component, std::function<void()> callback) {
    component.StartRoutine(CoCallOnNextFrame(std::move(callback)));
}

void CallOnNext(engine::Component& component, double delay, std::function<void()> callback) {
    component.StartRoutine(CoCallOnNext(delay, std::move(callback)));
}

}  // namespace board::ComponentExtension
