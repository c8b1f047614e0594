#include "engine/core/folder_lock.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace engine {

// What can't be made or locked at all, as on some network disks, is left to whoever writes there.
FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    create_directories(folder, ignored);
    opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    isRefused = opened >= 0 && flock(opened, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (opened >= 0) close(opened);
}

}  // namespace engine
