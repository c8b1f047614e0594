/*
 * Sends the milestones and the plain events, and counts the play time of the install. Initialize
 * must run before the first Update: it loads the stored total into RunRecord, and without it
 * Update would count from 0 and overwrite that total at the first full minute. Update adds the
 * elapsed seconds and, as a new minute is reached, stores the total and may send a play time
 * milestone. Level and play time milestones both pass through SendOncePerInstall, where a key in
 * the preferences stops a second sending.
 */
#include "game/meta/economy/analytics/log_helper.h"

#include "engine/core/preferences.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/colored_debug.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/automated_run.h"
#include "game/board/setup/define.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/item_values.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/common_log/start_loggers.h"
#include "platform/utilities/prefs_util.h"
#include "services/team/team_db_controller.h"
#include "ui/page/page_manager.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Preferences;
using foundation::Guard;
using platform::ANALYTICS_TYPE;
using platform::AnalyticsHelper;
using platform::EventValue;
using platform::EventValues;

// What this run of the game holds in memory. Update changes both numbers, and only the play time
// is carried over to the next run, through the preferences.
struct RunRecord : foundation::Singleton<RunRecord> {
    platform::commonlog::LoadingTimeLogger loadingTimeLogger;
    float lifetimePlayTimeSec = 0;
    // The last whole minute that Update has handled. It starts from 0 in each run, so with 1330
    // stored seconds the first Update finds minute 22 new and tries its milestone again. The key
    // in SendOncePerInstall stops the repeat.
    float prevMinutes = 0;
};

// The mark is on the disk before the event leaves, so that a kill can't repeat it.
void SendOncePerInstall(const std::string& key, const std::string& eventName, EventValues values) {
    if (PrefsHelper::GetBool(key)) return;
    PrefsHelper::SetBool(key, true);
    Preferences::Current().Save();
    AnalyticsHelper::LogEvent(eventName, ANALYTICS_TYPE::ALL, std::move(values));
}

void ShowInEditor(const std::string& sent) {
    foundation::ColoredDebug::Log("SendLog: " + sent, foundation::DebugColor::Cyan);
}

std::string WithoutNamespace(const std::type_info& type) {
    const std::string name = engine::NameOf(type);
    // Without a colon rfind gives npos, and npos + 1 wraps to 0, so the whole name is kept.
    // "game::PlayPage" becomes "PlayPage".
    return name.substr(name.rfind(':') + 1);
}

EventValue CurrentPageName() {
    const ui::IPageHandler* const page = ui::PageManager::CurrentPage();
    // The type is taken from the object and not from the pointer, so the name is that of the
    // actual page. With no page open the value stays empty, but keeps its place in the event.
    return page ? EventValue(WithoutNamespace(typeid(*page))) : EventValue();
}

EventValue GetSplit99Length(const std::string& message) {
    return EventValue::List(AnalyticsHelper::SplitStrByPartLen(message, 99));
}

// Five fields in a fixed order, split by slashes. An open team of two, with levels 10 and 25, 3
// and 4 helps and a minimum level of 5, gives "2/35/7/5/Open". The sums come from the member list,
// the head count from the team's own field.
std::string TeamSummary(const services::team::Team& team) {
    int64_t levels = 0;
    int64_t helps = 0;
    for (const auto& [userId, member] : team.Members) {
        levels += member.Level;
        helps += member.HelpCount;
    }
    return fmt::format("{}/{}/{}/{}/{}", team.CurrentMemberCount, levels, helps, team.MinLevel,
                       team.IsClosed ? "Closed" : "Open");
}

}  // namespace

void LogHelper::Initialize() {
    Guard("LogHelper.Initialize", [] {
        ItemValues::Register();
        // Replaces the number in memory, so seconds added by an earlier Update would be lost.
        RunRecord::Instance().lifetimePlayTimeSec = Preferences::Current().GetFloat(LifetimePlayTimeKey);
    });
}

// -- milestones

void LogHelper::SendLevelClearLog(int levelIndex) {
    // Keep these in ascending order, as the binary search relies on it. They are indices that
    // count from 0, so 30 is the 31st level.
    static constexpr std::array milestones{30, 53, 91, 136, 170, 206, 218, 225, 233, 270, 330, 356, 391};
    if (!std::ranges::binary_search(milestones, levelIndex)) return;
    Guard("LogHelper.SendLevelClearLog",
          [&] { SendOncePerInstall(GetLevelClearLogKey(levelIndex), Define::EndLevelLog(levelIndex), {}); });
}

// The key lies in the preferences of installs that have sent the event. With another text here
// they would send their milestones again.
std::string LogHelper::GetLevelClearLogKey(int levelIndex) {
    return fmt::format("LEVEL_CLEAR_LOG_SEND_CHECK_KEY_{}", levelIndex);
}

// At 1319.9 seconds a step of 0.2 gives 1320.1, which floors to 1320 and then to minute 22. As 21
// was handled before, the total is stored and the milestone for 22 is tried.
void LogHelper::Update(float elapsedSeconds) {
    Guard("LogHelper.Update", [&] {
        RunRecord& run = RunRecord::Instance();
        run.lifetimePlayTimeSec += elapsedSeconds;
        const float minutes = std::floor(std::floor(run.lifetimePlayTimeSec) / 60);
        if (run.prevMinutes >= minutes) return;
        // Set before the writes below, so that a failure there is not repeated on each call until
        // the minute ends.
        run.prevMinutes = minutes;
        Preferences::Current().SetFloat(LifetimePlayTimeKey, run.lifetimePlayTimeSec);
        // Both sides are whole numbers after the floor, so comparing floats with == is exact here.
        if (minutes == 22 || minutes == 55) SendPlaytimeLog(static_cast<int>(minutes));
    });
}

void LogHelper::SendPlaytimeLog(int minutes) {
    Guard("LogHelper.SendPlaytimeLog", [&] {
        SendOncePerInstall(GetPlaytimeLogKey(minutes), fmt::format("playtime_{}min", minutes), {"success"});
    });
}

std::string LogHelper::GetPlaytimeLogKey(int minutes) {
    return fmt::format("PLAYTIME_LOG_SEND_CHECK_KEY_{}", minutes);
}

void LogHelper::SendLoadingTime() {
    Guard("LogHelper.SendLoadingTime", [] { RunRecord::Instance().loadingTimeLogger.SendLog(); });
}

// -- plain events

void LogHelper::SendLog(const std::string& log) {
    if (AutomatedRun::Instance().hasLaunchHandler || Define::IsStandAlone()) return;
    AnalyticsHelper::LogEvent(log);
    if (Define::IsEngineEditor()) ShowInEditor(log);
}

// Unlike SendLog and SendEventLog, this does not hold events back in automated runs or stand-alone
// builds.
void LogHelper::SendCustomLog(const std::string& eventName, EventValues values) {
    AnalyticsHelper::LogEvent(eventName, std::move(values));
}

void LogHelper::SendEventLog(const std::string& eventName) {
    // Checked ahead of the counter, so that such runs do not raise it.
    if (AutomatedRun::Instance().hasLaunchHandler || Define::IsStandAlone()) return;
    Guard("LogHelper.SendEventLog", [&] {
        const std::string key = "SHOW_COUNT_EVENT_" + eventName;
        const int count = platform::PrefsUtil::GetCount(key) + 1;
        // The new count is stored first and then sent: with 4 stored, both the preferences and the
        // event get 5.
        PrefsHelper::SetInt(key, count);
        if (Define::IsEngineEditor()) ShowInEditor(fmt::format("{} / {}", eventName, count));
        AnalyticsHelper::LogEvent(eventName, ANALYTICS_TYPE::FIREBASE | ANALYTICS_TYPE::APPSFLYER,
                                  EventValues{count});
    });
}

void LogHelper::SendAssertLog(const std::string& where, const std::string& message, AlsoAssert alsoAssert) {
    // A catch of its own in place of Guard, because a failure here is to become an event too. If
    // the assert or the gathering of the values throws, "custom_assert_error" is sent with the
    // type of the exception.
    try {
        if (alsoAssert == AlsoAssert::Yes) foundation::Debugger::Assert(false, "(" + where + ") " + message);
        SendCustomLog("custom_assert", {where, CurrentPageName(), GetSplit99Length(message)});
    } catch (const std::exception& error) {
        SendCustomLog("custom_assert_error", {WithoutNamespace(typeid(error)), where});
    }
}

void LogHelper::SendTeamLog(const std::string& action, const services::team::Team& teamInfo,
                            const std::string& extra) {
    Guard("LogHelper.SendTeamLog", [&] {
        const services::team::User me = services::team::TeamDBController::Instance().MyData();
        // The values are told apart by their position, so their order is part of the event. The
        // level index is raised by 1 to count from 1.
        SendCustomLog("Teamevent",
                      {action, teamInfo.Name, TeamSummary(teamInfo),
                       PlayerInfo::HighestAttemptedLevelIndex() + 1, extra, me.UId + "_" + me.Name});
    });
}

}  // namespace game
