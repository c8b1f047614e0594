/*
 * Measures play time across runs and turns it into analytics values. PlayClock adds the time of
 * the current stretch to the seconds stored by earlier ones, and loops that wake each second read
 * it. PlayTimeEvent counts in steps of ten minutes without an end. FirstDayPlayTimeEvent and Skan
 * share UpdatePlayTime, which stops after the first day or the highest conversion value; they
 * differ in where the next value is remembered and where values are sent.
 */
#include "platform/analytics/action_events/play_time_events.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/utilities/prefs_util.h"

#include <cmath>

namespace platform {
namespace {

using engine::Preferences;
using foundation::Format;
using foundation::QorviLogger;

constexpr int highestConversionValue = 63;
constexpr int firstDayHours = 24;
constexpr int playMinutesStep = 10;
// Holds the value to send next, not the last one sent.
constexpr const char* nextConversionValueKey = "ConversionValue";

// Where the conversion values go, and where it is remembered which is next.
struct ConversionValues {
    std::function<int()> next;
    std::function<void(int value)> send;
};

// False when no more will come.
bool CheckPlayTime(const PlayClock& clock, const ConversionValues& values) {
    const double hours =
        std::chrono::duration<double, std::ratio<3600>>(ActionEventBase::SinceInstallTime()).count();
    if (hours > firstDayHours) {
        QorviLogger::Log(Format("ConversionValue: {0} : {1}", hours, firstDayHours));
        return false;
    }
    // 0 isn't sent from here, so a stored number below 1 begins at 1.
    const int next = std::max(values.next(), 1);
    if (next > highestConversionValue) return false;
    const float seconds = clock.GetTotalSeconds();
    const int reached = GetPlayConversionValue(seconds);
    if (reached < next) return true;
    const Preferences::Batch oneWrite;
    // Steps passed between two checks are sent one by one: with 5 as the next and 9 minutes
    // played, 5 to 9 go out.
    for (int value = next; value <= reached; ++value) {
        QorviLogger::Log(Format("SendConversionValue: {0}, {1}, {2}", value, reached, seconds));
        values.send(value);
    }
    return true;
}

// The values are taken by copy, since the task outlives the call that made it.
engine::Task<> UpdatePlayTime(ConversionValues values) {
    const PlayClock clock("24SessionTime");
    while (ModuleGuard("CheckPlayTime", [&] { return CheckPlayTime(clock, values); }))
        co_await engine::Delay(1);
}

}  // namespace

// The test below is written so that a stored NaN also fails it and becomes 0.
PlayClock::PlayClock(std::string storedUnder)
    : key(std::move(storedUnder)), earlierSeconds(Preferences::Current().GetFloat(key)) {
    // The seconds end up in whole numbers, which a damaged entry must not overflow.
    if (!(earlierSeconds >= 0 && earlierSeconds < 1e9F)) earlierSeconds = 0;
    ApplicationEventHelper::AddListener(*this);
}

float PlayClock::GetTotalSeconds() const {
    return earlierSeconds + (stopwatch ? static_cast<float>(stopwatch->ElapsedSeconds()) : 0);
}

void PlayClock::OnApplicationPause(bool paused) {
    // The running time is added before the stopwatch is cleared or restarted, or it would be lost.
    // Two equal calls in a row therefore count no second twice.
    earlierSeconds = GetTotalSeconds();
    if (paused) {
        stopwatch.reset();
        PrefsUtil::SetAndSave(key, earlierSeconds);
    } else {
        stopwatch.emplace();
    }
}

// Up to 10 the value is the whole minutes. After that each step takes about a tenth more time, as
// it is the logarithm to base 1.1, less 14: 13 minutes give 26.9 - 14, so 12, and 60 minutes give
// 42.96 - 14, so 28.
int GetPlayConversionValue(float seconds) {
    const float minutes = std::floor(seconds / 60);
    if (minutes <= 10) return static_cast<int>(minutes);
    // Where the steps fall depends on these very precisions.
    const auto logarithm = static_cast<float>(std::log(double{minutes}) / std::log(double{1.1F}));
    return std::min(static_cast<int>(std::floor(logarithm - 14)), highestConversionValue);
}

PlayTimeEvent::PlayTimeEvent()
    : ActionEventBase({.key = AnalyticsConstants::AEO_Events::PLAY_TIME,
                       .allowedPostfixes = ThresholdsUpTo(100, playMinutesStep)}) {}

engine::Task<> PlayTimeEvent::Update() {
    // The spelling is part of the stored name; under another, the time collected so far wouldn't
    // be found.
    const PlayClock clock(Key() + "_Accumultated");
    for (;;) {
        ModuleGuard("PlayTimeEvent.UpdateValue", [&] { UpdateValue(clock.GetTotalSeconds()); });
        co_await engine::Delay(1);
    }
}

void PlayTimeEvent::UpdateValue(float accumulatedPlayTime) {
    // Rounded down to whole steps: 1500 seconds are 2.5 steps, so 2, and the value is 20. SetValue
    // ignores the repeats in between.
    SetValue(static_cast<int>(accumulatedPlayTime / (60 * playMinutesStep)) * playMinutesStep);
}

FirstDayPlayTimeEvent::FirstDayPlayTimeEvent()
    : ActionEventBase({.key = AnalyticsConstants::AEO_Events::FIRSTDAY_PLAY_TIME,
                       .type = ActionEventType::INST,
                       .useSendWithOnChangeValue = false,
                       .allowedPostfixes = ThresholdsUpTo(highestConversionValue)}) {}

void FirstDayPlayTimeEvent::Start() {
    // The limit is applied before the 1 is added, so a huge stored value can't overflow, and 63
    // gives 64, which ends the loop.
    updating = UpdatePlayTime({.next = [this] { return std::min(Value(), highestConversionValue) + 1; },
                               .send = [this](int value) { SetValue(value); }});
}

void Skan::Begin() {
    QorviLogger::Log("ConversionValue: Begin");
    // The entry is first written after a value above 0 was sent, so without it the sequence begins
    // at 0.
    if (!Preferences::Current().HasKey(nextConversionValueKey)) SendConversionValue(0);
    const auto next = [] { return Preferences::Current().GetInt(nextConversionValueKey, 1); };
    const auto send = [](int value) {
        SendConversionValue(value);
        // Stored after the sending, so a value whose sending throws stays the next one. After 63
        // this holds 64, and later runs stop at their first check.
        Preferences::Current().SetInt(nextConversionValueKey, value + 1);
    };
    foundation::ApplicationScope().Run(UpdatePlayTime({next, send}));
}

void Skan::SendConversionValue(int value) {
    const std::string name = Format("AEO_SKAN_{0}", value);
    QorviLogger::Log("ConversionValue: " + name);
    AnalyticsHelper::LogEvent(name, ANALYTICS_TYPE::ALL, EventValues{1});
}

}  // namespace platform
