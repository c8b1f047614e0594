#pragma once

#include <algorithm>
#include <utility>

namespace platform {

// Between the tries of what must succeed some day: 5 seconds at first, then twice as long each time, up to
// two minutes.
class GrowingPause {
public:
    double Next() { return std::exchange(seconds, std::min(2 * seconds, longest)); }
    void Reset() { seconds = shortest; }

private:
    static constexpr double shortest = 5, longest = 120;

    double seconds = shortest;
};

}  // namespace platform
