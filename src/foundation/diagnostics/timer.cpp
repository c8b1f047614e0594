/*
 * Keeps named timers as destination times, in memory and as text in the preferences. Setting one
 * updates both, while a lookup tries memory first and then the saved text. A timer read from the
 * preferences is not put into the cache, so each such lookup makes a new object.
 */
#include "foundation/diagnostics/timer.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "foundation/extensions/format.h"

#include <map>

namespace foundation {
namespace {

struct TimerCache : Singleton<TimerCache> {
    std::map<std::string, std::shared_ptr<Timer>> cachedTimers;
};

}  // namespace

std::string Timer::DestTimeString() const {
    return ToText(destTime, "yyyy/MM/dd HH:mm:ss");
}

std::string Timer::DisplayByFormat(std::string_view format) const {
    using namespace std::chrono;
    const engine::TimeSpan span = Span();
    // Each figure is the remainder within the next larger unit: 93785 seconds, or 26:03:05, gives
    // 2, 3 and 5.
    return Format(format, duration_cast<hours>(span).count() % 24, duration_cast<minutes>(span).count() % 60,
                  duration_cast<seconds>(span).count() % 60);
}

void TimerManager::SetTimer(const std::string& name, engine::DateTime destination) {
    std::shared_ptr<Timer>& timer = TimerCache::Instance().cachedTimers[name];
    if (timer) {
        // Changes the existing object, so that whoever already holds this timer sees the new
        // destination.
        timer->Init(destination);
    } else {
        timer = std::make_shared<Timer>(destination);
    }
    SaveTimer(name, *timer);
}

void TimerManager::SaveTimer(const std::string& name, const Timer& timer) {
    engine::Preferences::Current().SetString(name, timer.DestTimeString());
    engine::Preferences::Current().Save();
}

std::shared_ptr<const Timer> TimerManager::GetTimer(const std::string& name) {
    const auto& cached = TimerCache::Instance().cachedTimers;
    if (const auto found = cached.find(name); found != cached.end()) return found->second;
    return LoadTimer(name);
}

std::shared_ptr<const Timer> TimerManager::LoadTimer(const std::string& name) {
    const auto destination = ParseDateTime(engine::Preferences::Current().GetString(name));
    // Text that gives no date yields null, so callers have to check.
    return destination ? std::make_shared<Timer>(*destination) : nullptr;
}

}  // namespace foundation
