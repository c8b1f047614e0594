#pragma once

#include "engine/core/date_time.h"
#include "engine/core/listeners.h"
#include "engine/scene/component.h"

namespace game {

// Has the phone remind the player of what each feature names. The whole schedule is made anew when he leaves,
// and nothing stays scheduled while he plays. All times are those of the phone's own clock.
class AlarmManager final : public engine::Component {
public:
    static constexpr const char* Title = "Glintberry";
    static constexpr int InstallDayAlarmHour = 11;
    static constexpr int DailyRewardAlarmHour = 18;
    static constexpr int ComeBackAlarmHour = 18;

    static void ToggleAlarms(bool enable);
    static void RegisterAlarms();
    static void UnregisterAlarms();

    // So many days ahead, counted from tomorrow once both the hour and the minute have passed.
    static engine::DateTime GetAlarmDate(int day, int hour, int minute);
    // One reminder an evening is enough: no feature adds its own to that which asks the player back.
    static bool AsksBackOn(engine::DateTime date);

    void WhenEnabled() override;
    void WhenDisabled() override { pausing.Cancel(); }

private:
    static void RegisterInstallDayAlarm();
    static void RegisterComeBackAlarm();

    engine::Subscription pausing;
};

}  // namespace game
