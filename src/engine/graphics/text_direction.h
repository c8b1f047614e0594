#pragma once

#include "engine/graphics/text_lines.h"

#include <vector>

// Hebrew and Arabic are written from the right to the left, but for the numbers and foreign words in them.

namespace engine {

// Gives each Arabic letter the shape that joins it to its neighbours.
void JoinArabicLetters(std::vector<TextLines::Letter>& letters);

// The direction of the text's first letter that has one.
bool IsWrittenToTheLeft(const std::vector<TextLines::Letter>& letters);
// A bracket opens to the other side there.
char32_t Mirrored(char32_t code);

// For a line of such a text, or one that has some of it: its letters from the left to the right. Empty when
// they stand in the order of the text.
struct LetterPlace {
    size_t letter = 0;
    bool isToTheLeft = false;  // its end is on its left
};
std::vector<LetterPlace> PlacesOnLine(const std::vector<TextLines::Letter>& letters,
                                      const TextLines::Line& line, bool isTextToTheLeft);

}  // namespace engine
