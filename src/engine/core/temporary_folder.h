#pragma once

#include <filesystem>

namespace engine {

// A new, empty folder that is removed with this object. Throws when none can be made.
class TemporaryFolder {
public:
    TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const std::filesystem::path& Path() const { return path; }

private:
    std::filesystem::path path;
};

}  // namespace engine
