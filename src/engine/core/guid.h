#pragma once

#include "engine/core/random.h"

#include <cstdint>
#include <string>

namespace engine {

// A new random identifier, "0f8fad5b-d9cb-469f-a165-70867728950e". From any thread.
std::string NewGuid();

// For tests: while it lives, NewGuid gives the same series for the same seed.
class SeededGuids {
public:
    explicit SeededGuids(uint64_t seed);
    SeededGuids(const SeededGuids&) = delete;
    SeededGuids& operator=(const SeededGuids&) = delete;
    ~SeededGuids();

private:
    Random random;
    Random* outer;
};

}  // namespace engine
