#pragma once

#include "engine/core/random.h"

namespace foundation {

// Numbers that gather around a mean.
class GaussianRandom {
public:
    // min < result < max; the mean when no draw falls between them, wherever the mean lies.
    static double NextClamped(double mean, double stdDeviation, double min, double max,
                              engine::Random& random = engine::Random::Shared());
};

}  // namespace foundation
