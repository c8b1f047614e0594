#pragma once

#include "engine/core/listeners.h"
#include "platform/time/utility/timer.h"

#include <memory>

namespace platform::utility {

enum class StartTimeUpdate { Keep, Update };

// Countdowns by name, kept in the preferences; whoever changes one saves those. All who ask for a name get
// the same timer, and one that is removed stays whole for those who hold it.
class TimerManager {
public:
    static constexpr std::string_view TimerDateFormat = "yyyy/MM/dd HH:mm:ss";

    // None when it was never set, or can't be read. One that is done stays until it is removed.
    static std::shared_ptr<Timer> GetTimer(const std::string& key,
                                           StartTimeUpdate update = StartTimeUpdate::Keep);
    static void SetTimer(const std::string& key, engine::Moment end, TimeBase base);
    static void SetTimer(const std::string& key, engine::DateTime localDestTime, TimeBase base);
    // From its end while it runs, otherwise from now.
    static void AddTimeToTimer(const std::string& key, int minutes, TimeBase base);
    static void RemoveTimer(const std::string& key);
    // When the preferences have changed below them.
    static void ForgetTimers();

    // These two go past the cache.
    static void SaveTimer(const std::string& key, const Timer& timer);
    static std::shared_ptr<Timer> LoadTimer(const std::string& key);

    // When the first trusted time has changed an end that was only guessed.
    static engine::Listeners<>& OnPutRight();

    static void UpdateTimerStartTime(const std::string& key, Timer& timer);
    static void UpdateCachedTimersStartTime();

    // Patterns for Timer::DisplayByFormat: "2D 05:03:09" and "05:03:09"; for lives "03:09" too.
    static std::string_view GetTimeFormat(engine::TimeSpan span);
    static std::string_view GetHeartTimeFormat(engine::TimeSpan span);
};

}  // namespace platform::utility
