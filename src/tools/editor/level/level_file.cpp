/*
 * Builds the paths of numbered level files and carries level text between the disk and a
 * controller. Reading and writing turn failures into exceptions that name the file.
 */
#include "tools/editor/level/level_file.h"

#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "tools/editor/level/edit_game_controller.h"

#include <stdexcept>

#include <fmt/format.h>

namespace tools::LevelFile {

std::filesystem::path FolderOf(const std::string& savePath) {
    // Joining paths drops the root when savePath is absolute, so such a folder is used as it
    // stands.
    return engine::Resources::Root() / savePath;
}

std::filesystem::path GetFilename(const std::string& savePath, int levelIndex) {
    return FolderOf(savePath) / fmt::format("{}.txt", levelIndex);
}

bool Exists(const std::filesystem::path& file) {
    std::error_code unreachable;
    // The overload with an error code doesn't throw; a place that can't be examined counts as
    // having no file.
    return std::filesystem::exists(file, unreachable);
}

void SaveLevelData(std::string_view text, const std::filesystem::path& file) {
    if (const std::error_code error = engine::ReplaceFile(file, text))
        throw std::runtime_error(fmt::format("{}: {}", file.string(), error.message()));
}

void SaveLevelToJsonFile(EditGameController& controller, const std::filesystem::path& file) {
    // The text is complete before the file is touched, so a level that can't be written as text
    // leaves the file alone.
    SaveLevelData(controller.ToText(), file);
}

std::unique_ptr<EditGameController> LoadLevelFromJsonFile(std::shared_ptr<const board::IGameInitializer> game,
                                                          const std::filesystem::path& file,
                                                          std::string* leftOut) {
    const std::optional<std::string> text = engine::ReadFile(file);
    if (!text) throw std::runtime_error(file.string() + " can't be read");
    return EditGameController::FromText(std::move(game), *text, leftOut);
}

}  // namespace tools::LevelFile
