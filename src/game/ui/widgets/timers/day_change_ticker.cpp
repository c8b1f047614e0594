#include "game/ui/widgets/timers/day_change_ticker.h"

#include "engine/core/frame_loop.h"
#include "platform/time/client_time.h"

namespace game::RegulatEventInvoker {

void Worker::Begin() {
    StopRoutines();
    StartRoutine(LookEverySecond());
}

engine::Task<> Worker::LookEverySecond() {
    for (;;) {
        foundation::Guard("InvokeEvent", [this] { InvokeEvent(); });
        co_await engine::Delay(1);
    }
}

void Worker::InvokeEvent() {
    const engine::DateTime now = platform::ClientTime::GetClientTime(platform::ServerJump::Apply).ToLocal();
    const engine::DateTime before = std::exchange(lastTime, now);
    if (!before.IsZero() && before.Date() != now.Date())
        InvokeSubject<IDayChangedEvent>(&IDayChangedEvent::OnDayChanged);
}

}  // namespace game::RegulatEventInvoker
