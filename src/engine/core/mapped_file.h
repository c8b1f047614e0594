#pragma once

#include <filesystem>
#include <string_view>
#include <utility>

namespace engine {

// A large file's bytes without the time and the memory that reading takes: the system fetches what is looked
// at. For files that nobody writes while the program runs.
class MappedFile {
public:
    // Empty when there is none or it can't be read.
    explicit MappedFile(const std::filesystem::path& path);
    MappedFile() = default;
    MappedFile(MappedFile&& other) noexcept : bytes(std::exchange(other.bytes, {})) {}
    MappedFile& operator=(MappedFile&& other) noexcept {
        std::swap(bytes, other.bytes);
        return *this;
    }
    ~MappedFile();

    // Valid as long as this.
    std::string_view Bytes() const { return bytes; }

private:
    std::string_view bytes;
};

}  // namespace engine
