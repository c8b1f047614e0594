#pragma once

#include "engine/core/ordered_map.h"

#include <string>
#include <vector>

namespace game {

// Times the named phases of the start, each once a run. A misuse is a warning and changes nothing.
class LoadingTimeRecorder {
public:
    static void StartRecord(const std::string& key);
    static void EndRecord(const std::string& key);

    // In seconds of game time, in the order in which they ended.
    static const engine::OrderedMap<std::string, float>& LoadingTimes();
    // The same as lines, "Scene_load:0.25".
    static std::vector<std::string> GetLogs();
    // Sends the time since the start and the lines, and forgets them.
    static void SendLog();
};

}  // namespace game
