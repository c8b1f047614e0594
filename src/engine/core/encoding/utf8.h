#pragma once

#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8. Servers and stored files count their length in UTF-16 units, in which a character beyond
// U+FFFF (most emoji) is two. A byte that belongs to no character reads as U+FFFD.

namespace engine {

inline constexpr char32_t replacementCharacter = 0xfffd;

// The character at `position`, which moves on behind it.
char32_t DecodeUtf8(std::string_view text, size_t& position);
void AppendUtf8(std::string& text, char32_t character);
bool IsValidUtf8(std::string_view text);
std::string ToValidUtf8(std::string_view text);

std::u32string ToUtf32(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u32string_view text);
std::string ToUtf8(std::u16string_view text);

size_t Utf16Length(std::string_view text);
// The longest beginning of at most that many units. A character is never cut in two.
std::string_view Utf16Prefix(std::string_view text, size_t units);

// Without white space at either end, that of other scripts too.
std::string_view Trim(std::string_view text);
// Empty pieces too, so there is always one more than there are separators.
std::vector<std::string_view> Split(std::string_view text, char separator);

// For keys and names on the wire: only the letters A to Z have a case here.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

}  // namespace engine
