#pragma once

#include <iosfwd>

namespace program {

class Program;

// Drives the game by one command a line, and answers each with one line of JSON: see docs/driving.md.
void FollowScript(Program& program, std::istream& commands, std::ostream& answers);

}  // namespace program
