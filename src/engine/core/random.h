#pragma once

#include <cstdint>
#include <limits>

namespace engine {

// A source of random numbers: one word, so that a board is copied with its source at no cost. The same seed
// gives the same numbers in every build, and a copy goes on with the numbers of the original. Also feeds
// std::shuffle and the like.
class Random {
public:
    // A seed that no other run has.
    Random();
    explicit Random(uint64_t seed) : state(seed) {}

    // For what nobody has to see again: effects, idle movements. Main thread only.
    static Random& Shared();

    // min <= result < max; min when nothing lies between.
    int Next(int min, int max);
    // 0 <= result < 1
    double NextDouble();

    using result_type = uint64_t;
    static constexpr result_type min() { return 0; }
    static constexpr result_type max() { return std::numeric_limits<result_type>::max(); }
    result_type operator()();

private:
    uint64_t state;
};

}  // namespace engine
