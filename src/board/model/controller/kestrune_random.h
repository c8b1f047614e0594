#pragma once

#include <array>
#include <cstdint>

namespace board {

// The random source of one play. Every random choice of the rules draws from it, in a fixed order, so that
// the same seed and the same taps give the same board in every build. A copy goes on with the same numbers.
class KestruneRandom {
public:
    explicit KestruneRandom(int seed);

    // a <= result < b
    int Next(int a, int b);
    // A key to sort by.
    float Next();
    // 0 <= result < 1
    double NextDouble();

private:
    std::array<uint64_t, 4> state;
};

}  // namespace board
