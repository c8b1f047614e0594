#pragma once

#include "game/social/timers/local_timer_manager.h"
#include "platform/time/timer_manager.h"

namespace game {

// The kinds of platform::TimerManager's timers. The numbers are stored on the devices.
struct TimerTypeImpl {
    static const TimerTypeImpl None, TeamRequestHeartCooltime;

    platform::TimerType type;
    TimerFormat displayFormat;
};

inline constexpr TimerTypeImpl TimerTypeImpl::None{{-1, ""}, TimerFormat::Default};
inline constexpr TimerTypeImpl TimerTypeImpl::TeamRequestHeartCooltime{{6, "TeamRequestHeartCooltime"},
                                                                       TimerFormat::Default};

// Keeps those timers. Only the end counts: each has always begun.
class TimerDatasource final : public platform::ITimerDataSource {
public:
    static constexpr std::chrono::hours LongestTime{4};

    static std::string GetTimerKey(int type) { return "TIMER_KEY_" + std::to_string(type); }

    std::optional<platform::TimerPeriod> GetTimer(int type) override;
    void SaveTimer(int type, platform::TimerPeriod period) override;
    void ClearTimer(int type) override;
};

}  // namespace game
