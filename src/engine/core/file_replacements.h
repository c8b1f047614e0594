#pragma once

#include "engine/core/listeners.h"

#include <filesystem>

namespace engine {

// Told, on the writer's thread, of each file that ReplaceFile has just put in place. Between two of these the
// disk holds what a kill would leave behind.
Listeners<const std::filesystem::path&>& FileReplacements();

}  // namespace engine
