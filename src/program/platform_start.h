#pragma once

#include "program/options.h"

namespace program {

// Sets up the log, names the platform's modules and runs its start-up to the end. Needs the phone, the
// preferences and the scene.
void StartPlatform(const Options& options);

}  // namespace program
