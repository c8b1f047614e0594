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
    bool isSuccessServerTime = false;
    engine::DateTime mostRecentStartServerTime;
    engine::DateTime mostRecentStartLocalTime;
};

engine::Task<> MeasureGap() {
    // It has to end, for until then no return from the background asks again.
    const engine::TimeSpan askedAt = engine::Clock::TimeSinceBoot();
    const engine::HttpResponse response = co_await engine::SendHttp({.url = VostrelTimeGetter::Url()});
    if (!response.IsOk()) {
        GameClock::Instance().isSuccessServerTime = false;
        co_return;
    }
    const std::optional<engine::Moment> serverUtc = VostrelTimeGetter::ParseUtc(response.body);
    if (!serverUtc) throw std::runtime_error("the reply of " + VostrelTimeGetter::Url() + " is no time");
    GameClock::Instance().isSuccessServerTime = true;
    ServerTime& serverTime = ServerTime::Instance();
    if (!serverTime.IsTrusted() && ITimeGetter::IsFresh(askedAt)) serverTime.TakeAnswer(*serverUtc);
    serverTime.Remember();
}

engine::Task<> NoteStartTime() {
    co_await engine::WaitUntil([] { return ServerTime::Instance().IsValidServerTime(); });
    ServerTimeManager::SetMostRecentStartServerTime(ServerTimeManager::GetLocalCurrentServerTime());
    utility::TimerManager::UpdateCachedTimersStartTime();
}

}  // namespace

ServerTimeManager::ServerTimeManager()
    : pausing(engine::Application::OnPause(
          [this](bool paused) { paused ? ServerTime::Instance().Remember() : StartRoutines(); })),
      quitting(engine::Application::OnQuit([](bool&) { ServerTime::Instance().Remember(); })) {
    GameClock& clock = GameClock::Instance();
    clock.mostRecentStartLocalTime = engine::Clock::Now();
    clock.mostRecentStartServerTime =
        foundation::ParseDateTime(engine::Preferences::Current().GetString(MostRecentStartServerTimeKey))
            .value_or(engine::DateTime());
    StartRoutines();
}

void ServerTimeManager::StartRoutines() {
    // The player may have set the phone's clock meanwhile.
    ServerTime::Instance().Remember();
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
