#pragma once

#include "game/ui/widgets/timers/tick_timer_holders.h"

namespace game {

// The countdown of a competition's entry, whose end is known by the device's clock: "2D 05h", "05:07:09",
// "Finished!".
class DeviceTimerHolder final : public BaseTickTimerHolder {
public:
    DeviceTimerHolder();

    // It replaces the count that runs. An end that has passed calls back at once.
    void SetTimer(engine::Moment endTime, Callback onFinishTimer);
    // Only notes the end; no count starts.
    void SetTimerInfo(engine::Moment endTime);
    void TimerOff();
    // Also before it has had a time.
    bool IsEnd() const;

    // The text comes first, since who is called back may set the next timer.
    void SetTimerWhenFinished(const Callback& onFinished = {}) override;

private:
    void SetFinish(const Callback& onFinishTimer);

    engine::Moment destTime;
};

using LeagueTimerHolder = DeviceTimerHolder;
using RushTimerHolder = DeviceTimerHolder;

}  // namespace game
