#pragma once

#include "clip.h"

// What the sounds of blockers are made of.
namespace sounds {

// A blast hits a dozen of them at once, which must not drown it.
constexpr double inCrowd = 0.65;

// Something baked gives way: a soft knock and a few dry ticks.
Clip Crunch(double pitch, int ticks, std::string_view note);
// Glass or china is touched.
Clip Clink(std::string_view note);
Clip Shatter();
// So many bubbles, each higher than the last.
Clip Bubbles(double pitch, int count);
// It is done and flies to the goals.
Clip Served(Clip clip, std::string_view first, std::string_view second);

}  // namespace sounds
