/*
 * Passes on what is reported about the program to those who subscribed, and remembers whether it
 * is paused and whether it is the editor. All of it lies in one State, made on first use.
 * Listeners are called through Tell, which writes an exception to the console instead of letting
 * it reach the caller.
 */
#include "engine/core/application.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/stack_trace.h"

#include <type_traits>
#include <utility>

namespace engine {
namespace {

struct State {
    Listeners<bool> pause, focus;
    Listeners<bool&> quit;
    Listeners<> end;
    bool paused = false;
    bool isEditor = false;
};

// Made by the first call, so even a subscription from another file's static initializer finds it
// ready.
State& TheState() {
    static State state;
    return state;
}

// The system does not ask whether somebody fails.
template <typename... Args>
void Tell(const Listeners<Args...>& listeners, std::type_identity_t<Args>... args) {
    try {
        listeners.Call(args...);
    } catch (...) {
        Console::Write(ConsoleEntry::Error,
                       "What listens to the system failed: " + Describe(std::current_exception()));
    }
}

}  // namespace

Subscription Application::OnPause(Listeners<bool>::Listener listener) {
    return TheState().pause.Add(std::move(listener));
}

void Application::SetPaused(bool paused) {
    // The new value is stored before anyone is told, so a listener that asks IsPaused gets it.
    // Setting the same value again tells nobody.
    if (std::exchange(TheState().paused, paused) != paused) Tell(TheState().pause, paused);
}

bool Application::IsPaused() {
    return TheState().paused;
}

Subscription Application::OnFocus(Listeners<bool>::Listener listener) {
    return TheState().focus.Add(std::move(listener));
}

void Application::SetFocused(bool focused) {
    Tell(TheState().focus, focused);
}

bool Application::IsEditor() {
    return TheState().isEditor;
}

void Application::SetEditor(bool yes) {
    TheState().isEditor = yes;
}

Subscription Application::OnQuit(Listeners<bool&>::Listener listener) {
    return TheState().quit.Add(std::move(listener));
}

Subscription Application::OnEnd(Listeners<>::Listener listener) {
    return TheState().end.Add(std::move(listener));
}

void Application::Quit() {
    bool ends = true;
    // The listeners share this one variable by reference; what they leave in it decides.
    Tell(TheState().quit, ends);
    if (!ends) return;
    Tell(TheState().end);
    FrameLoop::Current().Stop();
}

}  // namespace engine
