/*
 * Keeps countdowns by name, each as one shared Timer in a cache and as JSON text in the
 * preferences. GetTimer fills the cache from that text; setting a timer or adding time changes the
 * cached object and writes it back. The last look at a timer is kept under a second key, so that
 * it can be noted without writing the whole record. UpdateTimerStartTime does the looking: it lets
 * the timer correct a guessed end, saves what changed and calls the OnPutRight listeners once a
 * trusted time has settled it.
 */
#include "platform/time/utility/timer_manager.h"

#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "platform/time/client_time.h"
#include "platform/time/server_time_manager.h"

#include <map>

#include <fmt/format.h>

namespace platform::utility {
namespace {

// LoadTimer reads this entry for a guessed timer only; any other takes its start from the JSON
// text.
constexpr const char* startKeyEnd = "_START";

struct SerializedTimer {
    std::string startTimeString;
    std::string destTimeString;
    bool useServerTime = false;
    // By how much the clock of these texts is ahead of UTC. None for a timer that follows the calendar.
    std::optional<int> utcOffsetMinutes = {};
    // Of one whose other times are readings of a time that was only guessed: Timer::TrustedDestTime.
    std::optional<std::string> trustedDestTimeString = {};

    // These names are the saved format: after a renaming, values saved under the old name would no
    // longer be found.
    void Fields(engine::JsonFields& fields) {
        fields("startTimeString", startTimeString);
        fields("destTimeString", destTimeString);
        fields("useServerTime", useServerTime);
        fields("utcOffsetMinutes", utcOffsetMinutes, engine::JsonNulls::Omit);
        fields("trustedDestTimeString", trustedDestTimeString, engine::JsonNulls::Omit);
    }
};

struct TimerCache : foundation::Singleton<TimerCache> {
    std::map<std::string, std::shared_ptr<Timer>> cachedTimers;
    engine::Listeners<> onPutRight;
};

// The type of the end picks the overload. A moment is reckoned from the present time, so by the
// server's clock it is a guess until a trusted time is known.
bool IsByGuess(engine::Moment, TimeBase base) {
    return base == TimeBase::Server && !ClientTime::GetTrustedTime();
}
// The calendar's end is the same whatever the time is now.
bool IsByGuess(engine::DateTime, TimeBase) {
    return false;
}

template <typename End>
void Set(const std::string& key, End end, TimeBase base) {
    Timer timer(end, base);
    if (IsByGuess(end, base)) timer.SetGuessed();
    // The cached object is written over and not replaced, so everyone who already holds this timer
    // sees the new end.
    std::shared_ptr<Timer>& cached = TimerCache::Instance().cachedTimers[key];
    if (!cached) cached = std::make_shared<Timer>(timer);
    // Starts of a guess and of a trusted time have nothing to do with each other.
    if (!timer.IsGuessed() && !cached->IsGuessed()) timer.SetStartTime(cached->StartTime());
    *cached = timer;
    // The look comes first because it may move the start, and the text saved next should contain
    // it. It saves by itself only when more than the start has changed, hence the save that
    // follows.
    TimerManager::UpdateTimerStartTime(key, *cached);
    TimerManager::SaveTimer(key, *cached);
}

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

void TimerManager::SetTimer(const std::string& key, engine::Moment end, TimeBase base) {
    Set(key, end, base);
}

// A local date carries no offset, so this timer follows the phone's calendar; the overload for a
// moment notes the offset of the zone.
void TimerManager::SetTimer(const std::string& key, engine::DateTime localDestTime, TimeBase base) {
    Set(key, localDestTime, base);
}

void TimerManager::AddTimeToTimer(const std::string& key, int minutes, TimeBase base) {
    const std::chrono::minutes span(minutes);
    // The look lets a trusted time that has come in the meantime settle the old end before
    // anything is added to it.
    const std::shared_ptr<Timer> timer = GetTimer(key, StartTimeUpdate::Update);
    const engine::Moment now = ServerTimeManager::GetUtcTime(base);
    if (timer && timer->Offset() && timer->Base() == base && IsByGuess(now, base)) {
        // Both possible ends grow. If a trusted end is 12:00, the guess says 12:30 and 20 minutes
        // are added, they become 12:20 and 12:50, and the later one counts for now.
        timer->AddByGuess(span);
        SaveTimer(key, *timer);
        // AddByGuess has moved the start, and LoadTimer prefers this entry to the start in the
        // JSON text.
        engine::Preferences::Current().SetString(key + startKeyEnd, timer->StartTimeString());
    } else {
        // With 10 minutes left, adding 30 gives 40; once it is done, 30 from now. The sum is a
        // moment, so a calendar timer becomes one with an offset here.
        SetTimer(key, (timer && !timer->IsDone() ? timer->End() : now) + span, base);
    }
}

void TimerManager::RemoveTimer(const std::string& key) {
    // Both have to go: with its text left behind, the next GetTimer would load the timer again.
    TimerCache::Instance().cachedTimers.erase(key);
    engine::Preferences::Current().DeleteKey(key);
}

void TimerManager::ForgetTimers() {
    TimerCache::Instance().cachedTimers.clear();
}

void TimerManager::SaveTimer(const std::string& key, const Timer& timer) {
    SerializedTimer stored{timer.StartTimeString(), timer.DestTimeString(), timer.UseServerTime()};
    if (timer.Offset()) stored.utcOffsetMinutes = static_cast<int>(timer.Offset()->count());
    if (timer.IsGuessed()) {
        // DestTimeString gives the later of the two ends. A guessed timer needs both of them after
        // loading, so each is stored by itself.
        stored.destTimeString = foundation::ToText(timer.GuessedDestTime(), TimerDateFormat);
        stored.trustedDestTimeString = foundation::ToText(timer.TrustedDestTime(), TimerDateFormat);
    }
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
    auto startTime = foundation::ParseDateTime(stored.startTimeString);
    const auto destTime = foundation::ParseDateTime(stored.destTimeString);
    if (!startTime || !destTime) return nullptr;
    const TimeBase base = stored.useServerTime ? TimeBase::Server : TimeBase::Device;
    // The text is a reading at the stored offset, not at the phone's present one: 18:00 with 120
    // minutes ends at 16:00 UTC in whatever zone it is loaded.
    auto timer = std::make_shared<Timer>(*destTime, base, Timer::UtcOffset(stored.utcOffsetMinutes));
    if (stored.trustedDestTimeString) {
        timer->SetGuessed(
            foundation::ParseDateTime(*stored.trustedDestTimeString).value_or(engine::DateTime()));
        // What is left of it, its last look tells.
        const std::string lastLook = engine::Preferences::Current().GetString(key + startKeyEnd);
        // Look measures the time gone by from this start, so an older one would take off again
        // what earlier looks have already taken.
        startTime = foundation::ParseDateTime(lastLook).value_or(*startTime);
    }
    timer->SetStartTime(*startTime);
    return timer;
}

void TimerManager::UpdateTimerStartTime(const std::string& key, Timer& timer) {
    const engine::DateTime before = timer.StartTime();
    const bool isMoved = timer.Look();
    if (timer.StartTime() != before)
        engine::Preferences::Current().SetString(key + startKeyEnd, timer.StartTimeString());
    if (!isMoved) return;
    SaveTimer(key, timer);
    // Called after saving, so a listener that reads the preferences finds the corrected end. A
    // timer that is still guessed may have moved too, but that is only saved.
    if (!timer.IsGuessed()) OnPutRight().Call();
}

engine::Listeners<>& TimerManager::OnPutRight() {
    return TimerCache::Instance().onPutRight;
}

void TimerManager::UpdateCachedTimersStartTime() {
    // Timers that haven't been loaded are not looked after here; for them it happens when GetTimer
    // is asked with Update.
    for (const auto& [key, timer] : TimerCache::Instance().cachedTimers)
        UpdateTimerStartTime(key, *timer);
}

std::string_view TimerManager::GetTimeFormat(engine::TimeSpan span) {
    return span / std::chrono::days(1) == 0 ? R"(hh\:mm\:ss)" : R"(d'D 'hh\:mm\:ss)";
}

std::string_view TimerManager::GetHeartTimeFormat(engine::TimeSpan span) {
    // At exactly one hour the hours appear, as 01:00:00. A negative span takes the short pattern
    // too.
    return span < std::chrono::hours(1) ? R"(mm\:ss)" : GetTimeFormat(span);
}

}  // namespace platform::utility
