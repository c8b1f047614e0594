/*
 * Schedules, counts and cancels local notifications. A moment becomes a date on the phone's clock,
 * a date becomes hours from now, and the overload for hours does the work: it drops what the key
 * had, takes a free index, adds an entry and hands it to the back end. The preferences hold two
 * things that must agree, the JSON list of entries and an index under each prefixed key;
 * Unregister goes from key to index to entries. The list is reached through Entrys, whose first
 * call loads it.
 */
#include "platform/notifications/alarm.h"

#include "engine/core/clock.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "platform/core/module_guard.h"
#include "platform/http/json_validator.h"
#include "platform/notifications/alarm_android.h"
#include "platform/notifications/notification_helper.h"
#include "platform/time/client_time.h"
#include "platform/time/date_time_extension.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Preferences;
using foundation::Assertion;
using foundation::QorviLogger;
using Hours = std::chrono::duration<double, std::chrono::hours::period>;

// A build for a system without the notification centre names AlarmDummy here.
using AlarmBackEnd = AlarmAndroid;

constexpr const char* alarmListKey = "Alarm";

void CheckAlarm(const std::string& key, const std::string& title, const std::string& message) {
    CheckTexts("Alarm.Register", {{"key", key}, {"title", title}});
    Assertion::Check(!message.empty(), "Alarm.Resgister message instance is null or empty");
}

engine::DateTime HoursFromNow(double hours) {
    constexpr double thousandYears = 1000 * 365 * 24;
    // NaN fails this as well, since the comparison is false for it and then negated. The limit of
    // 8,760,000 hours stands before the conversion, because a double too large for whole ticks has
    // no defined result there.
    if (!(std::abs(hours) < thousandYears))
        throw std::out_of_range(fmt::format("no date lies {} hours from now", hours));
    return engine::Clock::Now() + std::chrono::round<engine::TimeSpan>(Hours(hours));
}

}  // namespace

struct Alarm::State : foundation::Singleton<State> {
    bool isLoaded = false;
    std::vector<Entry> entrys;
};

engine::DateTime Alarm::Entry::Date() const {
    // The low half must lose its sign before the two are joined, or a negative one would fill the
    // high half with ones. A stamp of 6442450944 is kept as high 1 and low -2147483648; the cast
    // makes the low half 2147483648 again, and 4294967296 + 2147483648 gives the stamp back.
    return DateTimeExtension::ToDateTime(int64_t{dateTimeHighBits} << 32 |
                                         static_cast<uint32_t>(dateTimeLowBits));
}

void Alarm::Entry::SetDate(engine::DateTime date) {
    const int64_t stamp = DateTimeExtension::ToTimestamp(date);
    dateTimeLowBits = static_cast<int32_t>(stamp);
    dateTimeHighBits = static_cast<int32_t>(stamp >> 32);
}

// These names are the stored form, for writing and reading alike, so renaming one cuts the link to
// lists that earlier runs have saved.
void Alarm::Entry::Fields(engine::JsonFields& fields) {
    fields("key", key);
    fields("index", index);
    fields("title", title);
    fields("msg", msg);
    fields("shouldKeep", shouldKeep);
    fields("dateTimeLowBits", dateTimeLowBits);
    fields("dateTimeHighBits", dateTimeHighBits);
}

int Alarm::AlarmCount() {
    return static_cast<int>(Entrys().size());
}

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message,
                     engine::Moment alarmTime, const AlarmOptions& options) {
    // Only the wait is taken from the game's time. If the game shows 14:00 and the phone 12:00, an
    // alarm for 15:00 waits one hour and is set for 13:00 on the phone.
    const engine::TimeSpan wait = alarmTime - ClientTime::GetClientTime();
    Register(key, title, message, (engine::Clock::UtcNow() + wait).ToLocal(), options);
}

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message,
                     engine::DateTime alarmTime, const AlarmOptions& options) {
    const double hours = Hours(alarmTime - engine::Clock::Now()).count();
    CheckAlarm(key, title, message);
    // Exactly now counts as past. An alarm that the key already has then stays as it is.
    if (hours > 0) Register(key, title, message, hours, options);
}

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message,
                     double intervalHours, const AlarmOptions& options) {
    ModuleGuard("Alarm.Register", [&] {
        CheckAlarm(key, title, message);
        // Worked out before Unregister, so that hours out of range throw while the key's old alarm
        // is still in place.
        const engine::DateTime date = HoursFromNow(intervalHours);
        // This keeps the register at one alarm for each key. It also frees the old index: with 0,
        // 1 and 2 taken and 1 belonging to this key, the new alarm gets 1 again.
        Unregister(key);
        const int index = RegisterInternal(PREFIX + key, title, message, date, options);
        // Without an index there is nothing to remember, and the key stays without an alarm, as
        // the old one is gone by now.
        if (index == foundation::QorviConstants::Fail) return;
        Preferences::Current().SetInt(PREFIX + key, index);
        Preferences::Current().Save();
    });
}

void Alarm::Unregister(const std::string& key) {
    ModuleGuard("Alarm.Unregister", [&] {
        Preferences& preferences = Preferences::Current();
        const std::string storeKey = PREFIX + key;
        if (!preferences.HasKey(storeKey)) return;
        const int index = preferences.GetInt(storeKey);
        // After the list was lost, the index may have gone to another key.
        const auto isOwn = [&](const Entry& entry) { return entry.key == storeKey; };
        // The test also passes when no entry has the index; then nothing is cancelled or erased.
        // The key's own preference is deleted in either case.
        if (std::ranges::all_of(GetUnregisterEntrys(index), isOwn)) UnregisterInternal(index);
        preferences.DeleteKey(storeKey);
        preferences.Save();
    });
}

void Alarm::AllUnregister() {
    ModuleGuard("Alarm.AllUnregister", [] {
        QorviLogger::Log("Alarm.AllUnregister");
        // The back end needs the entries to know what to cancel, so it comes before the list is
        // emptied.
        AlarmBackEnd::AllUnregister(Entrys());
        for (const Entry& entry : std::exchange(Entrys(), {})) {
            // The entry's key already has the prefix, so it is the very name under which Register
            // saved the index.
            if (!entry.key.empty()) Preferences::Current().DeleteKey(entry.key);
        }
        Store();
    });
}

std::vector<Alarm::Entry>& Alarm::Entrys() {
    State& state = State::Instance();
    // The flag is set before Init runs, because Init itself calls Entrys to fill the list and
    // would otherwise start over without end. It also means that loading is tried once in a run,
    // however it ends.
    if (!std::exchange(state.isLoaded, true)) {
        QorviLogger::Log("Alarm static initializer called");
        ModuleGuard("Alarm.Init", Init);
    }
    return state.entrys;
}

void Alarm::Init() {
    AlarmBackEnd::Init();
    NotificationHelper::Init();
    const std::string stored = Preferences::Current().GetString(alarmListKey);
    // A text that is absent or does not validate leaves the register empty.
    if (!stored.empty() && JsonValidator::Validate(stored))
        Entrys() = engine::FromJsonText<std::vector<Entry>>(stored);
}

int Alarm::RegisterInternal(const std::string& key, const std::string& title, const std::string& message,
                            engine::DateTime date, const AlarmOptions& options) {
    return ModuleGuard("Alarm.RegisterInternal", [&] {
        const int index = LowestFreeIndex();
        const auto flag = [](bool isSet) { return isSet ? "True" : "False"; };
        QorviLogger::Log(
            fmt::format("Alarm.Register index : {} title:{} message:{} date:{} isSoundEnabled:{} bigText:{} "
                        "pictureName:{}",
                        index, title, message, foundation::ToGeneralText(date), flag(options.isSoundEnabled),
                        flag(options.bigText), options.pictureName));
        Entry entry{key, index, title, message, options.shouldKeep};
        entry.SetDate(date);
        Entrys().push_back(std::move(entry));
        // The back end returns nothing, so an entry whose scheduling the phone refused still stays
        // in the list and holds its index.
        AlarmBackEnd::Register(index, title, message, date, options);
        Store();
        return index;
    });
}

void Alarm::UnregisterInternal(int index) {
    QorviLogger::Log(fmt::format("Alarm.Unregister index:{}", index));
    // The entries are looked up by index, so this must come before they are erased.
    AlarmBackEnd::Unregister(GetUnregisterEntrys(index), index);
    std::erase_if(Entrys(), [&](const Entry& entry) { return entry.index == index; });
    Store();
}

std::vector<Alarm::Entry> Alarm::GetUnregisterEntrys(int index) {
    std::vector<Entry> found;
    std::ranges::copy_if(Entrys(), std::back_inserter(found),
                         [&](const Entry& entry) { return entry.index == index; });
    return found;
}

// Sorting lets one pass find the gap: for 0, 1, 3 the candidate goes from 0 to 1 to 2, does not
// match 3, and 2 is returned. An index that occurs twice does no harm. The sort reorders the
// register itself, so no reference to an entry may be held across this call.
int Alarm::LowestFreeIndex() {
    std::ranges::sort(Entrys(), {}, &Entry::index);
    int index = 0;
    for (const Entry& entry : Entrys()) {
        if (entry.index == index) ++index;
    }
    return index;
}

void Alarm::Store() {
    Preferences::Current().SetString(alarmListKey, engine::ToJsonText(Entrys()));
}

}  // namespace platform
