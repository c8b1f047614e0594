#pragma once

#include "engine/core/tasks/task.h"
#include "platform/core/handlers.h"

#include <optional>
#include <tuple>
#include <utility>

namespace services::team {

// The timing of a ThrottleAction.
class ThrottleWindow {
public:
    ThrottleWindow(const ThrottleWindow&) = delete;
    ThrottleWindow& operator=(const ThrottleWindow&) = delete;

protected:
    explicit ThrottleWindow(float duration) : delayDuration(duration) {}
    virtual ~ThrottleWindow() = default;

    // Begins a burst, or brings the end of the present one nearer.
    void OpenOrShorten();
    void CallGuarded();

private:
    virtual void CallEventAction() = 0;
    engine::Task<> Throttle();

    const float delayDuration;
    float currDuration = 0;
    engine::Task<> currentTask;
};

// An event that calls its listeners once for a burst of reports, with the arguments of the last, when its
// window of real time has run out. What a listener reports during that call causes no further one. Where an
// argument is a reference, the listeners see the thing as it is by then. Main thread only.
template <typename... Args>
class ThrottleAction final : ThrottleWindow {
public:
    explicit ThrottleAction(float seconds) : ThrottleWindow(seconds) {}

    engine::Subscription AddListener(std::function<void(const Args&...)> listener) {
        return onEventAction.Add(std::move(listener));
    }
    static void RemoveListener(engine::Subscription& listener) { listener.Cancel(); }

    void ThrottleInvoke(Args... args) {
        data.emplace(std::forward<Args>(args)...);
        OpenOrShorten();
    }
    // A burst that is under way still ends with its own call.
    void InvokeImmediately(Args... args) {
        data.emplace(std::forward<Args>(args)...);
        CallGuarded();
    }

private:
    void CallEventAction() override {
        // A listener may report anew.
        const std::tuple<Args...> reported = *data;
        std::apply([this](const auto&... args) { onEventAction.Call(args...); }, reported);
    }

    platform::Handlers<void(const Args&...)> onEventAction;
    std::optional<std::tuple<Args...>> data;
};

}  // namespace services::team
