#pragma once

#include <filesystem>
#include <memory>
#include <string>

namespace board {
class IGameInitializer;
}

namespace tools {

class EditGameController;

// Levels as the editor keeps them: FOLDER/N.txt. What fails throws, with the reason.
namespace LevelFile {

// A relative folder lies among the game's assets, where the build links the folders of the data sets to the
// project's sources.
std::filesystem::path FolderOf(const std::string& savePath);
std::filesystem::path GetFilename(const std::string& savePath, int levelIndex);
bool Exists(const std::filesystem::path& file);

// Whole or not at all.
void SaveLevelData(std::string_view text, const std::filesystem::path& file);
void SaveLevelToJsonFile(EditGameController& controller, const std::filesystem::path& file);
// As EditGameController::FromText.
std::unique_ptr<EditGameController> LoadLevelFromJsonFile(std::shared_ptr<const board::IGameInitializer> game,
                                                          const std::filesystem::path& file,
                                                          std::string* leftOut = nullptr);

}  // namespace LevelFile

class ILevelExporter {
public:
    virtual ~ILevelExporter() = default;
    // Starts it, and tells how it went when it has ended.
    virtual void Export(const std::string& folder) = 0;
};

}  // namespace tools
