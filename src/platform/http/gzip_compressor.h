#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Packs the texts of requests. Both give nothing, and warn, when they fail.
class GZipCompressor {
public:
    static std::optional<std::string> Compress(std::string_view str);
    // Reads UTF-8, or the encoding that a byte-order mark names.
    static std::optional<std::string> Decompress(std::string_view cmpData);
};

}  // namespace platform
