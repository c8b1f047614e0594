#pragma once

#include "engine/core/tasks/task.h"

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace platform {

// Between the tries of what must succeed some day: 5 seconds at first, then twice as long each time, up to
// two minutes.
class GrowingPause {
public:
    // With the addresses that a try needs.
    explicit GrowingPause(std::vector<std::string> servers = {}) : servers(std::move(servers)) {}

    double Next() { return std::exchange(seconds, std::min(2 * seconds, longest)); }
    void Reset() { seconds = shortest; }
    // Takes the next pause. What a try needs may be away, or the player: the pause is over as it returns, and
    // the next one is short again. It outlasts an outage of a server by some seconds (BlockedHosts).
    // `isEnough` ends it at any time.
    engine::Task<> Take(std::function<bool()> isThere, std::function<bool()> isEnough);

private:
    static constexpr double shortest = 5, longest = 120;

    std::vector<std::string> servers;
    double seconds = shortest;
};

}  // namespace platform
