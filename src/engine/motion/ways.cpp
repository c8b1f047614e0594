/*
 * Computes positions along a curve, a row of hops or a dying swing from the part of the way that
 * is done. The curve's lengths and the swing's turning points are worked out when the way is made.
 * The call operators change nothing, so parts may be asked for in whatever order.
 */
#include "engine/motion/ways.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace engine {

BezierWay::BezierWay(Vec3 start, Vec3 control1, Vec3 control2, Vec3 end)
    : start(start), control1(control1), control2(control2), end(end) {
    Vec3 previous = start;
    for (int i = 1; i <= samples; ++i) {
        const Vec3 next = At(static_cast<double>(i) / samples);
        lengths[i] = lengths[i - 1] + (next - previous).Length();
        previous = next;
    }
}

Vec3 BezierWay::At(double t) const {
    const float u = static_cast<float>(t), v = 1 - u;
    return start * (v * v * v) + control1 * (3 * v * v * u) + control2 * (3 * v * u * u) + end * (u * u * u);
}

Vec3 BezierWay::operator()(double part) const {
    if (part <= 0) return start;
    const double length = part * lengths.back();
    const auto next = std::ranges::upper_bound(lengths, length);
    if (next == lengths.end()) return end;
    const double before = next[-1];
    const auto index = next - lengths.begin() - 1;
    // Goes by length instead of t, for an even speed: half-way in length between samples 4 and 5
    // gives t = 4.5 / 20. The next length is greater than `length`, so the divisor is above 0.
    return At((index + (length - before) / (*next - before)) / samples);
}

Vec3 JumpWay::operator()(double part) const {
    // With 2 jumps, part 0.75 is 1.5 jumps, so hop is 0.5 and the height full. At part 1 the last
    // jump is still the current one and hop is 1.
    const double hop = part * jumps - std::floor(std::min(part * jumps, jumps - 1.0));
    Vec3 position = start + (end - start) * static_cast<float>(part);
    position.y += static_cast<float>(4 * hop * (1 - hop)) * height;
    return position;
}

SwingWay SwingWay::Punch(Vec3 start, Vec3 strength, int swings, float elasticity) {
    SwingWay way(start);
    for (int i = 0; i < swings; ++i) {
        const float rest = 1 - static_cast<float>(i) / static_cast<float>(swings);
        // With 4 swings and elasticity 0.5 the factors are 1, -0.375, 0.5 and -0.125.
        way.turns.push_back(strength * (i % 2 == 0 ? rest : -rest * elasticity));
    }
    way.turns.push_back({});
    return way;
}

SwingWay SwingWay::Shake(Vec3 start, float strength, int swings, float randomness, std::uint32_t seed) {
    SwingWay way(start);
    std::minstd_rand random(seed);
    std::uniform_real_distribution<float> off(-randomness, randomness);
    float angle = std::uniform_real_distribution<float>(0, 360)(random);
    for (int i = 0; i < swings; ++i) {
        const float rest = strength * (1 - static_cast<float>(i) / static_cast<float>(swings));
        way.turns.push_back(Vec3(std::cos(Radians(angle)), std::sin(Radians(angle))) * rest);
        angle += 180 + off(random);
    }
    way.turns.push_back({});
    return way;
}

Vec3 SwingWay::operator()(double part) const {
    const double place = std::clamp(part, 0.0, 1.0) * static_cast<double>(turns.size() - 1);
    // 4 swings make 6 turns and 5 stretches: part 0.5 is place 2.5, half-way from turn 2 to 3.
    // Part 1 is place 5, and the limit of 4 makes it the end of the last stretch.
    const size_t index = std::min(static_cast<size_t>(place), turns.size() - 2);
    const double t = (1 - std::cos((place - static_cast<double>(index)) * std::numbers::pi)) / 2;
    return start + turns[index] + (turns[index + 1] - turns[index]) * static_cast<float>(t);
}

}  // namespace engine
