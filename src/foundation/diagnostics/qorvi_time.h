#pragma once

namespace foundation {

// The running time of the program, less the time that the system kept it in the background.
class QorviTime {
public:
    // Seconds. On the main thread it is read once a frame, so work inside one frame takes no time.
    static double UnscaledTime();
};

}  // namespace foundation
