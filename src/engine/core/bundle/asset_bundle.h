#pragma once

#include <cstdint>
#include <filesystem>
#include <iosfwd>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Names the file and the place.
class BundleError : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

// Many assets in one file: an index of their paths, then their bytes. It may come from a stranger, so every
// part has a checksum. Opening reads only the index, and an open bundle goes on reading the file that it
// opened even when another takes its place. What is read from it belongs to the reader. Any thread may read.
class AssetBundle {
public:
    using Contents = std::map<std::string, std::string>;

    // Both throw BundleError.
    static std::shared_ptr<AssetBundle> LoadFromFile(const std::filesystem::path& file);
    static std::shared_ptr<AssetBundle> LoadFromMemory(std::string bytes, std::string origin);
    // The bytes of a bundle with these assets.
    static std::string Pack(const Contents& assets);

    ~AssetBundle();

    std::vector<std::string> Paths() const;
    // None when it has no such asset. Throws BundleError when that is damaged.
    std::optional<std::string> Read(std::string_view path) const;
    // Throws BundleError unless every asset is whole.
    void Verify() const;

private:
    struct Entry {
        uint64_t offset;
        uint32_t size;
        uint32_t checksum;
    };

    AssetBundle(std::unique_ptr<std::istream> source, std::string origin);
    void ReadIndex();
    std::string ReadBytes(uint64_t offset, uint64_t size, std::string_view what) const;
    [[noreturn]] void Fail(uint64_t offset, std::string_view problem) const;

    std::unique_ptr<std::istream> source;
    mutable std::mutex reading;
    std::string origin;
    uint64_t length = 0;
    std::map<std::string, Entry, std::less<>> index;
};

}  // namespace engine
