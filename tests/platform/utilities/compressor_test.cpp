/*
 * Checks that compressed texts and files come back as they were, and that a failed operation
 * leaves an existing target file untouched.
 */
#include "platform/utilities/compressor.h"

#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"

#include <gmock/gmock.h>

namespace platform {
namespace {

TEST(CompressorTest, TextsComeBackUnchangedButForAByteOrderMark) {
    for (const std::string text : {"", "plain", "한국어 🍰\n"})
        EXPECT_EQ(Compressor::DecompressFromBytes(Compressor::CompressFromString(text)), text);
    // The three bytes in front are the UTF-8 byte order mark, the one thing that is lost on the
    // way.
    EXPECT_EQ(Compressor::DecompressFromBytes(Compressor::CompressFromString("\xef\xbb\xbftext")), "text");
}

TEST(CompressorTest, ADamagedOrMissingFileIsNamedAndLeavesTheTarget) {
    const engine::TemporaryFolder folder;
    const auto text = folder.Path() / "text", packed = folder.Path() / "packed",
               back = folder.Path() / "back";
    ASSERT_FALSE(engine::ReplaceFile(text, "two\nlines"));
    Compressor::CompressFile(text, packed);
    Compressor::DecompressFile(packed, back);
    EXPECT_EQ(engine::ReadFile(back), "two\nlines");

    // ReplaceFile returns an error, so false means success. Cut to 20 bytes, the packed file must
    // fail with its path in the message, before anything is written to the target.
    ASSERT_FALSE(engine::ReplaceFile(packed, engine::ReadFile(packed)->substr(0, 20)));
    EXPECT_THAT([&] { Compressor::DecompressFile(packed, back); },
                testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr(packed.string())));
    EXPECT_THROW(Compressor::CompressFile(folder.Path() / "none", back), std::filesystem::filesystem_error);
    EXPECT_EQ(engine::ReadFile(back), "two\nlines");
}

}  // namespace
}  // namespace platform
