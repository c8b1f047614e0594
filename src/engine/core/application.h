#pragma once

#include "engine/core/listeners.h"

namespace engine {

// What the system tells the running program: the window reports it, and whoever must act listens.
class Application {
public:
    // True when the player leaves the game without ending it, false when he comes back. Save now: the system
    // may end a paused game at any time.
    static Subscription OnPause(Listeners<bool>::Listener listener);
    static void SetPaused(bool paused);
    static bool IsPaused();

    // Whether the game is what the player looks at and types into.
    static Subscription OnFocus(Listeners<bool>::Listener listener);
    static void SetFocused(bool focused);

    // Whether this is the testers' program, in which what designers set up for trying things out takes
    // effect.
    static bool IsEditor();
    static void SetEditor(bool yes);

    // Asked before the program ends. A listener that sets the answer to false keeps it open.
    static Subscription OnQuit(Listeners<bool&>::Listener listener);
    // Nobody has kept it open: this is the last that the game hears.
    static Subscription OnEnd(Listeners<>::Listener listener);
    static void Quit();
};

}  // namespace engine
