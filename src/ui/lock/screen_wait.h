#pragma once

#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "ui/lock/screen_lock.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <optional>

namespace ui {

// Locks the screen for as long as it lives, because the player waits for servers. Most of them answer in a
// blink; after that a cover says that the game is loading.
class [[nodiscard]] ScreenWait {
public:
    ScreenWait();
    ScreenWait(const ScreenWait&) = delete;
    ScreenWait& operator=(const ScreenWait&) = delete;
    ~ScreenWait();

private:
    engine::Task<> ShowAfterBlink();

    const ScreenMultiLock lock;
    engine::Handle<IndicatorWithMessage> cover;
    engine::Task<> sign;
};

namespace detail {

template <typename T>
engine::Task<T> HandOverWhenLate(engine::Task<T> flow, std::shared_ptr<const bool> isLate,
                                 std::function<void(const T&)> whenLate) {
    T result = co_await flow;
    if (*isLate && whenLate) whenLate(result);
    co_return result;
}

}  // namespace detail

// The longest that a player is kept waiting, in seconds: for all requests of what he asked for together.
inline constexpr double longestScreenWait = 10;

// What is left of that, where one wish takes several waits. Copies share it.
class ScreenPatience {
public:
    double Left() const { return *left; }
    // A wait that begins now takes from it until the guard's end.
    [[nodiscard]] auto Use() const {
        return engine::ScopeExit([left = left, start = Now()] { *left -= std::min(*left, Now() - start); });
    }

private:
    static double Now() { return engine::FrameLoop::Current().Time(); }

    std::shared_ptr<double> left = std::make_shared<double>(longestScreenWait);
};

// Waits behind a ScreenWait. Gives nothing when the time ran out: the caller then tells the player what
// didn't work, in words. The flow runs on, and `whenLate` gets what came of it after all.
template <typename T>
engine::Task<std::optional<T>> AwaitOnScreen(engine::Task<T> flow,
                                             std::function<void(const T&)> whenLate = {},
                                             ScreenPatience patience = {}) {
    const auto isLate = std::make_shared<bool>(false);
    // Also when the one who waits has ended.
    const engine::ScopeExit nobodyWaits([isLate] { *isLate = true; });
    const ScreenWait wait;
    const auto waiting = patience.Use();
    co_return co_await engine::WithTimeout(
        detail::HandOverWhenLate<T>(std::move(flow), isLate, std::move(whenLate)), patience.Left(),
        foundation::ApplicationScope());
}

// The same for a flow without a result. False when the time ran out.
engine::Task<bool> AwaitOnScreen(engine::Task<> flow, ScreenPatience patience = {});

// For a ScreenLock that was just taken for a flow with an end that the player must see, such as a sign-in:
// when it has been held for too long without a break, the screen opens, the player is told to play on, and
// the flow runs on.
void OpenScreenLockInTime(std::function<void()> whenOpened = {});

}  // namespace ui
