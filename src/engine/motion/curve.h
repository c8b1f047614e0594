#pragma once

#include <vector>

namespace engine {

// A smooth curve through keys, for tuning values that designers draw. Before the first key and after the last
// it keeps their values. A tangent is the slope with which the curve reaches or leaves a key.
class Curve {
public:
    struct Key {
        double time = 0;
        double value = 0;
        double inTangent = 0;
        double outTangent = 0;
    };

    Curve() = default;
    // The keys in order of time.
    explicit Curve(std::vector<Key> keys);

    double At(double time) const;
    const std::vector<Key>& Keys() const { return keys; }

private:
    std::vector<Key> keys;
};

}  // namespace engine
