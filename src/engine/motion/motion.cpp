/*
 * Keeps a list of awake objects and moves them once in each animation phase, until they report
 * that they are at rest. Motions nest: each remembers the one before it and makes that current
 * again when it is destroyed, so they must go in reverse order.
 */
#include "engine/motion/motion.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {
Motion* currentMotion = nullptr;
}

void Animated::Wake() {
    if (home) return;
    home = &Motion::Current();
    home->awake.push_back(this);
}

void Animated::Sleep() {
    // Emptied, not erased, since Advance may be walking the list by index.
    if (home) std::ranges::replace(home->awake, this, nullptr);
    home = nullptr;
}

Motion::Motion(const std::filesystem::path& assets) : Motion() {
    animations.AddFolder(assets / "animations");
    effects.AddFolder(assets / "effects");
}

Motion::~Motion() {
    for (Animated* animated : awake) {
        if (animated) animated->home = nullptr;
    }
    currentMotion = outer;
}

Motion* Motion::MakeCurrent() {
    return std::exchange(currentMotion, this);
}

Motion& Motion::Current() {
    if (!currentMotion) throw std::logic_error("nothing can move: there is no Motion object");
    return *currentMotion;
}

void Motion::Advance() {
    const double seconds = FrameLoop::Current().DeltaTime();
    // Objects woken during the phase are added behind this count and wait for the next one.
    const size_t count = awake.size();
    for (size_t i = 0; i < count; ++i) {
        Animated* animated = awake[i];
        if (animated && !animated->Advance(seconds)) animated->Sleep();
    }
    std::erase(awake, nullptr);
}

}  // namespace engine
