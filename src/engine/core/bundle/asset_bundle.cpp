/*
 * Packs assets into one string, and reads them back from a file or from memory through the same
 * kind of stream. Opening measures the stream and runs ReadIndex, which checks the index and works
 * out where each asset lies. Read then fetches the bytes of one asset and compares their checksum.
 * Both go through ReadBytes, which keeps within the measured length.
 */
#include "engine/core/bundle/asset_bundle.h"

#include <fstream>
#include <limits>
#include <sstream>

#include <fmt/format.h>
#include <zlib.h>

// Numbers have four bytes, the lowest first.
//
//     "BLB1", the index's size, its checksum
//     the index; for each asset: the length of its path, the path, its size, its checksum
//     the assets, in that order, up to the file's end

namespace engine {
namespace {

constexpr std::string_view bundleMark = "BLB1";
constexpr size_t numberSize = 4;
constexpr size_t headSize = bundleMark.size() + 2 * numberSize;

uint32_t ChecksumOf(std::string_view bytes) {
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

void PutNumber(std::string& bytes, size_t number) {
    if (number > std::numeric_limits<uint32_t>::max())
        throw BundleError("an asset is too large for a bundle");
    // 258 becomes the bytes 2, 1, 0, 0.
    for (size_t i = 0; i < numberSize; ++i)
        bytes += static_cast<char>(number >> 8 * i);
}

// Takes the number off the front of the view. The caller makes sure that four bytes are there, as
// nothing is checked here.
uint32_t TakeNumber(std::string_view& bytes) {
    uint32_t number = 0;
    // By way of uint8_t, since a char may be signed, and a byte from 128 up would then fill the
    // higher bits with ones.
    for (size_t i = 0; i < numberSize; ++i)
        number |= uint32_t{static_cast<uint8_t>(bytes[i])} << 8 * i;
    bytes.remove_prefix(numberSize);
    return number;
}

}  // namespace

std::shared_ptr<AssetBundle> AssetBundle::LoadFromFile(const std::filesystem::path& file) {
    auto source = std::make_unique<std::ifstream>(file, std::ios::binary);
    std::error_code ignored;
    // A directory can open as a stream too, so the kind of file is asked for. With an error code
    // the question answers false instead of throwing.
    if (!*source || !std::filesystem::is_regular_file(file, ignored))
        throw BundleError(fmt::format("{}: cannot be opened", file.string()));
    // The constructor is private, which make_shared could not reach.
    return std::shared_ptr<AssetBundle>(new AssetBundle(std::move(source), file.string()));
}

std::shared_ptr<AssetBundle> AssetBundle::LoadFromMemory(std::string bytes, std::string origin) {
    return std::shared_ptr<AssetBundle>(
        new AssetBundle(std::make_unique<std::istringstream>(std::move(bytes)), std::move(origin)));
}

std::string AssetBundle::Pack(const Contents& assets) {
    std::string index;
    for (const auto& [path, bytes] : assets) {
        PutNumber(index, path.size());
        index += path;
        PutNumber(index, bytes.size());
        PutNumber(index, ChecksumOf(bytes));
    }
    std::string bundle(bundleMark);
    PutNumber(bundle, index.size());
    PutNumber(bundle, ChecksumOf(index));
    bundle += index;
    // The map gives the same order as in the loop above. That matters because no offsets are
    // stored: ReadIndex adds up the sizes. A single asset "a" of 3 bytes has an index of 13,
    // begins at byte 25 and ends the bundle at 28.
    for (const auto& [path, bytes] : assets)
        bundle += bytes;
    return bundle;
}

AssetBundle::AssetBundle(std::unique_ptr<std::istream> opened, std::string origin)
    : source(std::move(opened)), origin(std::move(origin)) {
    // tellg gives -1 when it fails. That counts as an empty file, and reading the head then fails.
    length = static_cast<uint64_t>(std::max<std::streamoff>(0, source->seekg(0, std::ios::end).tellg()));
    ReadIndex();
}

AssetBundle::~AssetBundle() = default;

void AssetBundle::ReadIndex() {
    const std::string head = ReadBytes(0, headSize, "the head");
    if (!head.starts_with(bundleMark)) Fail(0, "this is no bundle");
    std::string_view rest = std::string_view(head).substr(bundleMark.size());
    // The size comes off `rest` here and the checksum on the next line, in the order in which Pack
    // put them.
    const std::string entries = ReadBytes(headSize, TakeNumber(rest), "the index");
    if (ChecksumOf(entries) != TakeNumber(rest)) Fail(headSize, "the index is damaged");

    uint64_t offset = headSize + entries.size();
    for (rest = entries; !rest.empty();) {
        const uint64_t place = headSize + entries.size() - rest.size();
        // Three numbers are the least that an entry has. This also keeps the subtraction below
        // from wrapping round, since 8 bytes are left after the path's length.
        if (rest.size() < 3 * numberSize) Fail(place, "the index ends within an entry");
        const uint32_t pathLength = TakeNumber(rest);
        if (pathLength > rest.size() - 2 * numberSize) Fail(place, "a path reaches past the index");
        const std::string_view path = rest.substr(0, pathLength);
        rest.remove_prefix(pathLength);
        // Braces evaluate from left to right, so the size is taken before the checksum, as in the
        // file.
        const Entry entry{.offset = offset, .size = TakeNumber(rest), .checksum = TakeNumber(rest)};
        if (!index.emplace(path, entry).second) Fail(place, "a path is listed twice");
        offset += entry.size;
    }
    // The sizes must add up to the very end. A file cut short or with something appended is
    // refused, and every entry is known to lie within it.
    if (offset != length) Fail(std::min(offset, length), fmt::format("expected {} bytes in all", offset));
}

std::vector<std::string> AssetBundle::Paths() const {
    std::vector<std::string> paths;
    for (const auto& [path, entry] : index)
        paths.push_back(path);
    return paths;
}

std::optional<std::string> AssetBundle::Read(std::string_view path) const {
    const auto found = index.find(path);
    if (found == index.end()) return std::nullopt;
    const Entry& entry = found->second;
    std::string bytes = ReadBytes(entry.offset, entry.size, path);
    if (ChecksumOf(bytes) != entry.checksum) Fail(entry.offset, fmt::format("{} is damaged", path));
    return bytes;
}

// Reads each asset into memory and drops it again; the first damaged one throws.
void AssetBundle::Verify() const {
    for (const auto& [path, entry] : index)
        Read(path);
}

std::string AssetBundle::ReadBytes(uint64_t offset, uint64_t size, std::string_view what) const {
    // Before the string is made, so that an invented size cannot ask for more memory than the file
    // has bytes.
    if (offset + size > length) Fail(offset, fmt::format("{} reaches past the end", what));
    std::string bytes(size, '\0');
    // All readers share the stream's one position, so moving it and reading belong under the same
    // lock.
    const std::lock_guard lock(reading);
    // A read that failed earlier leaves its error flags set, and this one would fail with them.
    source->clear();
    source->seekg(static_cast<std::streamoff>(offset));
    if (!source->read(bytes.data(), std::ssize(bytes))) Fail(offset, fmt::format("{} cannot be read", what));
    return bytes;
}

void AssetBundle::Fail(uint64_t offset, std::string_view problem) const {
    throw BundleError(fmt::format("{}, byte {}: {}", origin, offset, problem));
}

}  // namespace engine
