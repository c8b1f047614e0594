#pragma once

#include <filesystem>

// Where tests find the project's files, and where they may write.
std::filesystem::path SourceFolder();
std::filesystem::path BuildFolder();

// A new, empty folder that is removed with this object.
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
