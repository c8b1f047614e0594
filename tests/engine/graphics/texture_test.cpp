/*
 * Writes packed pixel files and loads them as textures, then writes into an empty texture
 * directly. Packed builds the bytes, Write stores them in the fixture's folder, and the texture
 * reads that file. The fixture also collects what is sent to the console, so that a damaged file
 * can be checked for one report and no pixels.
 */
#include "engine/graphics/texture.h"

#include "engine/core/console.h"
#include "support/folders.h"

#include <fstream>

#include <gmock/gmock.h>
#include <zstd.h>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// As the build writes it.
std::string Packed(std::uint32_t width, std::uint32_t height, const std::vector<std::uint32_t>& pixels) {
    // Eight bytes of width and height come first, then the compressed pixels at four bytes each.
    // The buffer starts at the largest size compression may need and is cut to the real one
    // afterwards.
    std::string bytes(8 + ZSTD_compressBound(pixels.size() * 4), '\0');
    std::memcpy(bytes.data(), &width, 4);
    std::memcpy(bytes.data() + 4, &height, 4);
    bytes.resize(8 + ZSTD_compress(bytes.data() + 8, bytes.size() - 8, pixels.data(), pixels.size() * 4, 1));
    return bytes;
}

class PackedTextureTest : public testing::Test {
protected:
    std::filesystem::path Write(const std::string& bytes) {
        const auto file = folder.Path() / "cherry.pixels";
        std::ofstream(file, std::ios::binary) << bytes;
        return file;
    }

    TemporaryFolder folder;
    std::vector<std::string> reports;
    // Declared after reports, so it is destroyed first and the callback does not outlive the list
    // it fills.
    Subscription listening =
        Console::Listen([this](ConsoleEntry, std::string_view text) { reports.emplace_back(text); });
};

TEST_F(PackedTextureTest, GivesItsPixelsInBothForms) {
    // Red, half of it, and nothing.
    const Texture texture(Write(Packed(3, 1, {0xffff0000, 0x80800000, 0})));
    EXPECT_EQ(texture.Width(), 3);
    EXPECT_EQ(texture.Height(), 1);
    EXPECT_EQ(texture.MultipliedPixels()[1], 0x80800000u);
    // The file holds colours already multiplied by alpha; dividing turns the red of 128 at alpha
    // 128 back into 255.
    EXPECT_THAT(texture.Pixels(), ElementsAre(255, 0, 0, 255, 255, 0, 0, 128, 0, 0, 0, 0));
    texture.Unload();
    EXPECT_FALSE(texture.IsLoaded());
    // Asking for pixels after Unload loads them again.
    EXPECT_EQ(texture.MultipliedPixels()[0], 0xffff0000u);
}

TEST_F(PackedTextureTest, NamesADamagedFileOnceAndShowsNothing) {
    const std::string whole = Packed(8, 8, std::vector<std::uint32_t>(64, 0xff123456));
    std::string torn = whole;
    torn[whole.size() - 3] ^= 0x55;
    // In turn: an empty file, a header one byte short, data cut off, one altered byte, a size that
    // needs 72 pixels where 64 are stored, and a size of 2^32 pixels, which would wrap to 0 in 32
    // bits.
    const std::string damaged[]{"",
                                whole.substr(0, 7),
                                whole.substr(0, whole.size() - 4),
                                torn,
                                Packed(9, 8, std::vector<std::uint32_t>(64)),
                                Packed(0x40000000, 4, std::vector<std::uint32_t>(4))};
    for (const std::string& bytes : damaged) {
        reports.clear();
        const Texture texture(Write(bytes));
        EXPECT_EQ(texture.MultipliedPixels(), nullptr);
        EXPECT_TRUE(texture.Pixels().empty());
        // Both forms were asked for above, yet the file is named only once.
        EXPECT_THAT(reports, ElementsAre(HasSubstr("cherry.pixels")));
    }
}

// Only what was written is multiplied when the texture is first drawn.
TEST(Texture, WhatIsWrittenBeforeAndAfterTheFirstDrawingShows) {
    Texture page(4, 4);
    const std::vector<std::uint8_t> dot{255, 255, 255, 128};
    page.Write({1, 1, 1, 1}, dot);
    page.Write({3, 2, 1, 1}, dot);
    // The first request, which multiplies both dots: 255 at alpha 128 becomes 128, or 0x80.
    EXPECT_EQ(page.MultipliedPixels()[1 * 4 + 1], 0x80808080u);
    EXPECT_EQ(page.MultipliedPixels()[2 * 4 + 3], 0x80808080u);
    EXPECT_EQ(page.MultipliedPixels()[0], 0u);
    // Written after that first request, so the multiplied pixels have to be brought up to date.
    page.Write({0, 0, 1, 1}, dot);
    EXPECT_EQ(page.MultipliedPixels()[0], 0x80808080u);
}

}  // namespace
}  // namespace engine
