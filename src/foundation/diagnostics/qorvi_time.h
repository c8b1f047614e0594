#pragma once

namespace foundation {

// The running time of the program, less the time that it was paused.
class QorviTime {
public:
    // Seconds. On the main thread it is read once a frame, so work inside one frame takes no time.
    static double UnscaledTime();
    // Called when the system sends the program to the background and when it comes back.
    static void UpdateStopwatch(bool isPaused);
};

}  // namespace foundation
