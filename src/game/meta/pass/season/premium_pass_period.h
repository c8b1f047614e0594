#pragma once

#include "engine/core/date_time.h"

#include <string_view>
#include <vector>

namespace game {

// A stretch of the calendar in which seasons of the pass run. They count from 1 in each period. All times
// are those on the player's wall, by the server's clock.
class PremiumPassPeriod {
public:
    virtual ~PremiumPassPeriod() = default;

    static engine::DateTime Now();

    virtual bool IsInvolvedPeriodNow() const = 0;
    virtual bool IsThereAnySeasonCanOpenNowInPeriod() const = 0;
    // The season that runs, or the last one that ran; 0 before the first.
    virtual int SumSeasonLocalNumber() const = 0;
    virtual engine::DateTime CalculateSeasonStartTime(int seasonLocalNumber) const = 0;
    virtual engine::DateTime CalculateSeasonEndTime(int seasonLocalNumber) const = 0;

protected:
    bool IsNowWithinDates() const;

    engine::DateTime theFirstStartDate, theLastEndDate;
};

class PremiumPassPilotSeason {
public:
    PremiumPassPilotSeason(engine::DateTime startTime, int days) : startTime(startTime), duration(days) {}

    engine::DateTime StartTime() const { return startTime; }
    engine::DateTime EndTime() const { return startTime + duration; }

private:
    engine::DateTime startTime;
    std::chrono::days duration;
};

// Seasons with dates of their own. A number that names none is reported, and stands for the nearest.
class PremiumPassPilotPeriod final : public PremiumPassPeriod {
public:
    explicit PremiumPassPilotPeriod(const PremiumPassPilotSeason& season)
        : PremiumPassPilotPeriod(std::vector{season}) {}
    explicit PremiumPassPilotPeriod(std::vector<PremiumPassPilotSeason> seasons);

    bool IsInvolvedPeriodNow() const override { return !pilotSeasonList.empty() && IsNowWithinDates(); }
    bool IsThereAnySeasonCanOpenNowInPeriod() const override;
    int SumSeasonLocalNumber() const override;
    engine::DateTime CalculateSeasonStartTime(int seasonLocalNumber) const override;
    engine::DateTime CalculateSeasonEndTime(int seasonLocalNumber) const override;

private:
    PremiumPassPilotSeason NearestSeason(int seasonLocalNumber, std::string_view asker) const;

    std::vector<PremiumPassPilotSeason> pilotSeasonList;
};

// Equally long seasons without end, with a pause of `seasonCycle` days after each. At the very tick of its
// start a season has not begun.
class PremiumPassRegularPeriod : public PremiumPassPeriod {
public:
    PremiumPassRegularPeriod(engine::DateTime firstStartDate, int seasonCycle, int seasonDuration);

    bool IsInvolvedPeriodNow() const override { return IsNowWithinDates(); }
    bool IsThereAnySeasonCanOpenNowInPeriod() const override;
    int SumSeasonLocalNumber() const override { return SeasonsBegunBefore(Now()); }
    engine::DateTime CalculateSeasonStartTime(int seasonLocalNumber) const override;
    engine::DateTime CalculateSeasonEndTime(int seasonLocalNumber) const override;

private:
    int CountStartsBefore(engine::DateTime time) const;
    int SeasonsBegunBefore(engine::DateTime time) const;
    engine::DateTime StartOf(int seasonLocalNumber) const;
    // Logs when it has not.
    bool HasSeason(int seasonLocalNumber, std::string_view asker) const;

    std::chrono::days seasonCycle, seasonDuration;
};

class PremiumPassExpiredRegularPeriod final : public PremiumPassRegularPeriod {
public:
    PremiumPassExpiredRegularPeriod(engine::DateTime firstStartDate, engine::DateTime lastEndDate,
                                    int seasonCycle, int seasonDuration)
        : PremiumPassRegularPeriod(firstStartDate, seasonCycle, seasonDuration) {
        theLastEndDate = lastEndDate;
    }
};

}  // namespace game
