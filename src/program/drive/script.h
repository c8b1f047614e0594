#pragma once

#include <functional>
#include <iosfwd>
#include <optional>
#include <string_view>

namespace program {

class Program;

// Calls into the game by a name, and gives the result if there is one. Throws a runtime_error when it fails.
using ScriptBridge = std::function<std::optional<bool>(std::string_view name)>;

// Drives the game by one command a line, and answers each with one line of JSON: see docs/driving.md.
void FollowScript(Program& program, std::istream& commands, std::ostream& answers,
                  const ScriptBridge& bridge = {});

}  // namespace program
