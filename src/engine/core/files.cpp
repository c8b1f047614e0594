/*
 * Reads whole files, replaces them in one step and keeps the path of the data folder. ReplaceFile
 * writes to a neighbouring file through WriteThrough, renames it over the old one and then tells
 * the listeners of FileReplacements. Errors come back as values: an error code from writing,
 * nullopt from reading.
 */
#include "engine/core/files.h"

#include "engine/core/file_replacements.h"

#include <array>
#include <cerrno>
#include <fstream>

#include <fcntl.h>
#include <unistd.h>

namespace engine {
namespace {

// Must come straight after the failed call, before another one changes errno.
std::error_code LastError() {
    return {errno, std::generic_category()};
}

// Returns when the content is on the disk, not only on its way.
std::error_code WriteThrough(const std::filesystem::path& path, std::string_view content,
                             FileReaders readers) {
    // One that a crash has left behind would keep its mode.
    if (readers == FileReaders::Owner) unlink(path.c_str());
    // The mode counts only when the call creates the file, which is why an old one is removed
    // above for the owner's files.
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC,
                          readers == FileReaders::Owner ? 0600 : 0644);
    if (file < 0) return LastError();
    std::error_code error;
    // One write may take only part of the content, so the loop goes on with the rest. A signal
    // that interrupts it is no error.
    while (!content.empty() && !error) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written >= 0) {
            content.remove_prefix(static_cast<size_t>(written));
        } else if (errno != EINTR) {
            error = LastError();
        }
    }
    if (!error && fsync(file) != 0) error = LastError();
    // Closes the file even after an error, but keeps the first error, which tells the cause.
    if (close(file) != 0 && !error) error = LastError();
    return error;
}

std::filesystem::path& CurrentDataFolder() {
    // A program that sets its own folder must start without one for temporary files too.
    static std::error_code hasNone;
    static std::filesystem::path folder = std::filesystem::temp_directory_path(hasNone) / "blast";
    return folder;
}

}  // namespace

const std::filesystem::path& DataFolder() {
    return CurrentDataFolder();
}

void SetDataFolder(std::filesystem::path folder) {
    CurrentDataFolder() = std::move(folder);
}

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::string content;
    std::error_code unknownSize;
    const auto size = std::filesystem::file_size(path, unknownSize);
    // The size only saves reallocations; the loop reads to the end whatever it says.
    if (!unknownSize) content.reserve(size);
    std::array<char, 16384> block;
    while (file) {
        file.read(block.data(), block.size());
        // The last read usually falls short and sets the fail bit, yet its bytes count, so they
        // are added before the loop tests the stream.
        content.append(block.data(), static_cast<size_t>(file.gcount()));
    }
    // Reaching the end also sets the fail bit, so only the bad bit tells of a broken read.
    if (file.bad()) return std::nullopt;
    return content;
}

std::error_code ReplaceFile(const std::filesystem::path& path, std::string_view content,
                            FileReaders readers) {
    std::error_code error;
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), error);
    if (error) return error;
    // It lies in the same folder, because a rename replaces a file in one step only within one
    // file system.
    std::filesystem::path fresh = path;
    fresh += ".new";
    error = WriteThrough(fresh, content, readers);
    if (!error) std::filesystem::rename(fresh, path, error);
    if (error) {
        // A code of its own, so that a successful removal doesn't wipe out the error to be
        // returned.
        std::error_code ignored;
        std::filesystem::remove(fresh, ignored);
        return error;
    }
    FileReplacements().Call(path);
    return {};
}

Listeners<const std::filesystem::path&>& FileReplacements() {
    static Listeners<const std::filesystem::path&> listeners;
    return listeners;
}

}  // namespace engine
