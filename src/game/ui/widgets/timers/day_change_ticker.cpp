/*
 * A routine compares the local date with the last one seen, every second, and passes a change on
 * to the subscribed listeners. Begin starts it, and replaces one that is running.
 */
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
    const auto trusted = platform::ClientTime::GetTrustedTime();
    if (!trusted) return;
    const engine::DateTime now = trusted->ToLocal();
    // The new time is stored before the listeners are told, so LastTime already gives them the new
    // day.
    if (std::exchange(lastTime, now).Date() != now.Date())
        InvokeSubject<IDayChangedEvent>(&IDayChangedEvent::OnDayChanged);
}

}  // namespace game::RegulatEventInvoker
