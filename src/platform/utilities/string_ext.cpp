/*
 * Carries text through Base64 in a chosen encoding and matches it against wildcard patterns.
 * Encoding first turns the UTF-8 text into bytes of that encoding; decoding goes the same way
 * back, so both sides must name the same one. BytesOfBase64 throws on bad input and leaves the
 * catching to a guard around it, as in Base64Decode.
 */
#include "platform/utilities/string_ext.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/encoding/utf8.h"
#include "platform/core/module_guard.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

namespace platform {
namespace {

// Gets code points when encoding but single bytes when decoding, so "é" is written as one "?",
// while its two UTF-8 bytes would be read as two. Where char is signed, a byte such as 0xC3 widens
// to 0xFFFFFFC3 and still fails the test.
template <typename Characters>
std::string OnlyAscii(const Characters& characters) {
    std::string ascii;
    for (const auto character : characters)
        ascii += static_cast<char32_t>(character) < 0x80 ? static_cast<char>(character) : '?';
    return ascii;
}

std::string EncodeText(std::string_view text, TextEncoding encoding) {
    if (encoding == TextEncoding::Utf8) return std::string(text);
    if (encoding == TextEncoding::Ascii) return OnlyAscii(engine::ToUtf32(text));
    std::string bytes;
    // U+20AC becomes the bytes AC 20. A character above U+FFFF is two units and so takes four
    // bytes.
    for (const char16_t unit : engine::ToUtf16(text))
        bytes += {static_cast<char>(unit & 0xff), static_cast<char>(unit >> 8)};
    return bytes;
}

std::string DecodeText(const std::string& bytes, TextEncoding encoding) {
    if (encoding == TextEncoding::Utf8) return engine::ToValidUtf8(bytes);
    if (encoding == TextEncoding::Ascii) return OnlyAscii(bytes);
    std::u16string units;
    // An odd last byte is dropped. Adding to i, not subtracting from the size, keeps empty input
    // from wrapping round.
    for (size_t i = 0; i + 1 < bytes.size(); i += 2)
        units +=
            static_cast<char16_t>(static_cast<uint8_t>(bytes[i]) | static_cast<uint8_t>(bytes[i + 1]) << 8);
    return engine::ToUtf8(units);
}

}  // namespace

std::string BytesOfBase64(std::string_view text) {
    auto bytes = engine::FromBase64(text);
    if (!bytes) throw std::invalid_argument("the text is no Base64");
    return std::move(*bytes);
}

std::string StringExt::Base64Encode(std::string_view text, TextEncoding encoding) {
    return engine::ToBase64(EncodeText(text, encoding));
}

std::optional<std::string> StringExt::Base64Decode(std::string_view text, TextEncoding encoding) {
    return ModuleGuard("StringExt.Base64Decode",
                       [&] { return std::optional(DecodeText(BytesOfBase64(text), encoding)); });
}

bool StringExt::IsBase64String(std::string_view text) {
    const std::string_view trimmed = engine::Trim(text);
    // "QQ==" leaves "QQ" and two signs of padding. With nothing but "=", npos + 1 wraps to 0 and
    // no letters remain. An empty text passes.
    const std::string_view letters = trimmed.substr(0, trimmed.find_last_not_of('=') + 1);
    return trimmed.size() % 4 == 0 && trimmed.size() - letters.size() <= 3 &&
           std::ranges::all_of(letters,
                               [](unsigned char c) { return std::isalnum(c) || c == '+' || c == '/'; });
}

bool StringExt::Like(std::string_view text, std::string_view pattern) {
    const std::u32string given = engine::ToUtf32(engine::ToLower(text));
    const std::u32string wanted = engine::ToUtf32(engine::ToLower(pattern));
    // After a mismatch the last star takes one character more.
    size_t at = 0, place = 0, star = wanted.npos, starEnd = 0;
    while (at < given.size()) {
        // Tested before the literal match, or a star in the text would use up the pattern's star
        // as a plain character.
        if (place < wanted.size() && wanted[place] == U'*') {
            star = place++;
            starEnd = at;
        } else if (place < wanted.size() && (wanted[place] == U'?' || wanted[place] == given[at])) {
            ++place;
            ++at;
        } else if (star != wanted.npos) {
            // For "abcc" and "a*c" the star first takes nothing, then "b", then "bc", until the
            // last "c" ends both.
            place = star + 1;
            at = ++starEnd;
        } else {
            return false;
        }
    }
    // Stars left over match an empty run; anything else left over means the text was too short.
    return wanted.find_first_not_of(U'*', place) == wanted.npos;
}

}  // namespace platform
