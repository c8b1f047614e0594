#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Ascii writes "?" for what it lacks; Utf16 has the low byte first.
enum class TextEncoding { Utf8, Utf16, Ascii };

class StringExt {
public:
    static std::string Base64Encode(std::string_view text, TextEncoding encoding = TextEncoding::Utf8);
    // What is no Base64 is logged and gives nothing.
    static std::optional<std::string> Base64Decode(std::string_view text,
                                                   TextEncoding encoding = TextEncoding::Utf8);
    // By its length and letters only.
    static bool IsBase64String(std::string_view text);
    // In the pattern * stands for any run of characters and ? for one. The case of A to Z does not count.
    static bool Like(std::string_view text, std::string_view pattern);
};

// For guarded code: throws when the text is no Base64.
std::string BytesOfBase64(std::string_view text);

}  // namespace platform
