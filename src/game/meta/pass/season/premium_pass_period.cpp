/*
 * Tells which season of a period is running and when a given season starts and ends. Pilot periods
 * walk a list of seasons with their own dates, while regular ones calculate everything from the
 * first start and the length of one round, season plus pause. Season numbers start at 1, and 0
 * means that none has begun. For an unknown number a pilot period falls back to the nearest
 * season, and a regular one to a default time or the period's end.
 */
#include "game/meta/pass/season/premium_pass_period.h"

#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "platform/time/server_time_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using engine::DateTime;

// Also the mark of a regular period that never expires: HasSeason and CalculateSeasonEndTime
// compare theLastEndDate with it.
constexpr DateTime endOfCalendar = DateTime(std::chrono::year(10000) / 1 / 1) - engine::TimeSpan(1);

DateTime PremiumPassPeriod::Now() {
    return platform::ServerTimeManager::GetLocalTime(platform::TimeBase::Server);
}

bool PremiumPassPeriod::IsNowWithinDates() const {
    const DateTime now = Now();
    // Both ends count as inside, but a season excludes its end. At the very last moment the period
    // is still involved while no season can open.
    return theFirstStartDate <= now && now <= theLastEndDate;
}

// -- pilot seasons

PremiumPassPilotPeriod::PremiumPassPilotPeriod(std::vector<PremiumPassPilotSeason> seasons)
    : pilotSeasonList(std::move(seasons)) {
    // The dates keep their defaults here, which is why IsInvolvedPeriodNow tests for an empty list
    // first.
    if (pilotSeasonList.empty()) return;
    theFirstStartDate = pilotSeasonList.front().StartTime();
    theLastEndDate = pilotSeasonList.back().EndTime();
    std::ranges::stable_sort(pilotSeasonList, {}, &PremiumPassPilotSeason::StartTime);
}

bool PremiumPassPilotPeriod::IsThereAnySeasonCanOpenNowInPeriod() const {
    // The time is captured once, so all seasons are compared with the same moment.
    return IsInvolvedPeriodNow() && std::ranges::any_of(pilotSeasonList, [now = Now()](const auto& season) {
               return season.StartTime() <= now && now < season.EndTime();
           });
}

int PremiumPassPilotPeriod::SumSeasonLocalNumber() const {
    const DateTime now = Now();
    int count = 0;
    // Counts the seasons begun and stops at the first that is not over. With seasons on days 0 to
    // 30 and 40 to 70, day 35 gives 1 and day 40 gives 2.
    for (const PremiumPassPilotSeason& season : pilotSeasonList) {
        if (season.StartTime() <= now) ++count;
        if (now < season.EndTime()) break;
    }
    return count;
}

DateTime PremiumPassPilotPeriod::CalculateSeasonStartTime(int seasonLocalNumber) const {
    return NearestSeason(seasonLocalNumber, "CalculateSeasonStartTime").StartTime();
}

DateTime PremiumPassPilotPeriod::CalculateSeasonEndTime(int seasonLocalNumber) const {
    return NearestSeason(seasonLocalNumber, "CalculateSeasonEndTime").EndTime();
}

PremiumPassPilotSeason PremiumPassPilotPeriod::NearestSeason(int seasonLocalNumber,
                                                             std::string_view asker) const {
    const int count = static_cast<int>(pilotSeasonList.size());
    if (seasonLocalNumber < 1 || seasonLocalNumber > count) {
        LogHelper::SendAssertLog(
            fmt::format("PremiumPassPilotPeriod.{}", asker),
            fmt::format("Error index out of range: season {} of {}", seasonLocalNumber, count),
            AlsoAssert::Yes);
    }
    if (count == 0) return {DateTime(), 0};
    // With a single season, number 3 is reported above and then gives season 1.
    return pilotSeasonList[std::clamp(seasonLocalNumber, 1, count) - 1];
}

// -- regular seasons

PremiumPassRegularPeriod::PremiumPassRegularPeriod(DateTime firstStartDate, int seasonCycle,
                                                   int seasonDuration)
    : seasonCycle(seasonCycle), seasonDuration(seasonDuration) {
    theFirstStartDate = firstStartDate;
    theLastEndDate = endOfCalendar;
}

int PremiumPassRegularPeriod::CountStartsBefore(DateTime time) const {
    // Without this, a time shortly before the first start would divide to 0 and count as one
    // start.
    if (time <= theFirstStartDate) return 0;
    // Taking off one tick leaves out a start that falls exactly on the given time. With rounds of
    // 30 days, day 30 still gives 1 and one tick later gives 2. The round must not be 0 days long.
    return static_cast<int>((time - theFirstStartDate - engine::TimeSpan(1)) /
                            (seasonDuration + seasonCycle)) +
           1;
}

int PremiumPassRegularPeriod::SeasonsBegunBefore(DateTime time) const {
    return time < theLastEndDate ? CountStartsBefore(time) : 0;
}

DateTime PremiumPassRegularPeriod::StartOf(int seasonLocalNumber) const {
    // Does not check the number; callers make sure that it is at least 1.
    return theFirstStartDate + (seasonLocalNumber - 1) * (seasonDuration + seasonCycle);
}

bool PremiumPassRegularPeriod::IsThereAnySeasonCanOpenNowInPeriod() const {
    const DateTime now = Now();
    const int season = SeasonsBegunBefore(now);
    // The number stays the same during a pause, so the end is tested too. With 30 days and a pause
    // of 5, day 32 is still season 1, but nothing can open.
    return season > 0 && now < StartOf(season) + seasonDuration;
}

bool PremiumPassRegularPeriod::HasSeason(int seasonLocalNumber, std::string_view asker) const {
    // A season exists if it starts before the period's last end, even when it would run beyond it.
    if (seasonLocalNumber >= 1 && seasonLocalNumber <= CountStartsBefore(theLastEndDate)) return true;
    if (theLastEndDate == endOfCalendar) {
        foundation::Debugger::Warning(
            fmt::format("PremiumPassRegularPeriod {} : there is no season {}", asker, seasonLocalNumber));
    } else {
        foundation::Debugger::Verbose(
            fmt::format("PremiumPassRegularPeriod {} : seasonLocalNumber parameter is too big", asker));
    }
    return false;
}

DateTime PremiumPassRegularPeriod::CalculateSeasonStartTime(int seasonLocalNumber) const {
    return HasSeason(seasonLocalNumber, "CalculateSeasonStartTime") ? StartOf(seasonLocalNumber) : DateTime();
}

DateTime PremiumPassRegularPeriod::CalculateSeasonEndTime(int seasonLocalNumber) const {
    if (HasSeason(seasonLocalNumber, "CalculateSeasonEndTime"))
        return StartOf(seasonLocalNumber) + seasonDuration;
    // A period with a real last end gives that end for an unknown season; an endless one has only
    // the default time to offer.
    return theLastEndDate == endOfCalendar ? DateTime() : theLastEndDate;
}

}  // namespace game
