#pragma once

#include "engine/core/tasks/task.h"

#include <filesystem>
#include <optional>
#include <string>

namespace engine {

// What the game ships with, found by name below one folder: `assets` beside the program, unless a test or a
// tool sets another.
class Resources {
public:
    static const std::filesystem::path& Root();
    // An empty path stands for the usual folder.
    static void SetRoot(std::filesystem::path root);

    // Text assets lie under `tables` and are asked for without extension: "Kestrune/Configuration/default".
    static std::optional<std::string> LoadText(const std::string& name);
    // The same, in the next frame.
    static Task<std::optional<std::string>> LoadTextAsync(std::string name);
};

}  // namespace engine
