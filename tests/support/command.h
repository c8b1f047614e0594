#pragma once

#include <filesystem>
#include <string>

struct CommandResult {
    int status = 0;
    std::string output;  // with what it has complained of
};

// Runs a line of the shell in that folder. The build's programs are on its path.
CommandResult RunCommand(const std::filesystem::path& folder, const std::string& line,
                         const std::string& input = "");
