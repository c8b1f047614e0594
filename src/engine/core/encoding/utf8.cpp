/*
 * Converts between UTF-8, UTF-16 and UTF-32, and cuts, splits and compares UTF-8 texts. DecodeUtf8
 * and AppendUtf8 hold the rules for what a character is, and the conversions go through them, so
 * malformed input turns into U+FFFD instead of failing. Functions that return views point into the
 * caller's text, which must outlive them. Changes of case work on single bytes and leave those
 * beyond ASCII alone.
 */
#include "engine/core/encoding/utf8.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace engine {
namespace {

constexpr char32_t firstOfTwoUnits = 0x10000, highSurrogate = 0xd800, lowSurrogate = 0xdc00;

// Surrogates, 0xd800 to 0xdfff, are halves of UTF-16 pairs and no characters themselves.
bool IsCharacter(char32_t code) {
    return code <= 0x10ffff && (code < highSurrogate || code > 0xdfff);
}

size_t Utf16Units(char32_t character) {
    return character < firstOfTwoUnits ? 1 : 2;
}

bool IsWhiteSpace(char32_t c) {
    return (c >= 9 && c <= 13) || (c >= 0x2000 && c <= 0x200a) ||
           std::u32string_view(U" \x85\xa0\x1680\x2028\x2029\x202f\x205f\x3000").find(c) != std::string::npos;
}

char LowerLetter(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}

char UpperLetter(char c) {
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
}

}  // namespace

// The position must lie within the text. It moves by at least one byte, so loops over a text end.
// After a malformed sequence it moves by just that one, and the bytes behind are read afresh: a
// lone E2 82 gives two U+FFFD.
char32_t DecodeUtf8(std::string_view text, size_t& position) {
    const auto byte = [&](size_t index) { return static_cast<uint8_t>(text[index]); };
    const uint8_t first = byte(position++);
    if (first < 0x80) return first;
    // 0x80 to 0xbf only continue a character, and no character starts with 0xf8 or more.
    if (first < 0xc0 || first >= 0xf8) return replacementCharacter;
    const size_t more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : 1;
    // The longer the sequence, the fewer bits its first byte holds. For E2 82 AC, two bytes
    // follow, the mask is 0x0f and the code starts as 2; the loop makes it 0x82 and then 0x20ac.
    char32_t code = first & (0x3f >> more);
    for (size_t i = position; i < position + more; ++i) {
        if (i >= text.size() || (byte(i) & 0xc0) != 0x80) return replacementCharacter;
        code = code << 6 | (byte(i) & 0x3f);
    }
    // A character has one form only: a longer one could carry it past a filter.
    constexpr std::array<char32_t, 3> smallest{0x80, 0x800, firstOfTwoUnits};
    // C0 AF would decode to 0x2f, which needs one byte only, so it is refused.
    if (code < smallest[more - 1] || !IsCharacter(code)) return replacementCharacter;
    position += more;
    return code;
}

void AppendUtf8(std::string& text, char32_t character) {
    if (!IsCharacter(character)) character = replacementCharacter;
    // The number of bytes after the first. For 0x20ac it is 2: the first byte is 0xe0 | 0x2, then
    // come 0x82 and 0xac, six bits each from the top down.
    const int more = character < 0x80 ? 0 : character < 0x800 ? 1 : character < firstOfTwoUnits ? 2 : 3;
    constexpr std::array<char32_t, 4> lead{0, 0xc0, 0xe0, 0xf0};
    text += static_cast<char>(lead[more] | character >> 6 * more);
    for (int i = more - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (character >> 6 * i & 0x3f));
}

// Malformed bytes become U+FFFD on the way through and so differ from the original, while a U+FFFD
// properly written in the text stays equal.
bool IsValidUtf8(std::string_view text) {
    return ToValidUtf8(text) == text;
}

std::string ToValidUtf8(std::string_view text) {
    return ToUtf8(ToUtf32(text));
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string characters;
    for (size_t position = 0; position < text.size();)
        characters += DecodeUtf8(text, position);
    return characters;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    for (const char32_t character : ToUtf32(text)) {
        if (character < firstOfTwoUnits) {
            units += static_cast<char16_t>(character);
        } else {
            // U+1F600 less 0x10000 is 0xf600: its upper ten bits, 0x3d, give 0xd83d and the lower
            // ten, 0x200, give 0xde00. The low half needs no subtraction, as 0x10000 has none of
            // those bits.
            units += static_cast<char16_t>(highSurrogate + ((character - firstOfTwoUnits) >> 10));
            units += static_cast<char16_t>(lowSurrogate + (character & 0x3ff));
        }
    }
    return units;
}

std::string ToUtf8(std::u32string_view text) {
    std::string bytes;
    for (const char32_t character : text)
        AppendUtf8(bytes, character);
    return bytes;
}

std::string ToUtf8(std::u16string_view text) {
    std::string bytes;
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t code = text[i];
        // A pair is joined only when both halves stand in order; `++i` then skips the second. A
        // half on its own reaches AppendUtf8 and becomes U+FFFD.
        if ((code & 0xfc00) == highSurrogate && i + 1 < text.size() && (text[i + 1] & 0xfc00) == lowSurrogate)
            code = firstOfTwoUnits + ((code & 0x3ff) << 10 | (text[++i] & 0x3ff));
        AppendUtf8(bytes, code);
    }
    return bytes;
}

size_t Utf16Length(std::string_view text) {
    size_t units = 0;
    for (size_t position = 0; position < text.size();)
        units += Utf16Units(DecodeUtf8(text, position));
    return units;
}

std::string_view Utf16Prefix(std::string_view text, size_t units) {
    for (size_t position = 0; position < text.size();) {
        const size_t start = position;
        const size_t needed = Utf16Units(DecodeUtf8(text, position));
        // With 2 units, an "a" followed by an emoji gives just "a": one unit is left and the emoji
        // needs two.
        if (needed > units) return text.substr(0, start);
        units -= needed;
    }
    return text;
}

std::string_view Trim(std::string_view text) {
    // A begin at the end of the text makes a blank text come out empty. Otherwise it drops to the
    // first character that isn't white space, and `end` follows behind the last: "  ab " gives 2
    // and 4.
    size_t begin = text.size(), end = text.size();
    for (size_t position = 0; position < text.size();) {
        const size_t start = position;
        if (IsWhiteSpace(DecodeUtf8(text, position))) continue;
        begin = std::min(begin, start);
        end = position;
    }
    return text.substr(begin, end - begin);
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    // "a,,b" gives "a", "" and "b". What follows the last separator is added after the loop, so an
    // empty text gives one empty piece.
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), LowerLetter);
    return lower;
}

std::string ToUpper(std::string_view text) {
    std::string upper(text);
    std::ranges::transform(upper, upper.begin(), UpperLetter);
    return upper;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    // Texts of different lengths are unequal, not compared up to the shorter one.
    return std::ranges::equal(a, b, {}, LowerLetter, LowerLetter);
}

}  // namespace engine
