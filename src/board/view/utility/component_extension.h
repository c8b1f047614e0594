#pragma once

#include <functional>

namespace engine {
class Component;
}

// Calls for later that belong to a component: they don't come once its object is switched off.
namespace board::ComponentExtension {

void CallOnNextFrame(engine::Component& component, std::function<void()> callback);
// After so many seconds of game time.
void CallOnNext(engine::Component& component, double delay, std::function<void()> callback);

}  // namespace board::ComponentExtension
