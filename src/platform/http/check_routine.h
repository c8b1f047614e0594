#pragma once

#include "engine/core/tasks/task.h"

#include <cstdint>
#include <functional>
#include <string>

namespace platform {

struct CheckSchedule {
    uint8_t maxTryCount;      // failed probes in a row that mean "not reachable"
    float tryInterval;        // seconds after a failed probe
    float reachableInterval;  // seconds after a successful one
};

// Repeats a probe from the next frame on, and tells its callback whenever the verdict changes. While the
// phone itself says that it is offline nothing is probed. The callback may stop or destroy its check.
class CheckRoutine {
public:
    enum class Status { None, Reachable, NotReachable };
    using Callback = std::function<void(bool isReachable)>;

    CheckRoutine(CheckSchedule schedule, int key, Callback callback);
    CheckRoutine(const CheckRoutine&) = delete;
    CheckRoutine& operator=(const CheckRoutine&) = delete;
    virtual ~CheckRoutine() = default;

    int Key() const { return key; }
    // Also ends a probe that is under way.
    void StopUpdateLoop() { updateLoop = {}; }

protected:
    static constexpr float probeTimeout = 15;

    // Whether the internet could be reached.
    virtual engine::Task<bool> Check() = 0;

private:
    engine::Task<> UpdateLoop();
    void TakeProbe(bool succeeded);
    void Report(Status verdict);

    CheckSchedule schedule;
    int key;
    Callback callback;
    int currTryCount = 0;
    double intervalAcc = 0;
    Status status = Status::None;
    engine::Task<int> updateLoop;
};

class PingCheckRoutine final : public CheckRoutine {
public:
    PingCheckRoutine(std::string hostName, CheckSchedule schedule, int key, Callback callback)
        : CheckRoutine(schedule, key, std::move(callback)), hostName(std::move(hostName)) {}

private:
    engine::Task<bool> Check() override;

    std::string hostName;
};

// Any status counts, 404 and 503 too: somebody has answered.
class HeadCheckRoutine final : public CheckRoutine {
public:
    HeadCheckRoutine(std::string url, CheckSchedule schedule, int key, Callback callback)
        : CheckRoutine(schedule, key, std::move(callback)), url(std::move(url)) {}

private:
    engine::Task<bool> Check() override;

    std::string url;
};

// Believes the phone.
class EngineDefaultCheckRoutine final : public CheckRoutine {
public:
    using CheckRoutine::CheckRoutine;

private:
    engine::Task<bool> Check() override;
};

}  // namespace platform
