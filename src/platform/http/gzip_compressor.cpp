/*
 * Wraps the engine's gzip functions so that a failure ends in an empty result and not in an
 * exception for the caller.
 */
#include "platform/http/gzip_compressor.h"

#include "engine/core/encoding/gzip.h"
#include "foundation/diagnostics/guard.h"
#include "platform/utilities/byte_order_mark.h"

#include <stdexcept>

namespace platform {

std::optional<std::string> GZipCompressor::Compress(std::string_view str) {
    return foundation::Guard("GZipCompressor.Compress", [&] { return std::optional(engine::Gzip(str)); });
}

std::optional<std::string> GZipCompressor::Decompress(std::string_view cmpData) {
    return foundation::Guard("GZipCompressor.Decompress", [&] {
        const std::optional<std::string> bytes = engine::Gunzip(cmpData);
        // Thrown only to reach the guard around it, which makes damaged input fail in the same way
        // as an error in decoding.
        if (!bytes) throw std::invalid_argument("the bytes are damaged, or no gzip");
        return std::optional(DecodeByMark(*bytes));
    });
}

}  // namespace platform
