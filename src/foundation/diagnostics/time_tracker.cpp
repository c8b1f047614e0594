/*
 * Records the steps of a process against a stopwatch and turns them into reports. Each checkpoint
 * adds a trace, and the exports skip the first trace, which only marks the start. The automatic
 * and debug trackers report from their destructors, whereas the pooled one reports when its lease
 * gives it back and also tells listeners about a passed limit. The pool and those listeners are
 * shared by the whole program. The holder keeps plain trackers by key and reports one when its
 * tracking ends.
 */
#include "foundation/diagnostics/time_tracker.h"

#include "foundation/diagnostics/colored_debug.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"

#include <algorithm>

#include <fmt/format.h>

namespace foundation {
namespace {

struct TrackerState : Singleton<TrackerState> {
    engine::Listeners<const std::string&, int> onWarn;
    SimplePool<ANRLoggingTimeTracker> pool;
};

}  // namespace

void TimeTracker::CheckPoint(std::string message) {
    const long total = stopwatch.ElapsedMilliseconds();
    // The start trace is always there, even after ForgetSteps, so back() is valid. Checkpoints at
    // 120 and 200 ms store steps of 120 and 80.
    traces.push_back({total, total - traces.back().totalTime, std::move(message)});
}

std::string TimeTracker::ExportDebugLog() const {
    std::string summary, details;
    for (size_t i = 1; i < traces.size(); ++i) {
        // Ten steps go on a line of the summary, and the last step closes its line however short
        // it is.
        const bool endsLine = i + 1 == traces.size() || i % 10 == 0;
        summary += fmt::format(" {} {}", traces[i].elapsedTime, endsLine ? "\n" : "|");
        details += fmt::format("[{}] {}: {}ms\n", i, traces[i].message, traces[i].elapsedTime);
    }
    return fmt::format("TimeTracker_{}\n{}\n[Detailed]\n{}", name, summary, details);
}

std::vector<std::vector<long>> TimeTracker::ExportTovaniLog() const {
    constexpr size_t rowLength = 15;
    std::vector<std::vector<long>> rows(1);
    for (size_t i = 1; i < traces.size(); ++i) {
        rows.back().push_back(traces[i].elapsedTime);
        if (rows.back().size() == rowLength) rows.emplace_back();
    }
    return rows;
}

AutoTimeTracker::~AutoTimeTracker() {
    CheckEnd();
    if (Define::IsEnableCheat()) {
        ColoredDebug::Log(ExportDebugLog(), DebugColor::Cyan);
    } else {
        Debugger::Verbose(ExportDebugLog());
    }
}

DebugTimeTracker::~DebugTimeTracker() {
    if (!isDebugMode) return;
    CheckEnd();
    ColoredDebug::Log(ExportDebugLog(), DebugColor::Cyan);
}

void DebugTimeTracker::CheckPoint(std::string message) {
    if (isDebugMode) TimeTracker::CheckPoint(std::move(message));
}

std::string DebugTimeTracker::ExportDebugLog() const {
    return isDebugMode ? TimeTracker::ExportDebugLog() : "";
}

ANRLoggingTimeTracker::Lease ANRLoggingTimeTracker::Get(std::string name, std::vector<int> limits) {
    // The pointer changes owner, so that the end of the lease hands the tracker back to the pool
    // instead of deleting it.
    Lease tracker(TrackerState::Instance().pool.Get().release());
    tracker->SetName(std::move(name));
    tracker->limits = limits.empty() ? std::vector{FirstWarnMilliSeconds, SecondWarnMilliSeconds} : limits;
    return tracker;
}

void ANRLoggingTimeTracker::GiveBack::operator()(ANRLoggingTimeTracker* tracker) const {
    TrackerState::Instance().pool.Abandon(std::unique_ptr<ANRLoggingTimeTracker>(tracker));
}

void ANRLoggingTimeTracker::OnAbandoned() {
    // The report needs the steps and the limits, so they are cleared only afterwards, ready for
    // the next lease.
    TrySendLog();
    ForgetSteps();
    limits.clear();
}

void ANRLoggingTimeTracker::TrySendLog() {
    CheckEnd();
    // In descending order the first limit below the total is the largest one passed. With 2500 and
    // 1250, a total of 3000 ms reports 2500 and 1300 ms reports 1250; exactly 1250 ms reports
    // nothing.
    std::ranges::sort(limits, std::greater());
    const auto passed =
        std::ranges::find_if(limits, [this](int limit) { return limit < TotalElapsedTime(); });
    if (passed != limits.end()) Guard<CodeFamily::Utility>("OnWarn", [&] { OnWarn().Call(Name(), *passed); });
    Debugger::Verbose(ExportDebugLog());
}

std::string ANRLoggingTimeTracker::ExportDebugLog() const {
    // The start and end traces make two, so the full report needs at least one checkpoint set by
    // the caller.
    if (Count() >= 3) return TimeTracker::ExportDebugLog();
    return fmt::format("TimeTracker_{} : Total {}ms", Name(), TotalElapsedTime());
}

engine::Listeners<const std::string&, int>& ANRLoggingTimeTracker::OnWarn() {
    return TrackerState::Instance().onWarn;
}

TimeTracker& TimeTrackerHolder::StartTimeCheck(const std::string& key, const std::string& name) {
    return trackers.insert_or_assign(key, TimeTracker(name.empty() ? key : name)).first->second;
}

void TimeTrackerHolder::CheckTime(const std::string& key, std::string step) {
    if (TimeTracker* const tracker = GetTimeTracker(key)) tracker->CheckPoint(std::move(step));
}

TimeTracker* TimeTrackerHolder::GetTimeTracker(const std::string& key) {
    const auto found = trackers.find(key);
    return found == trackers.end() ? nullptr : &found->second;
}

void TimeTrackerHolder::Stop(const std::string& key) {
    if (TimeTracker* const tracker = GetTimeTracker(key)) tracker->Stop();
}

void TimeTrackerHolder::Restart(const std::string& key) {
    if (TimeTracker* const tracker = GetTimeTracker(key)) tracker->Restart();
}

void TimeTrackerHolder::EndTimeTracking(const std::string& key) {
    // The tracker leaves the map first and lives on in the extracted node until its report is
    // written. An unknown key gives an empty node, which tests as false.
    if (const auto ended = trackers.extract(key)) Debugger::Verbose(ended.mapped().ExportDebugLog());
}

}  // namespace foundation
