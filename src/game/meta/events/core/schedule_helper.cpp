/*
 * Decides which live event runs from the whole days since StartTime, modulo the length of a
 * rotation. The answer is held in a singleton for the whole process, where None doubles as "not
 * calculated yet". After a change of day the cache has to be emptied with Reset or refilled with
 * CalculateCurrentEvent, or the old answer stays.
 */
#include "game/meta/events/core/schedule_helper.h"

#include "engine/core/clock.h"
#include "foundation/diagnostics/singleton.h"

namespace game {
namespace {

using CurrentEvent = ScheduleHelper::CurrentEvent;

struct ScheduleCache : foundation::Singleton<ScheduleCache> {
    CurrentEvent currentEvent = CurrentEvent::None;
};

auto WholeDaysSinceStart(engine::DateTime now) {
    // The cast drops the part of a day, towards zero: 36 hours give 1.
    return std::chrono::duration_cast<std::chrono::days>(now - ScheduleHelper::StartTime).count();
}

CurrentEvent ScheduledAt(engine::DateTime now) {
    if (now >= ScheduleHelper::StartTime) {
        // Days 0 to 8 are the pass's and 9 to 13 the other event's. Day 23 gives 23 % 14 = 9, so
        // the pass is over.
        const auto day = WholeDaysSinceStart(now) % ScheduleHelper::ScheduleIntervalDay;
        return day >= ScheduleHelper::SeasonPassEventDay ? CurrentEvent::RavuzizeVozav
                                                         : CurrentEvent::SeasonPass;
    }
    // The hour is compared with "greater than", so 16:59 is still the pass's and 17:00 is not.
    const bool isSundayEvening =
        now.DayOfWeek() == std::chrono::Sunday && now.Fields().tm_hour > ScheduleHelper::SeasonOnStartTime;
    return isSundayEvening ? CurrentEvent::None : CurrentEvent::SeasonPass;
}

}  // namespace

CurrentEvent ScheduleHelper::GetCurrentEvent() {
    // A None that was calculated looks the same as an empty cache, so on such an evening each call
    // works it out again.
    if (ScheduleCache::Instance().currentEvent == CurrentEvent::None) CalculateCurrentEvent();
    return ScheduleCache::Instance().currentEvent;
}

void ScheduleHelper::CalculateCurrentEvent() {
    ScheduleCache::Instance().currentEvent = ScheduledAt(engine::Clock::Now());
}

engine::DateTime ScheduleHelper::GetCurrentScheduleStartTime() {
    // Whole rotations only: day 30 gives 30 / 14 = 2, and the start lies 28 days after StartTime.
    // The clock is read anew here, and the cache is not used.
    const auto rotations = WholeDaysSinceStart(engine::Clock::Now()) / ScheduleIntervalDay;
    return StartTime + std::chrono::days(rotations * ScheduleIntervalDay);
}

void ScheduleHelper::Reset() {
    ScheduleCache::Instance().currentEvent = CurrentEvent::None;
}

}  // namespace game
