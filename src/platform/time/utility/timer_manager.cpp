#include "platform/time/utility/timer_manager.h"

#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "platform/time/server_time_manager.h"

#include <map>

#include <fmt/format.h>

namespace platform::utility {
namespace {

struct SerializedTimer {
    std::string startTimeString;
    std::string destTimeString;
    bool useServerTime = false;

    void Fields(engine::JsonFields& fields) {
        fields("startTimeString", startTimeString);
        fields("destTimeString", destTimeString);
        fields("useServerTime", useServerTime);
    }
};

struct TimerCache : foundation::Singleton<TimerCache> {
    std::map<std::string, std::shared_ptr<Timer>> cachedTimers;
};

}  // namespace

std::shared_ptr<Timer> TimerManager::GetTimer(const std::string& key, StartTimeUpdate update) {
    auto& cachedTimers = TimerCache::Instance().cachedTimers;
    auto cached = cachedTimers.find(key);
    if (cached == cachedTimers.end()) {
        std::shared_ptr<Timer> loaded = LoadTimer(key);
        if (!loaded) return nullptr;
        cached = cachedTimers.emplace(key, std::move(loaded)).first;
    }
    if (update == StartTimeUpdate::Update) UpdateTimerStartTime(key, *cached->second);
    return cached->second;
}

void TimerManager::SetTimer(const std::string& key, engine::DateTime localDestTime, TimeBase base) {
    std::shared_ptr<Timer>& timer = TimerCache::Instance().cachedTimers[key];
    if (timer) {
        timer->Init(localDestTime, base);
    } else {
        timer = std::make_shared<Timer>(localDestTime, base);
    }
    UpdateTimerStartTime(key, *timer);
    SaveTimer(key, *timer);
}

void TimerManager::AddTimeToTimer(const std::string& key, int minutes, TimeBase base) {
    const std::shared_ptr<Timer> timer = GetTimer(key, StartTimeUpdate::Update);
    const engine::DateTime from =
        timer && !timer->IsDone() ? timer->DestTime() : ServerTimeManager::GetLocalTime(base);
    SetTimer(key, from + std::chrono::minutes(minutes), base);
}

void TimerManager::RemoveTimer(const std::string& key) {
    TimerCache::Instance().cachedTimers.erase(key);
    engine::Preferences::Current().DeleteKey(key);
}

void TimerManager::ForgetTimers() {
    TimerCache::Instance().cachedTimers.clear();
}

void TimerManager::SaveTimer(const std::string& key, const Timer& timer) {
    const SerializedTimer stored{timer.StartTimeString(), timer.DestTimeString(), timer.UseServerTime()};
    engine::Preferences::Current().SetString(key, engine::ToJsonText(stored));
}

std::shared_ptr<Timer> TimerManager::LoadTimer(const std::string& key) {
    const std::string text = engine::Preferences::Current().GetString(key);
    if (text.empty()) return nullptr;
    SerializedTimer stored;
    try {
        stored = engine::FromJsonText<SerializedTimer>(text);
    } catch (const engine::JsonError& error) {
        engine::Console::Write(engine::ConsoleEntry::Error,
                               fmt::format("The timer {} can't be read: {}", key, error.what()));
        return nullptr;
    }
    const auto startTime = foundation::ParseDateTime(stored.startTimeString);
    const auto destTime = foundation::ParseDateTime(stored.destTimeString);
    if (!startTime || !destTime) return nullptr;
    auto timer =
        std::make_shared<Timer>(*destTime, stored.useServerTime ? TimeBase::Server : TimeBase::Device);
    timer->SetStartTime(*startTime);
    return timer;
}

void TimerManager::UpdateTimerStartTime(const std::string& key, Timer& timer) {
    const engine::DateTime now = ServerTimeManager::GetLocalTime(timer.Base());
    if (now <= timer.StartTime()) return;
    timer.SetStartTime(now);
    engine::Preferences::Current().SetString(key + "_START", timer.StartTimeString());
}

void TimerManager::UpdateCachedTimersStartTime() {
    for (const auto& [key, timer] : TimerCache::Instance().cachedTimers)
        UpdateTimerStartTime(key, *timer);
}

std::string_view TimerManager::GetTimeFormat(engine::TimeSpan span) {
    return span / std::chrono::days(1) == 0 ? R"(hh\:mm\:ss)" : R"(d'D 'hh\:mm\:ss)";
}

std::string_view TimerManager::GetHeartTimeFormat(engine::TimeSpan span) {
    return span < std::chrono::hours(1) ? R"(mm\:ss)" : GetTimeFormat(span);
}

}  // namespace platform::utility
