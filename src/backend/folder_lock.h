#pragma once

#include <filesystem>

namespace backend {

// A back end's folder may be a running server's and, at the same moment, several operators'. Whoever reads a
// state in order to change it must have his turn until he has saved it, or one of them undoes what another
// has done. It isn't for threads: one at a time may use it.
class FolderLock {
public:
    // Without a folder every turn comes at once.
    explicit FolderLock(std::filesystem::path folder) : folder(std::move(folder)) {}

    // Waits for its turn, unless this process has it already. It ends with the process too, however that
    // ends.
    class [[nodiscard]] Turn {
    public:
        explicit Turn(FolderLock& lock);
        Turn(const Turn&) = delete;
        Turn& operator=(const Turn&) = delete;
        ~Turn();

    private:
        FolderLock& lock;
    };

private:
    std::filesystem::path folder;
    int turns = 0;
    int file = -1;
};

}  // namespace backend
