/*
 * Gives the progress of a movement for a share of its time, and finds easings by name. Easing::At
 * limits the time to 0 to 1 and prefers a curve if there is one; otherwise it splits the number of
 * the ease into a family and a side. Sided then builds each side from the In form alone.
 */
#include "engine/motion/ease.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <utility>

namespace engine {
namespace {

constexpr double pi = std::numbers::pi;

// The `In` form of every family. `Out` is its mirror image, `InOut` one after the other at half the size.
enum class Family { Sine, Quad, Cubic, Quart, Expo, Circ, Back, Elastic, Bounce };
enum class Side { In, Out, InOut };

double Bounce(double t) {
    // Seen from the end: a ball that falls from full height and comes back three times, always lower.
    const double u = 1 - t;
    // The square of 2.75, so the first fall reaches the ground exactly at u = part.
    constexpr double fall = 7.5625;
    constexpr double part = 1 / 2.75;
    const auto hop = [&](double middle, double height) {
        return 1 - (fall * (u - middle) * (u - middle) + height);
    };
    if (u < part) return 1 - fall * u * u;
    if (u < 2 * part) return hop(1.5 * part, 0.75);
    if (u < 2.5 * part) return hop(2.25 * part, 0.9375);
    return hop(2.625 * part, 0.984375);
}

double Elastic(double t, double amplitude, double period) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    if (period <= 0) period = 0.3;
    // Chosen so that the wave is exactly 1 at t = 1. An amplitude below 1 is treated as 1, for
    // which both forms give a quarter of the period.
    const double shift = amplitude < 1 ? period / 4 : period / (2 * pi) * std::asin(1 / amplitude);
    amplitude = std::max(amplitude, 1.0);
    return -amplitude * std::pow(2, 10 * (t - 1)) * std::sin((t - 1 - shift) * 2 * pi / period);
}

double In(Family family, double t, double overshoot, double period) {
    switch (family) {
        case Family::Sine:
            return 1 - std::cos(t * pi / 2);
        case Family::Quad:
            return t * t;
        case Family::Cubic:
            return t * t * t;
        case Family::Quart:
            return t * t * t * t;
        case Family::Expo:
            // The power alone would begin at 1/1024 instead of 0.
            return t <= 0 ? 0 : std::pow(2, 10 * (t - 1));
        case Family::Circ:
            return 1 - std::sqrt(1 - t * t);
        case Family::Back:
            return t * t * ((overshoot + 1) * t - overshoot);
        case Family::Elastic:
            return Elastic(t, overshoot, period);
        case Family::Bounce:
            return Bounce(t);
    }
    return t;
}

double Sided(Family family, Side side, double t, double overshoot, double period) {
    const auto in = [&](double time) { return In(family, time, overshoot, period); };
    if (side == Side::In) return in(t);
    if (side == Side::Out) return 1 - in(1 - t);
    // The lambda holds the overshoot by reference, so it uses the greater one.
    if (family == Family::Back) overshoot *= 1.525;
    // For Quad, 0.25 gives 0.5 * 0.5 / 2 = 0.125, and 0.75 its mirror image 0.875.
    return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

// In the order of Ease, as EaseFromName casts the index.
constexpr std::array names = {
    "Linear",    "InSine",    "OutSine",    "InOutSine",    "InQuad",    "OutQuad",    "InOutQuad",
    "InCubic",   "OutCubic",  "InOutCubic", "InQuart",      "OutQuart",  "InOutQuart", "InExpo",
    "OutExpo",   "InOutExpo", "InCirc",     "OutCirc",      "InOutCirc", "InBack",     "OutBack",
    "InOutBack", "InElastic", "OutElastic", "InOutElastic", "InBounce",  "OutBounce",  "InOutBounce"};

}  // namespace

std::optional<Ease> EaseFromName(std::string_view name) {
    const auto found = std::ranges::find(names, name);
    if (found == names.end()) return std::nullopt;
    return static_cast<Ease>(found - names.begin());
}

double Easing::At(double time) const {
    const double t = std::clamp(time, 0.0, 1.0);
    if (curve) return curve->At(t);
    if (ease == Ease::Linear) return t;
    // Linear is 0 and belongs to no family. InOutQuad is 6, so index 5: 5 / 3 is Quad and 5 % 3 is
    // InOut.
    const int index = static_cast<int>(ease) - 1;
    return Sided(static_cast<Family>(index / 3), static_cast<Side>(index % 3), t, overshoot, period);
}

}  // namespace engine
