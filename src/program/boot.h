#pragma once

#include "program/options.h"

namespace program {

// The moments of the composition root, with what the options add to them. It runs no frame. Needs the phone,
// the preferences and the scene.
void Boot(const Options& options);

}  // namespace program
