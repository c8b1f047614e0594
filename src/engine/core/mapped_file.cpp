/*
 * Maps a regular file into memory for reading and unmaps it in the destructor; a failure on the
 * way leaves bytes empty, which also tells the destructor that there is nothing to unmap.
 */
#include "engine/core/mapped_file.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

MappedFile::MappedFile(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return;
    struct stat facts {};
    if (fstat(file, &facts) == 0 && S_ISREG(facts.st_mode) && facts.st_size > 0) {
        const auto size = static_cast<size_t>(facts.st_size);
        void* const place = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
        if (place != MAP_FAILED) bytes = {static_cast<const char*>(place), size};
    }
    // A mapping stays valid without its descriptor, so this is right whether mmap worked or not.
    close(file);
}

MappedFile::~MappedFile() {
    if (!bytes.empty()) munmap(const_cast<char*>(bytes.data()), bytes.size());
}

}  // namespace engine
