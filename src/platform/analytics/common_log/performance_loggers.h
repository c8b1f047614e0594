#pragma once

#include "engine/core/tasks/task.h"
#include "platform/analytics/common_log/chance_clock.h"

#include <string>

namespace platform::commonlog {

// The frames per second since it was made.
class FrameRateMeter {
public:
    FrameRateMeter();

    std::string Elapsed() const { return clock.CalcTime(); }
    // Zero while no time has passed.
    std::string FrameRate() const;

private:
    ChanceClock clock;
    long startFrameCount;
};

// Sends the frame rate between entering and leaving one place of the game. It enters when it is made.
class PerformanceInfoLogger {
public:
    // Once a run: counts it among those of the day.
    static void Initialize();

    explicit PerformanceInfoLogger(std::string where) : where(std::move(where)) { Enter(); }

    void Enter();
    void Leave();

private:
    enum class State { NONE, ENTERED, LEAVED };

    void SendLog(const char* timing, const std::string& elapsed, const std::string& frameRate) const;

    std::string where;
    State state = State::NONE;
    FrameRateMeter meter;
};

// Sends the frame rate of a play every ten seconds of game time, until it is finished or goes.
class PerformanceInfoPlayLogger {
public:
    static constexpr int LOGGING_SECONDS = 10;
    enum class FinishReason { EXIT = -1, NONE, CLEAR };

    PerformanceInfoPlayLogger();
    PerformanceInfoPlayLogger(const PerformanceInfoPlayLogger&) = delete;
    PerformanceInfoPlayLogger& operator=(const PerformanceInfoPlayLogger&) = delete;

    void AddMoveCount(int count) { moveCount += count; }
    // The seconds since the last record are not reported.
    void Finish(FinishReason reason);

private:
    engine::Task<> StartLogging();
    void SendLog(int index, const std::string& frameRate) const;

    int order;
    int moveCount = 0;
    FinishReason finishReason = FinishReason::NONE;
    engine::Task<> logging;
};

}  // namespace platform::commonlog
