#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace program {

// How loud something is to the ear (ITU-R BS.1770), in LUFS: -23 is the usual middle, higher is louder, and
// ten more sound twice as loud.
class LoudnessMeter {
public:
    static constexpr int frequency = 44100;
    // As long as it takes to hear how loud a sound is.
    static constexpr double moment = 0.4;

    // Left and right, one after the other.
    void Add(std::span<const std::int16_t> samples);
    double Seconds() const { return static_cast<double>(energy.size()) / stepsPerSecond; }

    // Of the moment that begins then, and of the loudest and the middle one that begin in that time.
    double At(double second) const;
    double Loudest(double from, double to) const;
    double Median(double from, double to) const;

private:
    static constexpr int stepsPerSecond = 100;

    // One channel's way through the two filters, which hear as an ear does.
    struct Filter {
        double Next(double sample);
        std::array<double, 4> past{};
    };
    std::vector<double> Moments(double from, double to) const;

    std::array<Filter, 2> filters;
    std::vector<double> energy;  // of each step, as its mean
    double sum = 0;
    int counted = 0;  // frames of the step under way
};

}  // namespace program
