/*
 * Puts letters into the shapes and the order in which right-to-left text is drawn. One part swaps
 * the codes of Arabic letters for joined shapes, in place, and may shorten the list. The other
 * classifies letters by their codes, gives those of a line a level from 0 to 2, and reverses the
 * runs of the deeper levels to get the order from left to right. The text's main direction is
 * handed in for each line.
 */
#include "engine/graphics/text_direction.h"

#include <algorithm>
#include <string_view>

namespace engine {
namespace {

using Letter = TextLines::Letter;

bool IsArabicMark(char32_t code) {
    return (code >= 0x64b && code < 0x660) || code == 0x670;
}

// -- the shapes of Arabic letters

// A letter's shapes follow each other: alone, at a word's end, at its beginning, and in its middle. One with
// two never joins what comes after it.
struct Shapes {
    char32_t first = 0;
    int count = 0;
};

Shapes ShapesOf(char32_t code) {
    // From U+0621 on. Theirs follow each other from U+FE80 on.
    constexpr std::string_view counts = "122224242444442222444444440000004444444224";
    constexpr std::pair<char32_t, Shapes> persianAndUrdu[] = {
        {0x679, {0xfb66, 4}}, {0x67e, {0xfb56, 4}}, {0x686, {0xfb7a, 4}}, {0x688, {0xfb88, 2}},
        {0x691, {0xfb8c, 2}}, {0x698, {0xfb8a, 2}}, {0x6a9, {0xfb8e, 4}}, {0x6af, {0xfb92, 4}},
        {0x6ba, {0xfb9e, 2}}, {0x6be, {0xfbaa, 4}}, {0x6c1, {0xfba6, 4}}, {0x6cc, {0xfbfc, 4}},
        {0x6d2, {0xfbae, 2}}};
    if (code >= 0x621 && code < 0x621 + counts.size()) {
        Shapes shapes{0xfe80, 0};
        // The shapes lie packed, so a letter's first one is found by adding up the counts before
        // it: for U+0628 the seven counts 1222242 make 15, which gives U+FE8F. A count of 0 leaves
        // a letter as it is.
        for (const char count : counts.substr(0, code - 0x621))
            shapes.first += static_cast<char32_t>(count - '0');
        shapes.count = counts[code - 0x621] - '0';
        return shapes;
    }
    const auto* const found = std::ranges::find(persianAndUrdu, code, &std::pair<char32_t, Shapes>::first);
    return found == std::end(persianAndUrdu) ? Shapes() : found->second;
}

// Lam and alef are written as one.
Shapes ShapesOfLamWith(char32_t code) {
    constexpr std::u32string_view alefs = U"\u0622\u0623\u0625\u0627";
    const size_t index = alefs.find(code);
    // Two shapes for each pair, alone and at the end: U+0627 has index 3 and gives U+FEFB.
    return index == alefs.npos ? Shapes() : Shapes{0xfef5 + 2 * static_cast<char32_t>(index), 2};
}

// -- the direction of a line

enum class Direction { None, Left, Right, Number };

Direction DirectionOf(const Letter& letter) {
    const char32_t code = letter.code;
    if (letter.emoji || letter.sprite || code < '0') return Direction::None;
    // Digits are tested first, since the first range of leftward letters below contains the Arabic
    // ones.
    if (code <= '9' || (code >= 0x660 && code < 0x66a) || (code >= 0x6f0 && code < 0x6fa))
        return Direction::Number;
    const bool isToTheLeft = (code >= 0x590 && code < 0x900) || (code >= 0xfb1d && code < 0xfe00) ||
                             (code >= 0xfe70 && code < 0xfeff);
    if (isToTheLeft) return Direction::Left;
    const bool isSign = code < 'A' || (code > 'Z' && code < 'a') || (code > 'z' && code < 0xc0) ||
                        (code >= 0x2000 && code < 0x2c00) || (code >= 0x3000 && code < 0x3005);
    return isSign ? Direction::None : Direction::Right;
}

// How deep each letter is in text of the other direction: odd levels run to the left.
class Levels {
public:
    Levels(const std::vector<Letter>& letters, const TextLines::Line& line, int textLevel)
        : textLevel(textLevel) {
        for (size_t i = line.from; i < line.to; ++i)
            directions.push_back(DirectionOf(letters[i]));
        // The point in 3.5.
        for (size_t i = 1; i + 1 < directions.size(); ++i) {
            // A single sign with digits on both sides joins the number; the full stop that ends
            // "3.5." stays without a direction.
            const bool isInNumber =
                directions[i - 1] == Direction::Number && directions[i + 1] == Direction::Number;
            const char32_t code = letters[line.from + i].code;
            if (isInNumber && (code == '.' || code == ',' || code == ':' || code == '/'))
                directions[i] = Direction::Number;
        }
        Find();
    }

    std::vector<int> all;

private:
    // In a text to the right, leftward letters get 1, numbers that follow them 2 and the rest 0;
    // in one to the left, foreign words and numbers get 2. For "ab", a blank, two Hebrew letters,
    // a blank and "12" in a text to the right this gives 0 0 0 1 1 1 2 2: the first blank lies
    // between two directions and takes the text's level, the second goes with the Hebrew letters.
    void Find() {
        int around = textLevel & 1;  // of the last letter with a direction
        for (size_t i = 0; i < directions.size(); ++i) {
            switch (directions[i]) {
                case Direction::Left:
                    around = 1;
                    all.push_back(1);
                    break;
                case Direction::Right:
                    around = 0;
                    all.push_back(2 * textLevel);
                    break;
                case Direction::Number:
                    all.push_back(around || textLevel ? 2 : 0);
                    break;
                case Direction::None:
                    // Between two of one direction it goes along with them.
                    all.push_back(around != DirectionAfter(i, around) ? textLevel
                                  : around                            ? 1
                                                                      : 2 * textLevel);
            }
        }
    }

    // A number goes along with what stands before it.
    int DirectionAfter(size_t index, int around) const {
        const auto next = std::find_if(directions.begin() + static_cast<long>(index), directions.end(),
                                       [](Direction direction) { return direction != Direction::None; });
        if (next == directions.end()) return textLevel;
        return *next == Direction::Left ? 1 : *next == Direction::Right ? 0 : around;
    }

    int textLevel;
    std::vector<Direction> directions;
};

}  // namespace

void JoinArabicLetters(std::vector<Letter>& letters) {
    const auto isArabic = [](const Letter& letter) { return letter.code >= 0x621 && letter.code < 0x700; };
    if (std::ranges::none_of(letters, isArabic)) return;
    bool joinsFormer = false;
    for (size_t i = 0; i < letters.size(); ++i) {
        // Marks sit on a letter and don't part it from its neighbours, so they are passed over
        // here and in the search for the next one.
        if (IsArabicMark(letters[i].code)) continue;
        size_t next = i + 1;
        while (next < letters.size() && IsArabicMark(letters[next].code))
            ++next;
        const char32_t nextCode = next < letters.size() ? letters[next].code : 0;
        constexpr char32_t lam = 0x644;
        Shapes shapes = ShapesOf(letters[i].code);
        if (const Shapes both = ShapesOfLamWith(nextCode); letters[i].code == lam && both.count > 0) {
            shapes = both;
            // The joined sign takes the lam's place and the alef goes, so the indexes behind it
            // shift.
            letters.erase(letters.begin() + static_cast<long>(next));
        }
        // Only a letter with four shapes reaches on to the next, and only if that one has an end
        // shape to receive it.
        const bool joinsNext = shapes.count == 4 && ShapesOf(nextCode).count > 1;
        // The offset is 0 alone, 1 at the end, 2 at the beginning and 3 in the middle: three times
        // U+0628 become U+FE91, U+FE92 and U+FE90.
        if (shapes.count > 0)
            letters[i].code = shapes.first + (joinsFormer && shapes.count > 1 ? 1 : 0) + (joinsNext ? 2 : 0);
        joinsFormer = joinsNext;
    }
}

bool IsWrittenToTheLeft(const std::vector<Letter>& letters) {
    const auto first = std::ranges::find_if(letters, [](const Letter& letter) {
        const Direction direction = DirectionOf(letter);
        return direction == Direction::Left || direction == Direction::Right;
    });
    // Numbers and signs don't decide; a text of nothing else counts as running to the right.
    return first != letters.end() && DirectionOf(*first) == Direction::Left;
}

char32_t Mirrored(char32_t code) {
    constexpr std::u32string_view brackets = U"()[]{}<>«»";
    const size_t index = brackets.find(code);
    // Partners stand at an even index and the odd one after it, so flipping the lowest bit swaps
    // them: "[" at 2 gives "]" at 3.
    return index == brackets.npos ? code : brackets[index ^ 1];
}

std::vector<LetterPlace> PlacesOnLine(const std::vector<Letter>& letters, const TextLines::Line& line,
                                      bool isTextToTheLeft) {
    const auto begin = letters.begin() + static_cast<long>(line.from),
               end = letters.begin() + static_cast<long>(line.to);
    if (std::none_of(begin, end, [](const Letter& letter) { return DirectionOf(letter) == Direction::Left; }))
        return {};
    const std::vector<int> levels = Levels(letters, line, isTextToTheLeft).all;
    std::vector<LetterPlace> places;
    for (size_t i = 0; i < levels.size(); ++i)
        places.push_back({line.from + i, levels[i] == 1});
    // Each pass reverses the runs of that level or deeper, so level 2 is turned twice and reads
    // forwards again. Levels 0 0 0 1 1 1 2 2 give the order 0 1 2 3 4 5 7 6 and then 0 1 2 6 7 5 4
    // 3.
    for (const int level : {2, 1}) {
        // Asks by letter and not by position, as the first pass has already moved places.
        const auto isDeep = [&](const LetterPlace& place) {
            return levels[place.letter - line.from] >= level;
        };
        for (auto run = places.begin(); run != places.end();) {
            run = std::find_if(run, places.end(), isDeep);
            const auto runEnd = std::find_if_not(run, places.end(), isDeep);
            std::reverse(run, runEnd);
            run = runEnd;
        }
    }
    return places;
}

}  // namespace engine
