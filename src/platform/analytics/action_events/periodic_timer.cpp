/*
 * Runs callbacks when their period has passed, measured from a start time in the preferences that
 * outlasts the run. Add groups the callbacks into one condition per period, and Start begins an
 * endless loop in the application's scope that asks each condition whether it is due.
 */
#include "platform/analytics/action_events/periodic_timer.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/action_events/action_event_base.h"
#include "platform/utilities/prefs_util.h"

#include <map>

namespace platform {
namespace {

struct PeriodicConditions : foundation::Singleton<PeriodicConditions> {
    std::map<std::string, PeriodicCondition> conditions;
};

engine::Task<> CheckConditionsForEver() {
    constexpr double checkSeconds = 10;
    for (;;) {
        // Checked before the first wait, so a period that ended while the game was closed is
        // noticed at once.
        PeriodicTimer::Check();
        co_await engine::Delay(checkSeconds);
    }
}

}  // namespace

engine::DateTime PeriodicCondition::From() const {
    return engine::Preferences::Current().HasKey(FromKey()) ? PrefsUtil::GetDateTime(FromKey())
                                                            : InstallDate();
}

bool PeriodicCondition::IsOnTime() const {
    return engine::Clock::Now() - From() > period;
}

void PeriodicCondition::Check() {
    ModuleGuard("PeriodicCondition.Check", [&] {
        if (!IsOnTime()) return;
        // A copy is walked, so a callback may add another to this condition.
        for (const auto& callback : std::vector(OnTimeCallback))
            callback();
        Reset();
    });
}

void PeriodicCondition::Reset() {
    // Counting from midnight keeps a daily call from drifting: after one on Tuesday at 15:00, the
    // next is due just after Wednesday 0:00. Several missed days give one call.
    PrefsUtil::SetDateTime(FromKey(), engine::Clock::Now().Midnight());
    engine::Preferences::Current().Save();
}

std::string PeriodicTimer::PeriodToKey(engine::TimeSpan period) {
    using namespace std::chrono;
    return foundation::Format("PC_{0}_{1}_{2}", period / days(1), period / hours(1) % 24,
                              period / minutes(1) % 60);
}

void PeriodicTimer::Add(engine::TimeSpan period, std::function<void()> callback) {
    const std::string key = PeriodToKey(period);
    // An existing condition keeps its period. As the key drops seconds, 60 and 90 seconds both
    // give PC_0_0_1, and the one added first sets the length.
    PeriodicCondition& condition =
        PeriodicConditions::Instance().conditions.try_emplace(key, key, period).first->second;
    condition.OnTimeCallback.push_back(std::move(callback));
}

void PeriodicTimer::Start() {
    foundation::ApplicationScope().Run(CheckConditionsForEver());
}

void PeriodicTimer::Check() {
    for (auto& [key, condition] : PeriodicConditions::Instance().conditions)
        condition.Check();
}

}  // namespace platform
