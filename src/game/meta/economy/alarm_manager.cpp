/*
 * Fills the phone's schedule of reminders when the game is paused and empties it when play goes
 * on. The component's subscription to the pause drives this through ToggleAlarms, while the other
 * methods are static and need no instance. A registration first clears the schedule and then lets
 * each group add its own lines, some of them only while there are levels left to clear. The dates
 * are whole days from today's midnight plus an hour.
 */
#include "game/meta/economy/alarm_manager.h"

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/guard.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/last_online_login.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/popups/settings/account_remover.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/startup/splash_handler.h"
#include "game/ui/widgets/setting_manager.h"
#include "platform/notifications/alarm.h"
#include "platform/profile/profile.h"

#include <algorithm>
#include <map>
#include <ranges>

#include <fmt/format.h>

namespace game {
namespace {

using platform::Alarm;

// For what only a level brings.
template <auto Register>
void RegisterWhileLevelsAreLeft() {
    if (!LevelInformer::IsClearAllLevel()) Register();
}

// By the day after the installation.
const std::map<int, const char*> InstallDayPush{{1, "Time to play the Glintberry!💖"},
                                                {2, "Zadar needs your help to beat levels!✨"},
                                                {3, "Come on! It's time to play Glintberry!🍭"},
                                                {5, "Tap,tap! Zadar waiting for you! 💖"},
                                                {7, "Need more fun? PLAY NOW!⭐"}};
// By the days of absence.
const std::map<int, const char*> ComeBackPush{{3, "This game is GLINT! Come back and see!🍬 ✨"},
                                              {7, "Zadar want to see you. Come back and Play!🐶 💖"}};

// Today counts as 0, whatever the time is now: on the 10th, 3 days and 18 hours give the 13th at
// 18:00.
engine::DateTime DaysAhead(int days, int hour) {
    return engine::Clock::Now().Midnight() + std::chrono::days(days) + std::chrono::hours(hour);
}

}  // namespace

void AlarmManager::WhenEnabled() {
    pausing = engine::Application::OnPause(ToggleAlarms);
    // What the last run has left.
    UnregisterAlarms();
}

void AlarmManager::ToggleAlarms(bool enable) {
    // Until this check holds, neither a pause nor a return touches the schedule.
    if (!SplashHandler::CheckedQJConsent()) return;
    if (!enable) return UnregisterAlarms();
    RegisterAlarms();
    // The date is updated even when RegisterAlarms has returned early because notifications are
    // off.
    UpdateLastOnlineLoginDate();
}

void AlarmManager::RegisterAlarms() {
    if (!SettingManager::IsNotifOn() || AccountRemover::HasBegun()) return;
    // Lives to the end of the method, so it spans the clearing and all the groups.
    const engine::Preferences::Batch oneWrite;
    // Lines from an earlier call must not outlive their reason, so the schedule is built from
    // nothing.
    UnregisterAlarms();
    // A feature that has something to remind of adds its line.
    constexpr void (*groups[])(){
        RegisterInstallDayAlarm,
        DailyGiftManager::RegisterAlarms,
        RegisterComeBackAlarm,
        RegisterWhileLevelsAreLeft<[] { HeartManager::Instance().RegisterAlarms(); }>,
        RegisterWhileLevelsAreLeft<CollectEventController::RegisterEventAlarms>,
        [] { DazeziDedaHelper::Instance().RegisterAlarms(); },
        PremiumPassHelper::RegisterAlarms,
        DevadOvizuHelper::RegisterAlarms};
    // Each group has a guard of its own, rather than one around the loop, so that the failure of
    // one needn't cost the others their reminders.
    for (const auto group : groups)
        foundation::Guard("AlarmManager.RegisterAlarms", group);
}

void AlarmManager::UnregisterAlarms() {
    Alarm::AllUnregister();
}

void AlarmManager::RegisterInstallDayAlarm() {
    const int age = platform::Profile::DaysAfterInstall();
    for (const auto& [day, text] : InstallDayPush) {
        // At an age of 4 days the texts for days 1, 2 and 3 are skipped, the one for day 5 is set
        // for tomorrow and the one for day 7 for three days ahead.
        if (day < age) continue;
        Alarm::Register(fmt::format("DaysAfterInstall_{}", day), Title, text,
                        DaysAhead(day - age, InstallDayAlarmHour));
    }
}

void AlarmManager::RegisterComeBackAlarm() {
    for (const auto& [days, text] : ComeBackPush)
        Alarm::Register(fmt::format("ComeBack_{}", days), Title, text, DaysAhead(days, ComeBackAlarmHour));
}

bool AlarmManager::AsksBackOn(engine::DateTime date) {
    // Both sides are cut to midnight, so only the calendar day counts. On the 10th, any hour of
    // the 13th or the 17th matches.
    return std::ranges::any_of(ComeBackPush | std::views::keys,
                               [date](int days) { return DaysAhead(days, 0) == date.Midnight(); });
}

engine::DateTime AlarmManager::GetAlarmDate(int day, int hour, int minute) {
    const std::tm now = engine::Clock::Now().Fields();
    const bool hasPassed = now.tm_hour > hour && now.tm_min > minute;
    return DaysAhead(hasPassed ? day + 1 : day, hour) + std::chrono::minutes(minute);
}

}  // namespace game
