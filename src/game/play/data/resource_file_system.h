#pragma once

#include "foundation/settings/json_file_system.h"

namespace game {

// Documents ship with the game, in a folder for each data set, and can't be written. Contexts are the
// player's, and lie in the preferences.
class ResourceFileSystem final : public foundation::IJsonFileSystem {
public:
    // Unless another store is installed.
    static void InstallAsDefault();
    static void SetSubPath(std::string subPath);

    // Empty, with a warning, when it is missing.
    std::string Read(const std::string& name) override;
    void Write(const std::string& name, const std::string& content) override;
    std::string LoadContext(const std::string& key) override;
    void SaveContext(const std::string& key, const std::string& content) override;
};

}  // namespace game
