/*
 * Compares hashes, ciphers and text conversions with known results, and checks how each refuses
 * bad input. Data that cannot be decoded gives nullopt, while a key of the wrong length throws, as
 * that is the caller's mistake.
 */
#include "engine/core/encoding/crypto.h"
#include "engine/core/encoding/gzip.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/guid.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

TEST(CryptoTest, GivesThePublishedValues) {
    EXPECT_EQ(ToHex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    const std::string zeros(16, '\0');
    EXPECT_EQ(ToHex(AesEncrypt(zeros, zeros, zeros, AesPadding::None)), "66e94bd4ef8a2c3b884cfa59ca342b2e");
    EXPECT_EQ(ToBase64("fo"), "Zm8=");
    // Line breaks between groups are skipped: "Zm9v" gives "foo" and "Yg==" gives "b".
    EXPECT_EQ(FromBase64("Zm9v\r\nYg=="), "foob");
    EXPECT_EQ(FromBase64(""), "");
}

TEST(CryptoTest, RefusesWhatDoesNotFit) {
    const std::string key(32, 'k'), iv(16, 'v');
    const std::string cipher = AesEncrypt("sixteen letters!", key, iv);
    EXPECT_EQ(AesDecrypt(cipher, key, iv), "sixteen letters!");
    // One byte less is no longer a multiple of the 16-byte block.
    EXPECT_EQ(AesDecrypt(cipher.substr(1), key, iv), std::nullopt);
    EXPECT_EQ(AesDecrypt(cipher, std::string(32, 'x'), iv), std::nullopt);
    EXPECT_THROW(AesEncrypt("", "short", iv), std::invalid_argument);
    // In turn: padding left out, data after padding, nothing but padding, and a character outside
    // the alphabet.
    for (const char* text : {"Zm8", "Z=8=", "====", "Zm8!"})
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
}

TEST(GzipTest, UnpacksOnlyWhatIsWholeAndWithinTheLimit) {
    const std::string bytes = SecureRandomBytes(40000) + std::string(100000, 'a');
    const std::string packed = Gzip(bytes);
    EXPECT_TRUE(packed.starts_with("\x1f\x8b"));
    EXPECT_EQ(Gunzip(packed), bytes);
    EXPECT_EQ(Gunzip(Gzip("")), "");
    // The last byte belongs to the length in gzip's trailer, so the data itself is complete here
    // and is refused all the same.
    EXPECT_EQ(Gunzip(packed.substr(0, packed.size() - 1)), std::nullopt);
    EXPECT_EQ(Gunzip(packed, bytes.size() - 1), std::nullopt);
}

TEST(Utf8Test, CountsAndCutsInUtf16Units) {
    const std::string text = "a한😀b";
    // The emoji takes two units and the other characters one each: 1 + 1 + 2 + 1.
    EXPECT_EQ(Utf16Length(text), 5u);
    // A third unit would split the emoji's surrogate pair, so the prefix stops after two.
    EXPECT_EQ(Utf16Prefix(text, 3), "a한");
    EXPECT_EQ(Utf16Prefix(text, 4), "a한😀");
    EXPECT_TRUE(ToUtf16(text) == u"a한😀b");
    EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
    EXPECT_EQ(Trim("\u3000 a b\n"), "a b");
    // Both bytes begin a three-byte character that is cut off, and each becomes a replacement mark
    // of its own.
    EXPECT_EQ(ToValidUtf8("a\xed\x95"), "a\uFFFD\uFFFD");
    // A continuation byte alone, an overlong slash, a surrogate, and a code point above U+10FFFF.
    for (const char* broken : {"\x80", "\xc0\xaf", "\xed\xa0\x80", "\xf4\x90\x80\x80"})
        EXPECT_FALSE(IsValidUtf8(broken));
}

TEST(GuidTest, RepeatsOnlyWhenSeeded) {
    const auto seeded = [] {
        // Seeds NewGuid for as long as it lives; after the lambda returns, the ids are random
        // again.
        const SeededGuids guids(7);
        return NewGuid();
    };
    EXPECT_EQ(seeded(), seeded());
    EXPECT_NE(NewGuid(), NewGuid());
    EXPECT_THAT(NewGuid(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
}

}  // namespace
}  // namespace engine
