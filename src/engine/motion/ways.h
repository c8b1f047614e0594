#pragma once

#include "engine/graphics/geometry.h"

#include <array>
#include <cstdint>
#include <vector>

// Ways through space that are more than a straight line, as functions of the part that is done.

namespace engine {

// A cubic curve from one point to another, bent towards two others, at even speed.
class BezierWay {
public:
    BezierWay(Vec3 start, Vec3 control1, Vec3 control2, Vec3 end);

    Vec3 operator()(double part) const;

private:
    static constexpr int samples = 20;

    Vec3 At(double t) const;

    Vec3 start, control1, control2, end;
    std::array<float, samples + 1> lengths{};  // from the start to each sample
};

// Hops to the end in one or more equal jumps.
class JumpWay {
public:
    JumpWay(Vec3 start, Vec3 end, float height, int jumps)
        : start(start), end(end), height(height), jumps(jumps) {}

    Vec3 operator()(double part) const;

private:
    Vec3 start, end;
    float height;
    int jumps;
};

// Swings about the start and comes to rest there.
class SwingWay {
public:
    // Out by `strength` and back through the middle to the other side, where `elasticity` says how far (0 to
    // 1); less with every swing.
    static SwingWay Punch(Vec3 start, Vec3 strength, int swings, float elasticity);
    // In ever other directions, each up to `randomness` degrees off the opposite of the one before.
    static SwingWay Shake(Vec3 start, float strength, int swings, float randomness, std::uint32_t seed);

    Vec3 operator()(double part) const;

private:
    explicit SwingWay(Vec3 start) : start(start), turns{Vec3()} {}

    Vec3 start;
    std::vector<Vec3> turns;  // offsets where it turns round, the first and the last one zero
};

}  // namespace engine
