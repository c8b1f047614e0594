#pragma once

#include "engine/core/clock.h"

#include <memory>
#include <string>
#include <string_view>

namespace foundation {

// Counts down to a moment of the device's own clock.
class Timer {
public:
    explicit Timer(engine::DateTime destination) : destTime(destination) {}
    void Init(engine::DateTime destination) { destTime = destination; }

    engine::DateTime DestTime() const { return destTime; }
    std::string DestTimeString() const;
    bool IsDone() const { return destTime <= engine::Clock::Now(); }
    // Negative after the end.
    engine::TimeSpan Span() const { return destTime - engine::Clock::Now(); }

    // Hours, minutes and seconds, "02:05:09"; whole days are not shown.
    std::string Display() const { return DisplayByFormat("{0:d2}:{1:d2}:{2:d2}"); }
    std::string DisplayByFormat(std::string_view format) const;

private:
    engine::DateTime destTime;
};

// Timers by name that survive a restart of the game.
class TimerManager {
public:
    // Moves the timer of that name if there is one. Saves at once.
    static void SetTimer(const std::string& name, engine::DateTime destination);
    // None when no such timer was ever set.
    static std::shared_ptr<const Timer> GetTimer(const std::string& name);

private:
    static void SaveTimer(const std::string& name, const Timer& timer);
    static std::shared_ptr<const Timer> LoadTimer(const std::string& name);
};

}  // namespace foundation
