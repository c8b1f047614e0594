#include "engine/core/random.h"

#include "engine/core/seeded_run.h"

namespace engine {

Random::Random() : state(FreshSeed()) {}

Random& Random::Shared() {
    static Random shared;
    return shared;
}

int Random::Next(int min, int max) {
    if (max <= min) return min;
    const auto range = static_cast<uint64_t>(int64_t{max} - min);
    // The upper half of a product spreads 32 random bits over the range without a division.
    return static_cast<int>(min + static_cast<int64_t>(((*this)() >> 32) * range >> 32));
}

double Random::NextDouble() {
    return static_cast<double>((*this)() >> 11) * 0x1p-53;
}

// SplitMix64: neighbouring seeds, such as those of a test series, give unrelated numbers.
Random::result_type Random::operator()() {
    uint64_t bits = state += 0x9e3779b97f4a7c15;
    bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ bits >> 27) * 0x94d049bb133111eb;
    return bits ^ bits >> 31;
}

}  // namespace engine
