#pragma once

#include <filesystem>

namespace engine {

// Keeps a folder to one program: of two that write whole files there, each would undo what the other did.
// Makes the folder if need be.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

    // Another program has it.
    bool IsRefused() const { return isRefused; }

private:
    int opened;
    bool isRefused;
};

}  // namespace engine
