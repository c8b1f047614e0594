/*
 * Forwards named timers to TimerManager with the server as their time base. Get also looks for
 * timers that were started by a wrong clock and marks them as guessed; the other methods only
 * write or remove.
 */
#include "game/meta/economy/server_timers.h"

#include "platform/time/client_time.h"
#include "platform/time/time_helper.h"
#include "platform/time/utility/timer_manager.h"

namespace game {

using platform::TimeBase;
using platform::utility::TimerManager;

// An earlier version, or another phone that did not know the time, has left no mark.
static bool IsOfWrongClock(const platform::utility::Timer& timer) {
    // A start that lies ahead of now by more than the farthest zones are apart can't be explained
    // by a change of time zone. The test needs a trusted time, for without one now itself may be
    // wrong.
    return timer.Offset() && platform::ClientTime::GetTrustedTime() && timer.DestTime() > timer.StartTime() &&
           timer.StartTime() - timer.Now() > platform::TimeHelper::BetweenFarthestZones;
}

ServerTimers::TimerPtr ServerTimers::Get(const std::string& key) {
    const TimerPtr timer = TimerManager::GetTimer(key, platform::utility::StartTimeUpdate::Update);
    if (timer && IsOfWrongClock(*timer)) {
        timer->SetGuessed();
        TimerManager::UpdateTimerStartTime(key, *timer);
    }
    return timer;
}

void ServerTimers::Set(const std::string& key, engine::Moment end) {
    TimerManager::SetTimer(key, end, TimeBase::Server);
}

void ServerTimers::SetByCalendar(const std::string& key, engine::DateTime destTime) {
    TimerManager::SetTimer(key, destTime, TimeBase::Server);
}

void ServerTimers::AddMinutes(const std::string& key, int minutes) {
    TimerManager::AddTimeToTimer(key, minutes, TimeBase::Server);
}

void ServerTimers::InitTimer(const std::string& key, engine::DateTime startTime, engine::DateTime destTime,
                             platform::utility::Timer::UtcOffset offset) {
    // The old timer goes first, so that nothing of its start is carried over to the new one.
    Remove(key);
    platform::utility::Timer timer(destTime, TimeBase::Server, offset);
    timer.SetStartTime(startTime);
    TimerManager::SaveTimer(key, timer);
}

void ServerTimers::Remove(const std::string& key) {
    TimerManager::RemoveTimer(key);
}

}  // namespace game
