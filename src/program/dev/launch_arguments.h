#pragma once

#include <string_view>

namespace program {

class Program;
struct TesterOptions;

// Takes one argument of a test harness, such as Levels=1-3. False for a word that nobody knows.
bool ReadLaunchArgument(std::string_view argument, TesterOptions& options);
// False when the arguments ask for nothing. An unattended run ends within the call, and throws if it failed.
bool FollowLaunchArguments(Program& program, const TesterOptions& options);

}  // namespace program
