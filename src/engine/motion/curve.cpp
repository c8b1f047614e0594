/*
 * Evaluates a curve piece by piece, each a cubic between two neighbouring keys.
 */
#include "engine/motion/curve.h"

#include <algorithm>
#include <cassert>

namespace engine {

Curve::Curve(std::vector<Key> keys) : keys(std::move(keys)) {
    assert(std::ranges::is_sorted(this->keys, {}, &Key::time));
}

double Curve::At(double time) const {
    if (keys.empty()) return 0;
    const auto right = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (right == keys.begin()) return keys.front().value;
    if (right == keys.end()) return keys.back().value;
    const Key& from = right[-1];
    const Key& to = *right;
    const double width = to.time - from.time;
    const double t = (time - from.time) / width;
    const double t2 = t * t;
    const double t3 = t2 * t;
    // Tangents are slopes over time while t runs from 0 to 1, hence the width. With flat tangents,
    // keys of 0 at time 0 and 10 at time 2 give 5 at time 1.
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * width * from.outTangent +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * width * to.inTangent;
}

}  // namespace engine
