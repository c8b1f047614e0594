#pragma once

#include <string_view>

// A sign is what a reader takes for one character: a letter with its accents, a flag, an emoji with its skin
// tone or a whole family of them. Positions count the bytes of a UTF-8 text.

namespace engine {

// Of the sign that begins there; the text's size at its end.
size_t EndOfSign(std::string_view text, size_t position);
// Of the sign that ends there; 0 at the text's beginning.
size_t StartOfSign(std::string_view text, size_t position);

// Takes no room and has no picture: controls, joiners, marks of direction.
bool IsUnseen(char32_t code);

}  // namespace engine
