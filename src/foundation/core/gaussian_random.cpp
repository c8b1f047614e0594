#include "foundation/core/gaussian_random.h"

#include <cmath>
#include <numbers>

namespace foundation {

// Box and Muller's transform, written out: std::normal_distribution gives other numbers in another library.
double GaussianRandom::NextNormal(engine::Random& random) {
    const double u1 = 1 - random.NextDouble();
    const double u2 = 1 - random.NextDouble();
    return std::sqrt(-2 * std::log(u1)) * std::sin(2 * std::numbers::pi * u2);
}

double GaussianRandom::Next(double mean, double stdDeviation, engine::Random& random) {
    return mean + stdDeviation * NextNormal(random);
}

double GaussianRandom::NextClamped(double mean, double stdDeviation, double min, double max,
                                   engine::Random& random) {
    for (int i = 0; i < RandomTryCount; ++i) {
        const double value = Next(mean, stdDeviation, random);
        if (min < value && value < max) return value;
    }
    return mean;
}

}  // namespace foundation
