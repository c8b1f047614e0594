#include "game/social/timers/timer_datasource.h"

#include "engine/core/preferences.h"
#include "game/meta/economy/server_timers.h"

namespace game {

using engine::Moment;

std::optional<platform::TimerPeriod> TimerDatasource::GetTimer(int type) {
    const ServerTimers::TimerPtr timer = ServerTimers::Get(GetTimerKey(type));
    if (!timer) return std::nullopt;
    // An earlier version has kept the end alone, in UTC, and may have set it by a wrong clock.
    if (!timer->UseServerTime()) SaveTimer(type, {{}, Moment::FromUtc(timer->DestTime())});
    if (timer->Span() > LongestTime) SaveTimer(type, {{}, DateTimeWrapper::NowUtc() + LongestTime});
    return platform::TimerPeriod{{}, timer->End()};
}

void TimerDatasource::SaveTimer(int type, platform::TimerPeriod period) {
    ServerTimers::Set(GetTimerKey(type), period.endUtc);
    engine::Preferences::Current().Save();
}

void TimerDatasource::ClearTimer(int type) {
    ServerTimers::Remove(GetTimerKey(type));
}

}  // namespace game
