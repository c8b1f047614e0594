#pragma once

#include "engine/core/guid.h"

#include <cstdint>

namespace engine {

// While it lives, nothing is left to chance: identifiers, the shared random source, and every source that is
// made without a seed, follow from this one.
class SeededRun {
public:
    explicit SeededRun(uint64_t seed);
    SeededRun(const SeededRun&) = delete;
    SeededRun& operator=(const SeededRun&) = delete;
    ~SeededRun();

private:
    SeededGuids guids;
};

// A seed that no other run has, unless the run is a seeded one. Any thread may ask.
uint64_t FreshSeed();

}  // namespace engine
