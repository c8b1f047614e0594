#pragma once

#include "game/meta/economy/server_timers.h"

namespace game {

// The day of the spin as the preferences keep it.
class DailySpinData {
public:
    static constexpr int SpinsADay = 6;
    static constexpr const char* SpinCountKey = "DailySpinCountKey";
    static constexpr const char* HasShownUnlockPopupKey = "HasShownDailySpinUnlockPopupKey";
    static constexpr const char* HasShownSpinPopupTodayKey = "HasShownDailySpinPopupTodayKey";
    static constexpr const char* TimerKey = "DailySpinTimerKey";

    // The spins used today, and so the index of the next one.
    int SpinIndex() const;
    void SetSpinIndex(int index);
    bool HasShownUnlockPopup() const;
    void SetHasShownUnlockPopup(bool hasShown);
    bool HasShownSpinPopupToday() const;
    void SetHasShownSpinPopupToday(bool hasShown);

    // The next midnight of the device's zone, by the server's clock.
    engine::DateTime EndTime() const;
    void ResetTimer();
    // May be none.
    ServerTimers::TimerPtr GetUserEventTimer() const { return ServerTimers::Get(TimerKey); }
    void SetUserEventTimer(engine::DateTime startTime, engine::DateTime destTime) {
        ServerTimers::InitTimer(TimerKey, startTime, destTime);
    }

    // Begins a day.
    void Reset();
};

}  // namespace game
