#include "foundation/core/gaussian_random.h"

#include <random>

namespace foundation {

double GaussianRandom::NextClamped(double mean, double stdDeviation, double min, double max,
                                   engine::Random& random) {
    constexpr int randomTryCount = 500;
    std::normal_distribution<double> normal;
    for (int i = 0; i < randomTryCount; ++i) {
        const double value = mean + stdDeviation * normal(random);
        if (min < value && value < max) return value;
    }
    return mean;
}

}  // namespace foundation
