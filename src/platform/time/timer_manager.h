#pragma once

#include "engine/core/moment.h"
#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/enum_alt.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

namespace platform {

// The game names the kinds.
struct TimerType : foundation::EnumAlt<TimerType> {
    using EnumAlt::EnumAlt;
};

enum class TimerEventType { TimerAdded, TimerRunning, TimerEnd };

struct TimerPeriod {
    engine::Moment startUtc;
    engine::Moment endUtc;

    bool Contains(engine::Moment utc) const { return startUtc <= utc && utc <= endUtc; }
};

// Keeps the timers, each under the number of its kind.
class ITimerDataSource {
public:
    virtual ~ITimerDataSource() = default;
    virtual std::optional<TimerPeriod> GetTimer(int type) = 0;
    virtual void SaveTimer(int type, TimerPeriod period) = 0;
    virtual void ClearTimer(int type) = 0;
};

// Countdowns by the server's clock, one of each kind, with listeners that are called three times a second
// while one runs and once when it has ended. For timers that features keep by name see utility::TimerManager.
class TimerManager : public foundation::Singleton<TimerManager> {
public:
    using Callback = std::function<void(engine::Moment startUtc, engine::Moment endUtc)>;

    // Timers can be set and asked from then on.
    void Initialize(std::unique_ptr<ITimerDataSource> source);

    // Gives its key. It listens once the next tick is over.
    int AddListener(TimerType type, TimerEventType eventType, Callback callback);
    // It is never called again.
    void RemoveListener(TimerType type, int key);

    // Extend a timer that runs, or start one.
    void AddTimer(TimerType type, int minutes);
    void AddTimerSecond(TimerType type, int seconds);
    // Also to an earlier end.
    void AddTimer(TimerType type, engine::Moment endUtc);
    void RemoveTimer(TimerType type);

    // "Never" when there is no timer.
    engine::Moment GetEndTime(TimerType type);
    // Removes a timer that doesn't run.
    bool IsRunning(TimerType type);

private:
    struct TimerListener {
        int key;
        TimerEventType eventType;
        Callback callback;
        bool isEventInvoked = false;
    };

    ITimerDataSource& DataSource() const;
    void Extend(TimerType type, engine::TimeSpan span);
    void Save(int type, TimerPeriod period);
    engine::Task<> UpdateLoop();
    void Tick();
    void Poll(int type, engine::Moment now);
    void Call(int type, const TimerListener& listener, TimerPeriod period) const;

    std::unique_ptr<ITimerDataSource> dataSource;
    // Changed between the rounds of calls only, so that a callback may add and remove listeners.
    std::map<int, std::vector<TimerListener>> listenersDict;
    std::vector<std::pair<int, TimerListener>> willAddListeners;
    std::set<std::pair<int, int>> willRemoveListeners;  // kind and key
    int listenerKey = 0;
    engine::Task<> updateLoop;
};

}  // namespace platform
