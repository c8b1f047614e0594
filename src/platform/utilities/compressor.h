#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace platform {

// Texts as gzip, in memory or from file to file. Every failure is thrown, and leaves the target as it was.
class Compressor {
public:
    static std::string CompressFromString(std::string_view text);
    // Refuses what would unpack to more than 64 MB.
    static std::string DecompressFromBytes(std::string_view bytes);

    static void CompressFile(const std::filesystem::path& source, const std::filesystem::path& target);
    static void DecompressFile(const std::filesystem::path& source, const std::filesystem::path& target);
};

}  // namespace platform
