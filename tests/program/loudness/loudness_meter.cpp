/*
 * Turns stereo samples into one energy for each hundredth of a second, and answers questions about
 * loudness from these alone. Add filters each channel and carries an unfinished step over to the
 * next call; At averages 0.4 seconds of steps, and the other questions compare many such moments.
 */
#include "loudness/loudness_meter.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace program {
namespace {

struct Biquad {
    double b0, b1, b2, a1, a2;

    // `first` and `second` are what it keeps from one sample to the next.
    double Next(double in, double& first, double& second) const {
        const double out = b0 * in + first;
        // Takes the old `second`, so it must be set before `second` is.
        first = b1 * in - a1 * out + second;
        second = b2 * in - a2 * out;
        return out;
    }
};

// At 44100 Hz: the head, which makes high tones louder, and the ear, which hardly hears the lowest.
constexpr Biquad head{1.5308412300503478, -2.6509799951547297, 1.169079079921587, -1.6636551132560204,
                      0.7125954280732254};
constexpr Biquad ear{1, -2, 1, -1.989169673629796, 0.9891990357870393};

}  // namespace

double LoudnessMeter::Filter::Next(double sample) {
    return ear.Next(head.Next(sample, past[0], past[1]), past[2], past[3]);
}

void LoudnessMeter::Add(std::span<const std::int16_t> samples) {
    constexpr int framesPerStep = frequency / stepsPerSecond;
    // Each call has to begin with a left sample and hold whole frames, since `i` tells the
    // channels apart. Only the right sample completes a frame, and 441 of them a step.
    for (size_t i = 0; i < samples.size(); ++i) {
        const double heard = filters[i % 2].Next(samples[i] / 32768.0);
        sum += heard * heard;
        if (i % 2 == 0 || ++counted < framesPerStep) continue;
        energy.push_back(sum / framesPerStep);
        sum = 0;
        counted = 0;
    }
}

double LoudnessMeter::At(double second) const {
    const auto steps = static_cast<std::ptrdiff_t>(moment * stepsPerSecond);
    // A start too late for a full moment is moved back: with 100 steps, second 0.9 becomes step
    // 60. With fewer than 40 steps, the missing ones count as silence.
    const auto last = std::max<std::ptrdiff_t>(0, std::ssize(energy) - steps);
    const auto first =
        energy.begin() + std::clamp<std::ptrdiff_t>(std::lround(second * stepsPerSecond), 0, last);
    const double mean =
        std::accumulate(first, std::min(first + steps, energy.end()), 0.0) / static_cast<double>(steps);
    // The floor keeps silence from giving minus infinity: it comes out near -120.7.
    return -0.691 + 10 * std::log10(std::max(mean, 1e-12));
}

std::vector<double> LoudnessMeter::Moments(double from, double to) const {
    // Holds at least this one, so the loudest and the middle exist even for an empty stretch.
    std::vector<double> moments{At(from)};
    for (double second = from + 0.05; second <= to; second += 0.05)
        moments.push_back(At(second));
    return moments;
}

double LoudnessMeter::Loudest(double from, double to) const {
    return std::ranges::max(Moments(from, to));
}

double LoudnessMeter::Median(double from, double to) const {
    std::vector<double> moments = Moments(from, to);
    const auto middle = moments.begin() + std::ssize(moments) / 2;
    std::ranges::nth_element(moments, middle);
    return *middle;
}

}  // namespace program
