#include "engine/graphics/text_signs.h"

#include "engine/core/encoding/utf8.h"

#include <deque>
#include <iterator>
#include <map>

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

// Unicode lays these scripts out alike, 128 characters each.
constexpr char32_t firstIndic = 0x900, charactersInScript = 0x80;
constexpr const char* indicScripts[] = {"Deva", "Beng", "Guru", "Gujr", "Orya",
                                        "Taml", "Telu", "Knda", "Mlym"};

constexpr char32_t firstWholeSign = 0x110000;

const char* IndicScriptOf(char32_t code) {
    const char32_t index = (code - firstIndic) / charactersInScript;
    return code >= firstIndic && index < std::size(indicScripts) ? indicScripts[index] : nullptr;
}

// Those met so far. The number that a language can have is limited by its letters.
struct WholeSigns {
    std::map<std::string, char32_t, std::less<>> codes;
    std::deque<WholeSign> signs;
};

WholeSigns& KnownSigns() {
    static WholeSigns known;
    return known;
}

// A vowel or another sign that stands beside, above or below its letter.
bool IsIndicSign(char32_t code) {
    const char32_t place = code % charactersInScript;
    const bool isBound = place < 0x04 || (place >= 0x3a && place < 0x50 && place != 0x3d) ||
                         (place >= 0x51 && place < 0x58) || place == 0x62 || place == 0x63;
    return IndicScriptOf(code) && (isBound || code == 0xa70 || code == 0xa71);
}

// It takes a letter's vowel away, and then binds it to the next letter. In Tamil it doesn't.
bool BindsToNext(char32_t sign, char32_t next) {
    constexpr char32_t tamilSign = 0xbcd;
    return IsIndicSign(sign) && sign % charactersInScript == 0x4d && sign != tamilSign &&
           IndicScriptOf(sign) == IndicScriptOf(next);
}

bool ExtendsSign(char32_t code) {
    const bool isAccent = (code >= 0x300 && code < 0x370) || (code >= 0x20d0 && code < 0x2100);
    const bool isSkinTone = code >= 0x1f3fb && code <= 0x1f3ff;
    return isAccent || isSkinTone || IsModifier(code) || code == joiner || IsIndicSign(code);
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
        const bool isJoined = (last == joiner && code >= 0x2100) || BindsToNext(last, code);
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

char32_t CodeOfWholeSign(std::string_view sign) {
    size_t position = 0;
    const char* const script = IndicScriptOf(DecodeUtf8(sign, position));
    if (!script) return 0;
    auto& [codes, signs] = KnownSigns();
    const auto known = codes.find(sign);
    if (known != codes.end()) return known->second;
    signs.push_back({std::string(sign), script});
    return codes[signs.back().text] = firstWholeSign + static_cast<char32_t>(signs.size() - 1);
}

const WholeSign* WholeSignOf(char32_t code) {
    return code < firstWholeSign ? nullptr : &KnownSigns().signs.at(code - firstWholeSign);
}

bool IsUnseen(char32_t code) {
    return code < ' ' || (code >= 0x7f && code < 0xa0) || code == 0xad ||
           (code >= 0x200b && code <= 0x200f) || (code >= 0x2028 && code <= 0x202e) ||
           (code >= 0x2060 && code <= 0x206f) || code == 0xfeff || IsModifier(code);
}

}  // namespace engine
