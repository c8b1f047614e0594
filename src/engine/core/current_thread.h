#pragma once

#include <string>

namespace engine {

// For a log that must tell where a call came from: "4711, game", the thread's id and name.
std::string CurrentThread();

}  // namespace engine
