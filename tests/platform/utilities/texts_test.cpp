/*
 * Checks the text helpers at the edges of what they accept: Base64, wildcard patterns, the cipher
 * and JSON lists. Input that can't be read as a whole gives an empty result instead of a partial
 * one, and the cipher also reports each failure on the console.
 */
#include "platform/utilities/cipher.h"
#include "platform/utilities/json_extensions.h"
#include "platform/utilities/string_ext.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using TextsTest = PlatformTest;

TEST_F(TextsTest, Base64KeepsTheBytesOfTheEncoding) {
    // In UTF-8 the é is two bytes, C3 A9, so three bytes are encoded. UTF-16 is written low byte
    // first: 61 00 E9 00. ASCII has no é, so a question mark takes its place and the way back
    // can't restore it.
    const std::tuple<TextEncoding, const char*, const char*> cases[] = {
        {TextEncoding::Utf8, "YcOp", "aé"},
        {TextEncoding::Utf16, "YQDpAA==", "aé"},
        {TextEncoding::Ascii, "YT8=", "a?"}};
    for (const auto& [encoding, encoded, decoded] : cases) {
        EXPECT_EQ(StringExt::Base64Encode("aé", encoding), encoded);
        EXPECT_EQ(StringExt::Base64Decode(encoded, encoding), decoded);
    }
    EXPECT_FALSE(StringExt::Base64Decode("QU=D"));
    // Spaces around the text are allowed; a length that is no multiple of four, or padding before
    // a letter, is not.
    for (const char* text : {" QUJD ", "", "Q==="})
        EXPECT_TRUE(StringExt::IsBase64String(text)) << text;
    for (const char* text : {"QUJ", "QU=D", "===="})
        EXPECT_FALSE(StringExt::IsBase64String(text)) << text;
}

TEST_F(TextsTest, WildcardsStandForRunsAndSingleCharacters) {
    // A pattern must cover the whole text, so "*.txt" fails on "a.txt.z". Case is ignored, a dot
    // is only a dot, a star also runs over line breaks, and a question mark takes exactly one
    // character, even one of two bytes such as é.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"Hello.txt", "h*.TXT", true}, {"ab", "a?b", false},  {"aéb", "a?b", true},
        {"a\nbab", "*ab*", true},      {"axb", "a.b", false}, {"", "**", true},
        {"a.txt.z", "*.txt", false}};
    for (const auto& [text, pattern, fits] : cases)
        EXPECT_EQ(StringExt::Like(text, pattern), fits) << text << " " << pattern;
}

TEST_F(TextsTest, TheCipherGivesBackTheTextOrNothing) {
    const std::string key(32, 'k'), iv(16, 'v');
    // The three leading bytes are a UTF-8 byte order mark, which is missing from the decrypted
    // text.
    const std::string secret = Cipher::Encrypt("\xef\xbb\xbf사탕 and cake", key, iv).value();
    EXPECT_EQ(Cipher::Decrypt(secret, key, iv), "사탕 and cake");
    // Even an empty text is padded to a block of 16 bytes, which makes 24 characters of Base64.
    EXPECT_EQ(Cipher::Encrypt("", key, iv)->size(), 24u);
    EXPECT_FALSE(Cipher::Encrypt("text", "short", iv));
    EXPECT_FALSE(Cipher::Decrypt(secret, std::string(32, 'x'), iv));
    EXPECT_FALSE(Cipher::Decrypt("QUJD", key, iv));
    EXPECT_EQ(console.size(), 3u);
}

TEST_F(TextsTest, JsonListsAreReadWholeOrNotAtAll) {
    EXPECT_EQ(JsonExtensions::ArrayListFromJson(R"([1, "a"])")->size(), 2u);
    EXPECT_EQ(JsonExtensions::ListFromJson<int64_t>("[1, 2]"), (std::vector<int64_t>{1, 2}));
    // One bad element spoils the list, and a number in quotes is a bad element.
    for (const char* text : {"", "{}", "[1.5", "[1.5, 2]", R"([1.5, "2.5"])"})
        EXPECT_FALSE(JsonExtensions::ListFromJson<double>(text)) << text;
    // The pairs keep the order given; they are not sorted by key.
    EXPECT_EQ(JsonExtensions::ToJson({{"b", "1"}, {"a", "2"}}), R"({"b":"1","a":"2"})");
}

}  // namespace
}  // namespace platform
