/*
 * Packs and unpacks gzip data in memory with zlib. Both directions set up a stream over the input,
 * let Pump drive it chunk by chunk and then end the stream to free zlib's state.
 */
#include "engine/core/encoding/gzip.h"

#include <array>
#include <new>

#define ZLIB_CONST
#include <zlib.h>

namespace engine {
namespace {

// The largest window, plus 16 for gzip's header and trailer.
constexpr int gzipWindowBits = MAX_WBITS + 16;

// The stream only points at the bytes, so they must outlive it. The zeroed fields make zlib use
// its own allocator.
z_stream StreamOver(std::string_view bytes) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<const Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    return stream;
}

std::optional<std::string> Pump(z_stream& stream, int (*step)(z_streamp, int), int flush, size_t sizeLimit) {
    std::string output;
    std::array<char, 16384> chunk;
    int status = Z_OK;
    // Z_OK means there is more to do. Input cut short ends in Z_BUF_ERROR, since a further step
    // makes no progress, and so gives nothing.
    while (status == Z_OK) {
        stream.next_out = reinterpret_cast<Bytef*>(chunk.data());
        stream.avail_out = chunk.size();
        status = step(&stream, flush);
        output.append(chunk.data(), chunk.size() - stream.avail_out);
        // Checked after each chunk, so the output exceeds the limit by at most 16384 bytes before
        // it is dropped.
        if (output.size() > sizeLimit) return std::nullopt;
    }
    if (status != Z_STREAM_END) return std::nullopt;
    return output;
}

}  // namespace

std::string Gzip(std::string_view bytes) {
    z_stream stream = StreamOver(bytes);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindowBits, 8, Z_DEFAULT_STRATEGY) !=
        Z_OK)
        throw std::bad_alloc();
    // With Z_FINISH, deflate returns Z_OK while it needs more room; npos means no limit.
    auto packed = Pump(stream, deflate, Z_FINISH, std::string::npos);
    deflateEnd(&stream);
    return std::move(packed).value();
}

std::optional<std::string> Gunzip(std::string_view packed, size_t sizeLimit) {
    z_stream stream = StreamOver(packed);
    if (inflateInit2(&stream, gzipWindowBits) != Z_OK) throw std::bad_alloc();
    auto bytes = Pump(stream, inflate, Z_NO_FLUSH, sizeLimit);
    inflateEnd(&stream);
    return bytes;
}

}  // namespace engine
