#pragma once

#include "game/social/timers/date_time_wrapper.h"

#include <map>
#include <optional>
#include <set>
#include <string>

namespace game {

class LocalTimer {
public:
    explicit LocalTimer(engine::DateTime destTime) : LocalTimer(GetCurrentTime(), destTime) {}
    LocalTimer(engine::DateTime startTime, engine::DateTime destTime)
        : startTime(startTime), destTime(destTime) {}

    static engine::DateTime GetCurrentTime() { return DateTimeWrapper::Now(); }

    engine::DateTime StartTime() const { return startTime; }
    engine::DateTime DestTime() const { return destTime; }
    // Also while the clock stands before its start.
    bool IsDone() const { return GetCurrentTime() < startTime || destTime < GetCurrentTime(); }
    engine::TimeSpan Span() const { return destTime - GetCurrentTime(); }
    void Update(engine::DateTime newDestTime) { *this = LocalTimer(newDestTime); }

private:
    engine::DateTime startTime, destTime;
};

class ITimerListener {
public:
    virtual ~ITimerListener() = default;
};

class ITimerRunningListener : public virtual ITimerListener {
public:
    virtual void OnTimerRunning() = 0;
};

class ITimerAddListener : public virtual ITimerListener {
public:
    virtual void OnTimerAdded(const std::string& key, const LocalTimer& timer) = 0;
};

class ITimerEndListener : public virtual ITimerListener {
public:
    virtual void OnTimerEnd(const std::string& key, const LocalTimer& timer) = 0;

    // Cleared whenever its timer is set.
    bool isEventInvoked = false;
};

// Sets its timer again, for the next midnight.
class TomorrowTimerListener final : public ITimerEndListener {
public:
    void OnTimerEnd(const std::string& key, const LocalTimer& timer) override;
};

enum class TimerFormat { Default, Event, Bundle, Reward, Heart };

// Timers under keys of the preferences, each read once a run, and the texts of what is left of them.
class LocalTimerManager {
public:
    static constexpr const char* TimerDateFormat = "yyyy/MM/dd HH:mm:ss";

    // It starts now. Both save.
    static LocalTimer SetTimer(const std::string& key, engine::DateTime destTime);
    static void SaveTimer(const std::string& key, const LocalTimer& timer);
    // A damaged record is no timer, and stays as it is.
    static std::optional<LocalTimer> TryGetTimer(const std::string& key);
    static std::optional<LocalTimer> LoadTimer(const std::string& key);
    static void RemoveTimer(const std::string& key);
    // When the preferences have changed below them. The listeners stay.
    static void ForgetTimers();
    // By key. Who enters himself also leaves.
    static std::map<std::string, std::set<ITimerListener*>>& Listeners();

    static std::string ToString(engine::TimeSpan span, TimerFormat format);
    // A pattern for foundation::ToText.
    static std::string GetTimeFormat(engine::TimeSpan span, TimerFormat format);
};

}  // namespace game
