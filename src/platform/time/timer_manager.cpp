/*
 * Runs one countdown of each kind by the server's time and tells listeners when it is set, while
 * it runs and once it is over. The periods live in the data source; the listeners live here, each
 * with a flag for the end it has heard of. Setting a timer leads to Save, which calls the
 * TimerAdded listeners at once, while the loop that Initialize starts calls the others through
 * Tick and Poll. Listeners come and go by way of two queues that Tick empties, so no list changes
 * its size while callbacks run over it. Initialize comes first, since DataSource throws without a
 * source.
 */
#include "platform/time/timer_manager.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "foundation/extensions/format.h"
#include "platform/core/module_guard.h"
#include "platform/time/server_time.h"

#include <stdexcept>

namespace platform {

void TimerManager::Initialize(std::unique_ptr<ITimerDataSource> source) {
    dataSource = std::move(source);
    updateLoop = UpdateLoop();
}

int TimerManager::AddListener(TimerType type, TimerEventType eventType, Callback callback) {
    willAddListeners.emplace_back(static_cast<int>(type),
                                  TimerListener{++listenerKey, eventType, std::move(callback)});
    return listenerKey;
}

void TimerManager::RemoveListener(TimerType type, int key) {
    willRemoveListeners.emplace(static_cast<int>(type), key);
}

void TimerManager::AddTimer(TimerType type, int minutes) {
    Extend(type, std::chrono::minutes(minutes));
}

void TimerManager::AddTimerSecond(TimerType type, int seconds) {
    Extend(type, std::chrono::seconds(seconds));
}

void TimerManager::AddTimer(TimerType type, engine::Moment endUtc) {
    const std::optional<TimerPeriod> stored = DataSource().GetTimer(static_cast<int>(type));
    // Setting the same end again is no event: TimerAdded listeners aren't called, and TimerEnd
    // listeners that have been called stay quiet.
    if (stored && endUtc == stored->endUtc) return;
    if (stored && endUtc < stored->endUtc) {
        engine::Console::Write(
            engine::ConsoleEntry::Warning,
            foundation::Format("AddTimer {0} savedTime({1}) is longer than passedTime({2})", type.ToString(),
                               stored->endUtc.ToUtc(), endUtc.ToUtc()));
    }
    // The start of a stored timer is kept even when that timer is over, whereas Extend would begin
    // a new period.
    Save(static_cast<int>(type),
         {stored ? stored->startUtc : ServerTime::Instance().GetServerTime(), endUtc});
}

void TimerManager::RemoveTimer(TimerType type) {
    DataSource().ClearTimer(static_cast<int>(type));
}

engine::Moment TimerManager::GetEndTime(TimerType type) {
    return DataSource().GetTimer(static_cast<int>(type)).value_or(TimerPeriod()).endUtc;
}

bool TimerManager::IsRunning(TimerType type) {
    const std::optional<TimerPeriod> stored = DataSource().GetTimer(static_cast<int>(type));
    if (!stored) return false;
    if (stored->Contains(ServerTime::Instance().GetServerTime())) return true;
    RemoveTimer(type);
    return false;
}

ITimerDataSource& TimerManager::DataSource() const {
    if (!dataSource) throw std::logic_error("the TimerManager has not been initialised");
    return *dataSource;
}

void TimerManager::Extend(TimerType type, engine::TimeSpan span) {
    const engine::Moment now = ServerTime::Instance().GetServerTime();
    const std::optional<TimerPeriod> stored = DataSource().GetTimer(static_cast<int>(type));
    // A timer that is absent or over becomes an empty period at now, so one sum serves both cases.
    // With 15 minutes added, 10:00 to 10:30 becomes 10:00 to 10:45 if it is 10:20, but 10:40 to
    // 10:55 if it is 10:40.
    const TimerPeriod period = stored && stored->Contains(now) ? *stored : TimerPeriod{now, now};
    Save(static_cast<int>(type), {period.startUtc, period.endUtc + span});
}

// The callbacks run before the period is stored, so they have to take the new end from their
// arguments: GetEndTime still gives what was there before. Clearing isEventInvoked lets a TimerEnd
// listener be called once more, for the new end.
void TimerManager::Save(int type, TimerPeriod period) {
    if (const auto found = listenersDict.find(type); found != listenersDict.end()) {
        for (TimerListener& listener : found->second) {
            if (listener.eventType == TimerEventType::TimerAdded) Call(type, listener, period);
            listener.isEventInvoked = false;
        }
    }
    DataSource().SaveTimer(type, period);
}

engine::Task<> TimerManager::UpdateLoop() {
    constexpr double tickSeconds = 0.333;
    for (;;) {
        Tick();
        co_await engine::Delay(tickSeconds);
    }
}

void TimerManager::Tick() {
    for (const auto& [type, key] : std::exchange(willRemoveListeners, {})) {
        if (const auto found = listenersDict.find(type); found != listenersDict.end())
            std::erase_if(found->second, [&](const TimerListener& listener) { return listener.key == key; });
        // A listener may be removed before it has ever joined; it is then still in this queue and
        // not in listenersDict.
        std::erase_if(willAddListeners,
                      [&](const auto& added) { return added.first == type && added.second.key == key; });
    }

    const engine::Moment now = ServerTime::Instance().GetServerTime();
    for (const auto& [type, listeners] : listenersDict)
        ModuleGuard("TimerManager.Poll", [&] { Poll(type, now); });

    for (auto& [type, listener] : std::exchange(willAddListeners, {}))
        listenersDict[type].push_back(std::move(listener));
}

void TimerManager::Poll(int type, engine::Moment now) {
    const std::optional<TimerPeriod> period = DataSource().GetTimer(type);
    if (!period) return;
    for (TimerListener& listener : listenersDict.at(type)) {
        if (listener.eventType == TimerEventType::TimerRunning && period->Contains(now)) {
            Call(type, listener, *period);
        } else if (listener.eventType == TimerEventType::TimerEnd && period->endUtc < now) {
            // The flag is set before the call because the callback may set this timer again. Save
            // then clears the flag for the new end, and setting it after the call would silence
            // that end. At exactly endUtc the timer still counts as running.
            if (!std::exchange(listener.isEventInvoked, true)) Call(type, listener, *period);
        }
    }
}

void TimerManager::Call(int type, const TimerListener& listener, TimerPeriod period) const {
    // What it would touch may be gone.
    if (willRemoveListeners.contains({type, listener.key})) return;
    ModuleGuard("TimerManager.Listener", [&] { listener.callback(period.startUtc, period.endUtc); });
}

}  // namespace platform
