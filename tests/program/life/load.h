#pragma once

#include <string>

namespace program {
class Program;
}

namespace program::life {

// What a running game holds at one moment.
struct Load {
    static Load Of(Program& program);

    // In any of its figures, by more than the margin's.
    bool Exceeds(const Load& before, const Load& margin) const;
    std::string ToString() const;

    long kilobytes = 0;  // of the heap, of which the servers' stand-in has its share
    int objects = 0;     // of the scene, but for those that lie idle in a pool
    int pooled = 0;
    int tasks = 0;
    int subscriptions = 0;
};

}  // namespace program::life
