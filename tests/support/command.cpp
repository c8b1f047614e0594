/*
 * Runs a shell line with its input and output kept as files in the given folder.
 */
#include "support/command.h"

#include "engine/core/files.h"
#include "support/folders.h"

#include <cstdlib>
#include <fstream>

#include <fmt/format.h>
#include <sys/wait.h>

CommandResult RunCommand(const std::filesystem::path& folder, const std::string& line,
                         const std::string& input) {
    std::ofstream(folder / "input") << input;
    // The parentheses make the redirections cover the whole line, even one of several commands. If
    // cd fails, none of it runs.
    const std::string whole = fmt::format("cd '{}' && PATH='{}':$PATH && ({}) <input >output 2>&1",
                                          folder.string(), BuildFolder().string(), line);
    const int status = std::system(whole.c_str());
    // A shell that didn't exit normally gives -1.
    return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, engine::ReadFile(folder / "output").value_or("")};
}
