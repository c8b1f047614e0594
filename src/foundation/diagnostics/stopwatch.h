/*
 * Adds up time over separate stretches: the finished ones are kept as a sum, and the open one is
 * worked out from its start whenever somebody asks.
 */
#pragma once

#include "engine/core/clock.h"

namespace foundation {

// Measures running time; made running.
class Stopwatch {
public:
    engine::TimeSpan Elapsed() const {
        return isRunning ? measured + (engine::Clock::RunningTime() - startedAt) : measured;
    }
    double ElapsedSeconds() const { return std::chrono::duration<double>(Elapsed()).count(); }
    long ElapsedMilliseconds() const {
        return std::chrono::floor<std::chrono::milliseconds>(Elapsed()).count();
    }

    void Start() {
        // A second start would move startedAt and lose the open stretch.
        if (isRunning) return;
        startedAt = engine::Clock::RunningTime();
        isRunning = true;
    }
    void Stop() {
        // Has to come before the flag is cleared, because Elapsed counts the open stretch only
        // while isRunning is set.
        measured = Elapsed();
        isRunning = false;
    }
    void Restart() { *this = Stopwatch(); }

private:
    engine::TimeSpan measured{};
    engine::TimeSpan startedAt = engine::Clock::RunningTime();
    bool isRunning = true;
};

}  // namespace foundation
