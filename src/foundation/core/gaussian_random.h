#pragma once

#include "engine/core/random.h"

namespace foundation {

// Numbers that gather around a mean.
class GaussianRandom {
public:
    static constexpr int RandomTryCount = 500;

    // Around 0, with a standard deviation of 1.
    static double NextNormal(engine::Random& random = engine::Random::Shared());
    static double Next(double mean, double stdDeviation, engine::Random& random = engine::Random::Shared());
    // min < result < max; the mean when no draw falls between them, wherever the mean lies.
    static double NextClamped(double mean, double stdDeviation, double min, double max,
                              engine::Random& random = engine::Random::Shared());
};

}  // namespace foundation
