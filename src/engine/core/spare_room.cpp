/*
 * Holds disk space by means of a file with real blocks behind it, which Release deletes to free
 * them.
 */
#include "engine/core/spare_room.h"

#include <fcntl.h>
#include <unistd.h>

namespace engine {

// Several times what a player's preferences take.
static constexpr int spareSize = 256 * 1024;

static bool HasMoreRoom(const std::filesystem::path& file) {
    std::error_code unknown;
    const std::filesystem::space_info disk = space(file, unknown);
    // Some network disks don't tell.
    return unknown || disk.capacity == 0 || disk.available >= spareSize;
}

bool SpareRoom::Keep() const {
    std::error_code unknown;
    if (exists(file, unknown)) return HasMoreRoom(file);
    const int opened = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0644);
    if (opened < 0) return false;
    // Reserves the blocks themselves; merely setting the length could leave a sparse file that
    // holds no space.
    const bool isKept = posix_fallocate(opened, 0, spareSize) == 0;
    close(opened);
    // A file left behind here would pass for a full reserve at the next call.
    if (!isKept) unlink(file.c_str());
    return isKept && HasMoreRoom(file);
}

bool SpareRoom::Release() const {
    return unlink(file.c_str()) == 0;
}

}  // namespace engine
