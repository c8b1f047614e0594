#include "platform/time/server_time_manager.h"

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/extensions/date_text.h"
#include "platform/time/client_time.h"
#include "platform/time/date_prefs_helper.h"
#include "platform/time/utility/timer_manager.h"

#include <stdexcept>

namespace platform {
namespace {

struct GameClock : foundation::Singleton<GameClock> {
    double gapTotalSeconds = 0;
    bool isSuccessServerTime = false;
    engine::DateTime mostRecentStartServerTime;
    engine::DateTime mostRecentStartLocalTime;
};

engine::Task<> MeasureGap() {
    // It has to end, for until then no return from the background asks again.
    const engine::HttpResponse response = co_await engine::SendHttp({.url = VostrelTimeGetter::Url()});
    GameClock& clock = GameClock::Instance();
    engine::Preferences& preferences = engine::Preferences::Current();
    if (!response.IsOk()) {
        clock.isSuccessServerTime = false;
        clock.gapTotalSeconds = preferences.GetFloat(ServerTimeManager::GapTotalSecondsKey);
        co_return;
    }
    const std::optional<engine::Moment> serverUtc = VostrelTimeGetter::ParseUtc(response.body);
    if (!serverUtc) throw std::runtime_error("the reply of " + VostrelTimeGetter::Url() + " is no time");
    clock.gapTotalSeconds = std::chrono::duration<double>(*serverUtc - engine::Clock::UtcNow()).count();
    preferences.SetFloat(ServerTimeManager::GapTotalSecondsKey, static_cast<float>(clock.gapTotalSeconds));
    preferences.Save();
    clock.isSuccessServerTime = true;
}

engine::Task<> NoteStartTime() {
    co_await engine::WaitUntil([] { return ServerTime::Instance().IsValidServerTime(); });
    ServerTimeManager::SetMostRecentStartServerTime(ServerTimeManager::GetLocalCurrentServerTime());
    utility::TimerManager::UpdateCachedTimersStartTime();
}

// The preferences have saved themselves by now, and a game in the background may be ended without warning.
void NoteLeaving() {
    ServerTimeManager::UpdateRecentLocalTime();
    engine::Preferences::Current().Save();
}

}  // namespace

ServerTimeManager::ServerTimeManager()
    : pausing(
          engine::Application::OnPause([this](bool paused) { paused ? NoteLeaving() : StartRoutines(); })),
      quitting(engine::Application::OnQuit([](bool&) { NoteLeaving(); })) {
    GameClock& clock = GameClock::Instance();
    clock.mostRecentStartLocalTime = engine::Clock::Now();
    clock.mostRecentStartServerTime =
        foundation::ParseDateTime(engine::Preferences::Current().GetString(MostRecentStartServerTimeKey))
            .value_or(engine::DateTime());
    StartRoutines();
    if (RecentLocalTime().IsZero()) UpdateRecentLocalTime();
}

void ServerTimeManager::StartRoutines() {
    if (serverTimeRoutine.IsDone())
        serverTimeRoutine = foundation::Guard("ServerTimeManager.MeasureGap", MeasureGap());
    startTimeRoutines.Run(NoteStartTime());
}

bool ServerTimeManager::CanUseServerTime() {
    return engine::Device::IsReachable() && GameClock::Instance().isSuccessServerTime;
}

engine::Moment ServerTimeManager::GetUtcCurrentServerTime() {
    return ClientTime::GetClientTime();
}

engine::DateTime ServerTimeManager::GetLocalCurrentServerTime() {
    return GetUtcCurrentServerTime().ToLocal();
}

engine::Moment ServerTimeManager::GetUtcTime(TimeBase base) {
    return base == TimeBase::Server ? GetUtcCurrentServerTime() : engine::Clock::UtcNow();
}

engine::DateTime ServerTimeManager::GetLocalTime(TimeBase base) {
    return GetUtcTime(base).ToLocal();
}

double ServerTimeManager::GapTotalSeconds() {
    return GameClock::Instance().gapTotalSeconds;
}

engine::Moment ServerTimeManager::RecentLocalTime() {
    const engine::DateTime reading = DatePrefsHelper::GetSavedDateTime(RecentLocalTimeKey);
    const engine::Preferences& preferences = engine::Preferences::Current();
    if (reading.IsZero() || !preferences.HasKey(RecentUtcOffsetKey))
        return engine::Moment::FromLocal(reading);
    return engine::Moment::FromUtc(reading) - std::chrono::minutes(preferences.GetInt(RecentUtcOffsetKey));
}

void ServerTimeManager::UpdateRecentLocalTime() {
    const engine::Moment now = engine::Clock::UtcNow();
    if (RecentLocalTime() >= now) return;
    const engine::Preferences::Batch oneWrite;
    DatePrefsHelper::SetDateTime(RecentLocalTimeKey, now.ToLocal());
    engine::Preferences::Current().SetInt(RecentUtcOffsetKey,
                                          static_cast<int>(now.LocalOffset() / std::chrono::minutes(1)));
}

void ServerTimeManager::CheckAbusing(const std::string& timerKey) {
    const auto timer = utility::TimerManager::GetTimer(timerKey, utility::StartTimeUpdate::Update);
    if (timer && !timer->IsDone() && engine::Clock::UtcNow() < RecentLocalTime())
        utility::TimerManager::RemoveTimer(timerKey);
}

engine::DateTime ServerTimeManager::GetMostRecentStartTime(TimeBase base) {
    const GameClock& clock = GameClock::Instance();
    return base == TimeBase::Server ? clock.mostRecentStartServerTime : clock.mostRecentStartLocalTime;
}

void ServerTimeManager::SetMostRecentStartServerTime(engine::DateTime localTime) {
    engine::DateTime& latest = GameClock::Instance().mostRecentStartServerTime;
    if (localTime <= latest) return;
    latest = localTime;
    DatePrefsHelper::SetDateTime(MostRecentStartServerTimeKey, localTime);
}

}  // namespace platform
