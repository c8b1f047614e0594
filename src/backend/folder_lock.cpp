#include "backend/folder_lock.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace backend {

FolderLock::Turn::Turn(FolderLock& lock) : lock(lock) {
    if (lock.turns++ > 0 || lock.folder.empty()) return;
    // One that isn't there yet holds nothing that others could change.
    lock.file = open(lock.folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    while (lock.file >= 0 && flock(lock.file, LOCK_EX) != 0 && errno == EINTR) {
    }
}

FolderLock::Turn::~Turn() {
    if (--lock.turns > 0 || lock.file < 0) return;
    close(lock.file);
    lock.file = -1;
}

}  // namespace backend
