#include "engine/core/application.h"

#include "engine/core/frame_loop.h"

namespace engine {
namespace {

struct State {
    Listeners<bool> pause, focus;
    Listeners<bool&> quit;
    bool paused = false;
};

State& TheState() {
    static State state;
    return state;
}

}  // namespace

Subscription Application::OnPause(Listeners<bool>::Listener listener) {
    return TheState().pause.Add(std::move(listener));
}

void Application::SetPaused(bool paused) {
    if (std::exchange(TheState().paused, paused) != paused) TheState().pause.Call(paused);
}

bool Application::IsPaused() {
    return TheState().paused;
}

Subscription Application::OnFocus(Listeners<bool>::Listener listener) {
    return TheState().focus.Add(std::move(listener));
}

void Application::SetFocused(bool focused) {
    TheState().focus.Call(focused);
}

Subscription Application::OnQuit(Listeners<bool&>::Listener listener) {
    return TheState().quit.Add(std::move(listener));
}

void Application::Quit() {
    bool ends = true;
    TheState().quit.Call(ends);
    if (ends) FrameLoop::Current().Stop();
}

}  // namespace engine
