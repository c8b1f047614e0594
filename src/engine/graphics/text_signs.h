#pragma once

#include <string>
#include <string_view>

// A sign is what a reader takes for one character: a letter with its accents, a flag, an emoji with its skin
// tone or a whole family of them. Positions count the bytes of a UTF-8 text.

namespace engine {

// Of the sign that begins there; the text's size at its end.
size_t EndOfSign(std::string_view text, size_t position);
// Of the sign that ends there; 0 at the text's beginning.
size_t StartOfSign(std::string_view text, size_t position);

// In the scripts of India the characters of a sign change their shape and order, so that only the whole sign
// can be drawn. It gets a code of its own, beyond all of Unicode's; other signs get none, which is 0. Main
// thread only.
char32_t CodeOfWholeSign(std::string_view sign);
struct WholeSign {
    std::string text;
    const char* script;  // its ISO 15924 name
};
// Null for a character's code.
const WholeSign* WholeSignOf(char32_t code);

// Takes no room and has no picture: controls, joiners, marks of direction.
bool IsUnseen(char32_t code);

}  // namespace engine
