/*
 * Packs and unpacks text as gzip. The file methods read the whole source into memory, convert it
 * and write the target last, so a failure on the way never touches the target. Unpack serves both
 * the bytes and the files.
 */
#include "platform/utilities/compressor.h"

#include "engine/core/encoding/gzip.h"
#include "engine/core/files.h"
#include "platform/utilities/byte_order_mark.h"

#include <stdexcept>

namespace platform {
namespace {

using std::filesystem::filesystem_error;
using std::filesystem::path;

std::string ReadSource(const path& source) {
    if (auto content = engine::ReadFile(source)) return std::move(*content);
    // ReadFile gives no reason for a failure, so a missing file is told from an unreadable one
    // afterwards.
    const std::errc why = exists(source) ? std::errc::io_error : std::errc::no_such_file_or_directory;
    throw filesystem_error("cannot read", source, std::make_error_code(why));
}

void WriteTarget(const path& target, std::string_view content) {
    if (const std::error_code error = engine::ReplaceFile(target, content))
        throw filesystem_error("cannot write", target, error);
}

// The origin only names the source in the error message.
std::string Unpack(std::string_view bytes, const std::string& origin) {
    const std::optional<std::string> unpacked = engine::Gunzip(bytes);
    if (!unpacked) throw std::invalid_argument(origin + ": no gzip, damaged, or too large when unpacked");
    return DecodeByMark(*unpacked);
}

}  // namespace

std::string Compressor::CompressFromString(std::string_view text) {
    return engine::Gzip(text);
}

std::string Compressor::DecompressFromBytes(std::string_view bytes) {
    return Unpack(bytes, "the bytes");
}

// The source is decoded before packing, so a UTF-16 file with a mark is packed as UTF-8 without
// one, not byte for byte.
void Compressor::CompressFile(const path& source, const path& target) {
    WriteTarget(target, CompressFromString(DecodeByMark(ReadSource(source))));
}

void Compressor::DecompressFile(const path& source, const path& target) {
    WriteTarget(target, Unpack(ReadSource(source), source.string()));
}

}  // namespace platform
