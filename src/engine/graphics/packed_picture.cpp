/*
 * Turns bytes into a picture: width and height of four bytes each, then the pixels as a zstd
 * frame. Sizes are checked before memory is taken for them, and the unpacked size is compared both
 * before and after unpacking, so damaged bytes end in a std::runtime_error.
 */
#include "engine/graphics/packed_picture.h"

#include <stdexcept>

#include <zstd.h>

namespace engine {
namespace {

constexpr size_t headerSize = 8;
// Larger than any screen. Damaged bytes may claim gigabytes.
constexpr std::uint32_t longestSide = 8192;

// Low byte first on any machine: 01 02 00 00 gives 513. The caller makes sure that four bytes lie
// there.
std::uint32_t NumberAt(std::string_view bytes, size_t place) {
    std::uint32_t number = 0;
    for (size_t i = 0; i < 4; ++i)
        number |= std::uint32_t{static_cast<unsigned char>(bytes[place + i])} << (8 * i);
    return number;
}

}  // namespace

PackedPicture PackedPicture::Unpack(std::string_view bytes) {
    if (bytes.size() < headerSize) throw std::runtime_error("the picture is cut short");
    const std::uint32_t width = NumberAt(bytes, 0), height = NumberAt(bytes, 4);
    if (width == 0 || height == 0 || width > longestSide || height > longestSide)
        throw std::runtime_error("the picture has no sensible size");

    const size_t count = size_t{width} * height, size = count * sizeof(std::uint32_t);
    bytes.remove_prefix(headerSize);
    // A frame that doesn't state its size fails here too: zstd's answers for that lie near 2^64,
    // while `size` is at most 8192 * 8192 * 4.
    if (ZSTD_getFrameContentSize(bytes.data(), bytes.size()) != size)
        throw std::runtime_error("the picture's pixels don't fill its size");
    PackedPicture picture{static_cast<int>(width), static_cast<int>(height), NewPixels(count)};
    // Making one takes longer than unpacking an icon.
    thread_local const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> context(ZSTD_createDCtx(),
                                                                                    ZSTD_freeDCtx);
    if (ZSTD_decompressDCtx(context.get(), picture.pixels.get(), size, bytes.data(), bytes.size()) != size)
        throw std::runtime_error("the picture's pixels are damaged");
    return picture;
}

}  // namespace engine
