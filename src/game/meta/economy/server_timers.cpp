#include "game/meta/economy/server_timers.h"

#include "engine/device/device.h"
#include "platform/time/server_time_manager.h"
#include "platform/time/utility/timer_manager.h"

namespace game {

using platform::TimeBase;
using platform::utility::TimerManager;

ServerTimers::TimerPtr ServerTimers::Get(const std::string& key) {
    return TimerManager::GetTimer(key, platform::utility::StartTimeUpdate::Update);
}

ServerTimers::TimerPtr ServerTimers::GetUnlessAbused(const std::string& key) {
    if (!engine::Device::IsReachable()) platform::ServerTimeManager::CheckAbusing(key);
    return Get(key);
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
    Remove(key);
    platform::utility::Timer timer(destTime, TimeBase::Server, offset);
    timer.SetStartTime(startTime);
    TimerManager::SaveTimer(key, timer);
}

void ServerTimers::Remove(const std::string& key) {
    TimerManager::RemoveTimer(key);
}

}  // namespace game
