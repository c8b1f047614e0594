/*
 * Measures named phases between StartRecord and EndRecord and sends the results in batches. A
 * running phase is held in one map, and moves to another as a duration when it ends. SendLog
 * reports what has ended by then and empties the second map, so it belongs after the last phase of
 * interest.
 */
#include "game/meta/economy/analytics/loading_time_recorder.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/analytics/log_helper.h"

#include <map>

#include <fmt/format.h>

namespace game {
namespace {

using engine::FrameLoop;

struct LoadingPhases : foundation::Singleton<LoadingPhases> {
    std::map<std::string, double> startTimes;
    engine::OrderedMap<std::string, float> loadingTimes;
};

void WarnOfPhase(fmt::format_string<const std::string&> text, const std::string& key) {
    engine::Console::Write(engine::ConsoleEntry::Warning, fmt::format(text, key));
}

}  // namespace

void LoadingTimeRecorder::StartRecord(const std::string& key) {
    // An existing key makes emplace fail and keep its value, so the first start time stands.
    if (!LoadingPhases::Instance().startTimes.emplace(key, FrameLoop::Current().Time()).second)
        WarnOfPhase("key {0} is already registered. Please call EndRecord({0})!", key);
}

void LoadingTimeRecorder::EndRecord(const std::string& key) {
    LoadingPhases& phases = LoadingPhases::Instance();
    // Taking the start out of the map ends the phase, so a second EndRecord for the same key finds
    // nothing and only warns.
    const auto start = phases.startTimes.extract(key);
    if (!start) return WarnOfPhase("key {0} is not registered. Please call StartRecord({0})!", key);
    // The first duration stands until SendLog clears it.
    if (phases.loadingTimes.contains(key))
        return WarnOfPhase("key {0} is already added! {0} is ignored.", key);
    phases.loadingTimes[key] = static_cast<float>(FrameLoop::Current().Time() - start.mapped());
}

const engine::OrderedMap<std::string, float>& LoadingTimeRecorder::LoadingTimes() {
    return LoadingPhases::Instance().loadingTimes;
}

std::vector<std::string> LoadingTimeRecorder::GetLogs() {
    std::vector<std::string> lines;
    for (const auto& [key, seconds] : LoadingTimes())
        lines.push_back(key + ":" + platform::EventValue(seconds).ToString(platform::Culture::Device));
    return lines;
}

void LoadingTimeRecorder::SendLog() {
    constexpr size_t linesPerEvent = 10;
    LogHelper::SendCustomLog("BootTime", {static_cast<float>(FrameLoop::Current().ClockTime())});
    const std::vector<std::string> lines = GetLogs();
    std::vector<std::string> batch;
    for (const std::string& line : lines) {
        batch.push_back(line);
        // Sends on every tenth line and on the last one: 23 lines go out as 10, 10 and 3, and no
        // lines send no event. The addresses are compared, not the texts, so a line that equals
        // the last isn't mistaken for it.
        if (batch.size() == linesPerEvent || &line == &lines.back())
            LogHelper::SendCustomLog("Loading", {platform::EventValue::List(std::exchange(batch, {}))});
    }
    // Phases still running keep their start times and can end later.
    LoadingPhases::Instance().loadingTimes.clear();
}

}  // namespace game
