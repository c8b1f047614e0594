#include "engine/graphics/text_signs.h"

#include "engine/core/encoding/utf8.h"

namespace engine {
namespace {

constexpr char32_t joiner = 0x200d;
// More than any emoji has. It keeps a pile of accents from being one endless sign.
constexpr int mostCharactersInSign = 16;

bool IsFlagLetter(char32_t code) {
    return code >= 0x1f1e6 && code <= 0x1f1ff;
}

// Variation selectors, and the hidden letters of regional flags.
bool IsModifier(char32_t code) {
    return (code >= 0xfe00 && code <= 0xfe0f) || (code >= 0xe0020 && code <= 0xe007f);
}

bool ExtendsSign(char32_t code) {
    const bool isAccent = (code >= 0x300 && code < 0x370) || (code >= 0x20d0 && code < 0x2100);
    const bool isSkinTone = code >= 0x1f3fb && code <= 0x1f3ff;
    return isAccent || isSkinTone || IsModifier(code) || code == joiner;
}

}  // namespace

size_t EndOfSign(std::string_view text, size_t position) {
    if (position >= text.size()) return text.size();
    char32_t last = DecodeUtf8(text, position);
    if (last == '\n') return position;
    for (int count = 1; count < mostCharactersInSign && position < text.size(); ++count) {
        size_t after = position;
        const char32_t code = DecodeUtf8(text, after);
        const bool endsFlag = count == 1 && IsFlagLetter(last) && IsFlagLetter(code);
        const bool isJoined = last == joiner && code >= 0x2100;
        if (!ExtendsSign(code) && !endsFlag && !isJoined) break;
        last = code;
        position = after;
    }
    return position;
}

size_t StartOfSign(std::string_view text, size_t position) {
    // From the beginning: only there can one tell how flags pair their letters.
    size_t start = 0;
    for (size_t end = 0; end < position && end < text.size(); end = EndOfSign(text, end))
        start = end;
    return start;
}

bool IsUnseen(char32_t code) {
    return code < ' ' || (code >= 0x7f && code < 0xa0) || code == 0xad ||
           (code >= 0x200b && code <= 0x200f) || (code >= 0x2028 && code <= 0x202e) ||
           (code >= 0x2060 && code <= 0x206f) || code == 0xfeff || IsModifier(code);
}

}  // namespace engine
