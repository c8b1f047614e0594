#pragma once

#include "engine/core/tasks/task.h"
#include "ui/lock/escape_button_handler.h"
#include "ui/screen/handler.h"
#include "ui/screen/interface_handle.h"
#include "ui/screen/screen_events.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>

// What the managers of pages and of popups have in common. Nothing that a screen does may stop a change half
// way, for the player could touch nothing any more.

namespace ui {

// Whether a change runs, with the locks that it holds.
template <typename InputLock>
class ChangeState {
public:
    // The change that runs for as long as this lives, or until it is ended.
    class Change {
    public:
        explicit Change(ChangeState& state) : state(state), serial(++state.serial) { state.locks.emplace(); }
        Change(const Change&) = delete;
        Change& operator=(const Change&) = delete;
        ~Change() { End(); }

        bool IsRunning() const { return state.IsChanging() && state.serial == serial; }
        void End() {
            if (IsRunning()) state.Abort();
        }

    private:
        ChangeState& state;
        const long serial;
    };

    bool IsChanging() const { return locks.has_value(); }
    void Abort() { locks.reset(); }

private:
    struct Locks {
        InputLock input;
        EscapeLock backKey;
    };

    std::optional<Locks> locks;
    long serial = 0;
};

// False when the step failed, which is logged.
bool Attempt(std::string_view name, const std::function<void()>& step);

// Calls the screen's hook for that step and, unless that fails, publishes the step. A screen that was
// destroyed hears nothing.
void NotifyScreen(const InterfaceHandle<IHandler>& screen, ScreenKind kind, ScreenStep step,
                  const AnyValue& param = {});

// Starts an animation and waits for its end, good or bad. It is cut off when the token is cancelled.
engine::Task<> Animate(std::string name, std::function<engine::Task<>()> start,
                       engine::CancellationToken cutOff = {});

}  // namespace ui
