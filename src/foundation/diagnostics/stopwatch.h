#pragma once

#include "engine/core/clock.h"

namespace foundation {

// Measures running time in seconds; made running.
class Stopwatch {
public:
    double Elapsed() const { return measured + (isRunning ? engine::Clock::Seconds() - startedAt : 0); }
    long ElapsedMilliseconds() const { return static_cast<long>(Elapsed() * 1000); }
    bool IsRunning() const { return isRunning; }

    void Start() {
        if (isRunning) return;
        startedAt = engine::Clock::Seconds();
        isRunning = true;
    }
    void Stop() {
        measured = Elapsed();
        isRunning = false;
    }
    void Restart() { *this = Stopwatch(); }

private:
    double measured = 0;
    double startedAt = engine::Clock::Seconds();
    bool isRunning = true;
};

}  // namespace foundation
