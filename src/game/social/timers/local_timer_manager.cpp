/*
 * Keeps timers by key, in a cache for the run and as JSON in the preferences, and chooses the
 * patterns for writing time spans. SetTimer fills the cache, informs the key's listeners and then
 * saves. TryGetTimer asks the cache first and turns to the stored record only when that has
 * nothing. Cache and listeners live in one singleton shared by all callers.
 */
#include "game/social/timers/local_timer_manager.h"

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/date_text.h"

#include <fmt/format.h>

namespace game {
namespace {

using engine::Preferences;
using engine::TimeSpan;
using namespace std::chrono_literals;

// Both times are stored as text in whole seconds, so a reloaded timer has lost its fractions. The
// quoted names are the keys in stored records; renaming one would cut off what is already saved.
struct SerializedTimer {
    void Fields(engine::JsonFields& fields) {
        fields("startTimeString", startTimeString);
        fields("destTimeString", destTimeString);
    }

    std::string startTimeString, destTimeString;
};

// The listener pointers are not owned; nothing here deletes them.
struct LocalTimers : foundation::Singleton<LocalTimers> {
    std::map<std::string, LocalTimer> cachedTimers;
    std::map<std::string, std::set<ITimerListener*>> listeners;
};

constexpr const char* clockPattern = "hh:mm:ss";

std::string GetDefaultTimeFormat(TimeSpan span) {
    return span >= 24h ? "d'D' hh:mm:ss" : clockPattern;
}

std::string GetEventTimeFormat(TimeSpan span) {
    return span >= 24h ? "d'D' hh'h'" : clockPattern;
}

std::string GetHeartTimeFormat(TimeSpan span) {
    return span % 24h >= 1h ? GetDefaultTimeFormat(span) : "mm:ss";
}

// Builds the pattern from the parts that matter: 48 hours give "d' Days'", 27 hours days and
// hours, 90 minutes hours and minutes. Minutes are left out from a day on, and below one minute
// the clock is used.
std::string GetRewardTimeFormat(TimeSpan span) {
    std::string pattern;
    if (span >= 24h) pattern = span % 24h < 1min ? "d' Days'" : "d'd' ";
    if (span % 24h >= 1h) pattern += "h'h' ";
    if (span < 24h && span % 1h >= 1min) pattern += "mm'm'";
    if (!pattern.empty()) return pattern;
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    // Counts ticks of 100 nanoseconds: half a second is 5000000, added as quoted literal text.
    // Padding to seven digits keeps 0.05 seconds as .0500000.
    const int64_t fraction = std::chrono::duration_cast<Ticks>(span % 1s).count();
    return fraction > 0 ? fmt::format("{}'.{:07}'", clockPattern, fraction) : clockPattern;
}

}  // namespace

void TomorrowTimerListener::OnTimerEnd(const std::string& key, const LocalTimer&) {
    LocalTimerManager::SetTimer(key, DateTimeWrapper::Tomorrow());
}

LocalTimer LocalTimerManager::SetTimer(const std::string& key, engine::DateTime destTime) {
    const LocalTimer timer(destTime);
    // Cached before the listeners are told, so one that asks for this key already gets the new
    // timer.
    LocalTimers::Instance().cachedTimers.insert_or_assign(key, timer);
    // A copy: a listener may change the set.
    for (ITimerListener* const listener : std::set(Listeners()[key])) {
        // The listener kinds derive virtually from ITimerListener, which rules out a static_cast
        // down. One object may be of both kinds, hence two separate tests.
        if (auto* const adding = dynamic_cast<ITimerAddListener*>(listener)) adding->OnTimerAdded(key, timer);
        if (auto* const ending = dynamic_cast<ITimerEndListener*>(listener)) ending->isEventInvoked = false;
    }
    SaveTimer(key, timer);
    return timer;
}

// Writes the preferences only; a timer already cached under the key remains what TryGetTimer
// returns.
void LocalTimerManager::SaveTimer(const std::string& key, const LocalTimer& timer) {
    const SerializedTimer record{foundation::ToText(timer.StartTime(), TimerDateFormat),
                                 foundation::ToText(timer.DestTime(), TimerDateFormat)};
    Preferences::Current().SetString(key, engine::ToJsonText(record));
    Preferences::Current().Save();
}

std::optional<LocalTimer> LocalTimerManager::TryGetTimer(const std::string& key) {
    auto& cached = LocalTimers::Instance().cachedTimers;
    if (cached.contains(key)) return cached.at(key);
    const std::optional<LocalTimer> timer = LoadTimer(key);
    // Only a timer that was found is cached; a missing one is looked up again at the next call.
    if (timer) cached.emplace(key, *timer);
    return timer;
}

std::optional<LocalTimer> LocalTimerManager::LoadTimer(const std::string& key) {
    const std::string text = Preferences::Current().GetString(key);
    if (text.empty()) return std::nullopt;
    // Broken JSON is logged, while a date that doesn't fit the pattern simply yields no timer.
    try {
        const auto record = engine::FromJsonText<SerializedTimer>(text);
        const auto start = foundation::ParseDateTime(record.startTimeString, TimerDateFormat);
        const auto dest = foundation::ParseDateTime(record.destTimeString, TimerDateFormat);
        if (start && dest) return LocalTimer(*start, *dest);
    } catch (const engine::JsonError& error) {
        foundation::Debugger::Error(fmt::format("The timer {} is damaged: {}", key, error.what()));
    }
    return std::nullopt;
}

void LocalTimerManager::RemoveTimer(const std::string& key) {
    // Both places must be cleared: a cached timer would still be returned, and a stored one loaded
    // again.
    LocalTimers::Instance().cachedTimers.erase(key);
    Preferences::Current().DeleteKey(key);
}

void LocalTimerManager::ForgetTimers() {
    LocalTimers::Instance().cachedTimers.clear();
}

std::map<std::string, std::set<ITimerListener*>>& LocalTimerManager::Listeners() {
    return LocalTimers::Instance().listeners;
}

std::string LocalTimerManager::ToString(TimeSpan span, TimerFormat format) {
    return foundation::ToText(span, GetTimeFormat(span, format));
}

std::string LocalTimerManager::GetTimeFormat(TimeSpan span, TimerFormat format) {
    if (format == TimerFormat::Event || format == TimerFormat::Bundle) return GetEventTimeFormat(span);
    if (format == TimerFormat::Reward) return GetRewardTimeFormat(span);
    // Whatever has not been matched by now gets the default pattern.
    return format == TimerFormat::Heart ? GetHeartTimeFormat(span) : GetDefaultTimeFormat(span);
}

}  // namespace game
