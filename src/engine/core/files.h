#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>

namespace engine {

// The whole file, or nothing when there is none or it cannot be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

enum class FileReaders { Anyone, Owner };

// Puts the content in the file's place in one step: whatever happens meanwhile, the file holds either the old
// content or the new one, whole. Makes missing folders.
[[nodiscard]] std::error_code ReplaceFile(const std::filesystem::path& path, std::string_view content,
                                          FileReaders readers = FileReaders::Anyone);

// Where the game keeps what it writes on the device. The program sets it when it starts; until then, and in
// tests, it is a folder for temporary files.
const std::filesystem::path& DataFolder();
void SetDataFolder(std::filesystem::path folder);

}  // namespace engine
