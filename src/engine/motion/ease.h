#pragma once

#include "engine/motion/curve.h"

#include <memory>
#include <optional>
#include <string_view>

namespace engine {

// How a motion spreads its way over its time.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
};

// By its name in data, exactly as above; none for a name that there is not.
std::optional<Ease> EaseFromName(std::string_view name);

// An ease with its numbers: how far the Back eases overshoot; how wide the Elastic ones swing, and how long
// one swing takes as a part of the whole time. Or a curve from (0, 0) to (1, 1) in its place.
class Easing {
public:
    static constexpr double usualOvershoot = 1.70158;

    Easing(Ease ease = Ease::OutQuad, double overshoot = usualOvershoot, double period = 0)
        : ease(ease), overshoot(overshoot), period(period) {}
    explicit Easing(Curve curve) : curve(std::make_shared<const Curve>(std::move(curve))) {}

    // Which part of the way is done after that part of the time.
    double At(double time) const;

private:
    Ease ease = Ease::Linear;
    double overshoot = usualOvershoot;
    double period = 0;
    std::shared_ptr<const Curve> curve;
};

}  // namespace engine
