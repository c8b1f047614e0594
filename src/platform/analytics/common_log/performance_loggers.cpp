/*
 * Measures frame rates and sends them, for places of the game and for plays. FrameRateMeter
 * divides the frames since its making by the seconds on its clock. PerformanceInfoLogger sends one
 * record on entering and one with the measurement on leaving, while PerformanceInfoPlayLogger runs
 * a task that reports at fixed intervals.
 */
#include "platform/analytics/common_log/performance_loggers.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/analytics/common_log/daily_counter.h"
#include "platform/analytics/common_log/log_helper.h"
#include "platform/analytics/common_log/tillward_logger.h"

namespace platform::commonlog {
namespace {

struct Movements : foundation::Singleton<Movements> {
    DailyCounter connectionOrder{"PERFORMANCE_INFO_LOGGER_CONNECTION_ORDER",
                                 "PERFORMANCE_INFO_LOGGER_CONNECTION_ORDER_DATE"};
    // Lives in memory only and is shared by all places, so it starts at 0 with each run, whereas
    // the connection order is stored.
    int movementOrder = 0;
};

}  // namespace

FrameRateMeter::FrameRateMeter() : startFrameCount(engine::FrameLoop::Current().FrameCount()) {
    clock.WorkOn();
}

std::string FrameRateMeter::FrameRate() const {
    const auto frames = static_cast<double>(engine::FrameLoop::Current().FrameCount() - startFrameCount);
    const double seconds = clock.GetSeconds();
    // 600 frames in 10 seconds give 60. The check avoids a division by zero right after the start.
    return WithTwoDeviceDecimals(seconds > 0 ? frames / seconds : 0);
}

void PerformanceInfoLogger::Initialize() {
    Movements::Instance().connectionOrder.CountOne();
}

void PerformanceInfoLogger::Enter() {
    // The exchange sets the state and tests the old one in a single step, so entering twice
    // without leaving neither counts nor sends again.
    if (std::exchange(state, State::ENTERED) == State::ENTERED) return;
    ++Movements::Instance().movementOrder;
    SendLog("Enter", "", "");
    // Started anew after sending, so a place that is entered again is not measured from its first
    // visit.
    meter = FrameRateMeter();
}

void PerformanceInfoLogger::Leave() {
    if (std::exchange(state, State::LEAVED) != State::LEAVED)
        SendLog("Leave", meter.Elapsed(), meter.FrameRate());
}

void PerformanceInfoLogger::SendLog(const char* timing, const std::string& elapsed,
                                    const std::string& frameRate) const {
    const Movements& movements = Movements::Instance();
    LogHelper::Log(Constants::PerformanceInfoEventName,
                   {"movement", std::to_string(movements.connectionOrder.Get()),
                    std::to_string(movements.movementOrder), timing, where, elapsed, frameRate});
}

// Members are initialised in the order of their declaration, and logging comes last there: the
// task uses this object, so the order, the moves and the reason must be set before it starts.
PerformanceInfoPlayLogger::PerformanceInfoPlayLogger()
    : order(DailyCounter("PERFORMANCE_INFO_PLAY_LOGGER_ORDER", "PERFORMANCE_INFO_PLAY_LOGGER_ORDER_DATE")
                .CountOne()),
      logging(StartLogging()) {}

void PerformanceInfoPlayLogger::Finish(FinishReason reason) {
    finishReason = reason;
    // Replacing the task ends its endless loop, so no further record follows.
    logging = {};
}

engine::Task<> PerformanceInfoPlayLogger::StartLogging() {
    for (int index = 1;; ++index) {
        // A new meter for each round makes every record cover its own interval, not the average of
        // the whole play.
        const FrameRateMeter meter;
        co_await engine::Delay(LOGGING_SECONDS);
        SendLog(index, meter.FrameRate());
    }
}

void PerformanceInfoPlayLogger::SendLog(int index, const std::string& frameRate) const {
    LogHelper::Log(Constants::PerformanceInfoEventName,
                   {"performance", std::to_string(order), std::to_string(index * LOGGING_SECONDS),
                    TillwardStage::StageName(), std::to_string(moveCount), frameRate,
                    std::to_string(static_cast<int>(finishReason))});
}

}  // namespace platform::commonlog
