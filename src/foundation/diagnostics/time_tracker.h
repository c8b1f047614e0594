#pragma once

#include "engine/core/listeners.h"
#include "foundation/containers/simple_pool.h"
#include "foundation/diagnostics/define.h"
#include "foundation/diagnostics/stopwatch.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace foundation {

// A step of a process, in milliseconds.
struct TimeTrace {
    long totalTime = 0;    // since the tracker began
    long elapsedTime = 0;  // since the step before
    std::string message;
};

// Measures a process step by step, from its construction on, for a report in the log.
class TimeTracker {
public:
    explicit TimeTracker(std::string name) : name(std::move(name)) {}
    virtual ~TimeTracker() = default;

    void SetName(std::string newName) { name = std::move(newName); }
    virtual void CheckPoint(std::string message);
    void Stop() { stopwatch.Stop(); }
    void Restart() { stopwatch.Restart(); }

    // The first trace is the start.
    const std::vector<TimeTrace>& GetTimeTraces() const { return traces; }
    int Count() const { return static_cast<int>(traces.size()); }
    long LastElapsedTime() const { return traces.back().elapsedTime; }
    long TotalElapsedTime() const { return stopwatch.ElapsedMilliseconds(); }

    virtual std::string ExportDebugLog() const;
    // The steps' times, at most 15 to a row.
    std::vector<std::vector<long>> ExportTovaniLog() const;

protected:
    const std::string& Name() const { return name; }
    void CheckEnd() { CheckPoint(name + " :: End Process"); }
    void ForgetSteps() { traces.resize(1); }

private:
    std::string name;
    Stopwatch stopwatch;
    std::vector<TimeTrace> traces{{0, 0, "Start"}};
};

// Reports when it goes.
class AutoTimeTracker final : public TimeTracker {
public:
    using TimeTracker::TimeTracker;
    ~AutoTimeTracker() override;
};

// Records, and reports when it goes, but only for developers.
class DebugTimeTracker final : public TimeTracker {
public:
    explicit DebugTimeTracker(std::string name, bool isDebugMode = Define::IsEnableCheat())
        : TimeTracker(std::move(name)), isDebugMode(isDebugMode) {}
    ~DebugTimeTracker() override;

    void CheckPoint(std::string message) override;
    std::string ExportDebugLog() const override;

private:
    const bool isDebugMode;
};

// For what may keep the main thread so long that the system asks the player whether to close the game: tells
// the listeners the largest limit that was passed, when the lease ends.
//
//     const auto tracker = ANRLoggingTimeTracker::Get("LoadLevel");
class ANRLoggingTimeTracker final : public TimeTracker, public IPoolable {
public:
    static constexpr int FirstWarnMilliSeconds = 2500, SecondWarnMilliSeconds = 1250;

    struct GiveBack {
        void operator()(ANRLoggingTimeTracker* tracker) const;
    };
    using Lease = std::unique_ptr<ANRLoggingTimeTracker, GiveBack>;

    // From a pool. The limits are milliseconds; without any, the two above.
    static Lease Get(std::string name, std::vector<int> limits = {});

    ANRLoggingTimeTracker() : TimeTracker("Temp") {}
    void OnPrepared() override { Restart(); }
    void OnAbandoned() override;

    std::string ExportDebugLog() const override;

    // Called with the tracker's name and the limit.
    static engine::Listeners<const std::string&, int>& OnWarn();

private:
    void TrySendLog();

    std::vector<int> limits;
};

// Trackers by key, for processes that begin in one place and end in another. A key that is not there changes
// nothing.
class TimeTrackerHolder {
public:
    // Replaces an older one; named after the key unless it has a name.
    TimeTracker& StartTimeCheck(const std::string& key, const std::string& name = "");
    void CheckTime(const std::string& key, std::string step);
    TimeTracker* GetTimeTracker(const std::string& key);
    void Stop(const std::string& key);
    void Restart(const std::string& key);
    // Reports and forgets it.
    void EndTimeTracking(const std::string& key);
    void Clear() { trackers.clear(); }

private:
    std::map<std::string, TimeTracker> trackers;
};

}  // namespace foundation
