#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace tools {

class EditGameController;

// The file that a level belongs to, from the moment it is opened until another level is.
class OpenLevelFile {
public:
    OpenLevelFile() = default;
    explicit OpenLevelFile(std::filesystem::path file);

    const std::filesystem::path& Path() const { return path; }
    // For the designer: where it really lies, without links.
    std::string Name() const;
    // Its folder and name only.
    std::string ShortName() const;

    // Throws, with the reason, when it fails, and once when somebody else has written the file meanwhile.
    void Save(EditGameController& level);

private:
    std::filesystem::path path;
    std::optional<std::string> lastSeen;  // none while there is no file
};

}  // namespace tools
