/*
 * Lays out short texts with the default fonts and checks the lines, characters and rectangles that
 * come back. The fixture holds one style that a test changes before it calls LayOut or Shown, so
 * changes add up within a test and are gone in the next. Widths are mostly measured with the same
 * fonts instead of written as numbers. The tests go from wrapping, cutting and shrinking through
 * tags, links, emoji and scripts to damaged input, materials and open files.
 */
#include "engine/graphics/text_layout.h"

#include "engine/core/encoding/utf8.h"
#include "engine/graphics/font_library.h"
#include "engine/graphics/texture.h"
#include "support/folders.h"

#include <fstream>

#include <gmock/gmock.h>

namespace engine {
namespace {

class TextLayoutTest : public testing::Test {
protected:
    TextLayoutTest() { AddDefaultFonts(fonts); }
    TextLayout LayOut(std::string_view text, const Rect& area = {0, 0, 200, 100}) {
        return LayOutText(fonts, text, style, area);
    }
    // The characters, with "|" where a line ends.
    std::string Shown(std::string_view text, const Rect& area = {0, 0, 200, 100}) {
        const TextLayout layout = LayOut(text, area);
        std::string shown;
        for (const TextLine& line : layout.lines) {
            // A line is a half-open range of indices into the layout's characters, so an empty
            // line adds nothing but its bar.
            for (size_t i = line.from; i < line.to; ++i)
                AppendUtf8(shown, layout.characters[i].code);
            shown += '|';
        }
        // Drops the bar after the last line. This needs at least one line, even for an empty text,
        // since pop_back on an empty string is undefined.
        shown.pop_back();
        return shown;
    }
    float WidthOf(std::string_view text) { return MeasureText(fonts, text, style).x; }

    FontLibrary fonts;
    TextStyle style;
};

TEST_F(TextLayoutTest, WrapsBetweenWordsAndInsideOverlongOnes) {
    style.wrap = true;
    // The room is a text whose width becomes the width of the area. A space at a break stays on
    // the upper line though the room does not count it, and a final newline opens an empty line.
    // The full stop 。 may not begin a line, so 六 moves down with it. With no width at all, a line
    // still takes one character.
    const struct {
        const char *text, *room, *shown;
    } cases[]{
        {"one two three\nfour\n", "one two", "one two |three\n|four\n|"},
        {"a oooooooooo", "oooo", "a |oooo|oooo|oo"},
        {"가나다 라마바사", "가나다 라마", "가나다 |라마바사"},
        {"一二三四五六。七", "一二三", "一二三|四五|六。七"},
        {"ab", "", "a|b"},
    };
    for (const auto& [text, room, shown] : cases)
        EXPECT_EQ(Shown(text, {0, 0, WidthOf(room), 500}), shown);
    const float line = MeasureText(fonts, "o", style).y;
    // The four lines are "a", twice "oooo", and "oo", so measuring must wrap just as laying out
    // does.
    EXPECT_FLOAT_EQ(MeasureText(fonts, "a oooooooooo", style, WidthOf("oooo")).y, 4 * line);

    // Rather smaller than broken.
    style.smallestSize = 8;
    // Once a smallest size is set, the long word shrinks into the 200 units instead of being
    // split.
    EXPECT_EQ(Shown("Donaudampfschiff", {0, 0, 200, 500}), "Donaudampfschiff");
}

TEST_F(TextLayoutTest, EndsInAnEllipsisWhereItIsCut) {
    style.ellipsis = true;
    const float line = MeasureText(fonts, "o", style).y;
    EXPECT_EQ(Shown("oooo", {0, 0, WidthOf("oooo"), line}), "oooo");
    // Eight letters do not fit, so letters go until the ellipsis fits as well. The extra unit
    // keeps rounding from costing one more letter.
    EXPECT_EQ(Shown("oooooooo", {0, 0, WidthOf("ooo…") + 1, line}), "ooo…");
    // Even an area without any size shows the ellipsis rather than nothing.
    EXPECT_EQ(Shown("oooo", {0, 0, 0, 0}), "…");
    style.wrap = true;
    // A height of 2.5 lines holds two whole ones, so the cut falls in the second, where the
    // ellipsis replaces the space after "two".
    EXPECT_EQ(Shown("one two three four", {0, 0, WidthOf("three…") + 1, 2.5f * line}), "one |two…");
}

TEST_F(TextLayoutTest, ShrinksToFitButNotBelowItsSmallestSize) {
    style.smallestSize = 12;
    const TextLayout fitted = LayOut("one two three four");
    // Half a unit of slack allows for rounding in the measured width.
    EXPECT_LE(fitted.size.x, 200.5f);
    EXPECT_LT(fitted.fontSize, style.size);
    EXPECT_GT(fitted.fontSize, 12);
    // Four hundred letters cannot fit at size 12 either; the size stops there and the text may run
    // over.
    EXPECT_EQ(LayOut(std::string(400, 'w')).fontSize, 12);
}

TEST_F(TextLayoutTest, AlignsInItsRectangle) {
    const struct {
        Vec2 alignment;
        bool left, low;
    } cases[]{{{0, 0}, true, true}, {{1, 0}, false, true}, {{0, 1}, true, false}, {{1, 1}, false, false}};
    for (const auto& expected : cases) {
        style.alignment = expected.alignment;
        // The area is 200 by 100, so 100 and 50 are its middle. Alignment 0 in y gives the smaller
        // y, which is the low side because y grows upwards.
        const Vec2 corner = LayOut("o").characters[0].corners[0];
        EXPECT_EQ(corner.x < 100, expected.left);
        EXPECT_EQ(corner.y < 50, expected.low);
    }
}

TEST_F(TextLayoutTest, TagsColourWhatTheyEnclose) {
    const auto& characters = LayOut("a<color=#ff000080>b</color><c</color>").characters;
    std::string shown;
    for (const TextCharacter& character : characters)
        shown += static_cast<char>(character.code);
    // The second closing tag has nothing left to close and "<c" is no tag, so both stay as text.
    EXPECT_EQ(shown, "ab<c</color>");
    EXPECT_FALSE(characters[0].hasOwnColor);
    EXPECT_TRUE(characters[1].hasOwnColor);
    // The last two digits of the colour are its opacity: 80 is 128 of 255, about 0.5.
    EXPECT_NEAR(characters[1].color.a, 0.5f, 0.01f);
    EXPECT_FALSE(characters[2].hasOwnColor);
}

TEST_F(TextLayoutTest, TagsChangeSizeWeightAndOpacityAndShowSprites) {
    style.sprites = {MakeSprite("coin", std::make_shared<Texture>(20, 10))};
    const TextLayout layout = LayOut("o<size=200%>o</size><b>o</b><u>o<alpha=#00>o</u><sprite=0><sprite=1>");
    const auto& characters = layout.characters;
    // Two plain or enlarged letters, a bold one, two underlined ones and two sprites make seven;
    // the tags themselves take no character.
    ASSERT_EQ(characters.size(), 7u);
    EXPECT_NEAR(characters[1].cell.width, 2 * characters[0].cell.width, 2);
    EXPECT_GT(layout.size.y, 1.9f * LayOut("o").size.y);
    EXPECT_GT(characters[2].glyph->area.width, characters[0].glyph->area.width);
    // Comparing the front of the first underline with the end of the last one holds whether the
    // line is drawn in one piece or in several, as the opacity changes in between.
    EXPECT_EQ(layout.underlines.front().area.x, characters[3].cell.x);
    EXPECT_NEAR(layout.underlines.back().area.Right(), characters[4].cell.Right(), 0.01f);
    EXPECT_EQ(characters[4].color.a, 0);
    EXPECT_EQ(characters[5].sprite, style.sprites[0]);
    EXPECT_GT(characters[5].cell.width, 2 * style.size);
    // The style has one sprite, so index 1 is out of range and a question mark stands in for it.
    EXPECT_EQ(characters[6].code, U'?');

    style.tags = false;
    EXPECT_EQ(Shown("<size=400><b>hi"), "<size=400><b>hi");
}

TEST_F(TextLayoutTest, FindsTheLinkUnderAPoint) {
    const TextLayout layout = LayOut("a<link=\"terms\">b\nc</link>d<link=privacy>e");
    std::vector<std::string> found;
    for (const TextCharacter& character : layout.characters) {
        // The newline is a character too but is not visible, so it is skipped. The link goes on
        // across it, quotes around its name are optional, and the unclosed link reaches to the
        // end.
        if (character.IsVisible()) found.push_back(layout.LinkAt(character.cell.Centre()).value_or("-"));
    }
    EXPECT_THAT(found, testing::ElementsAre("-", "terms", "terms", "-", "privacy"));
}

TEST_F(TextLayoutTest, AnEmojiIsOneColouredPictureHoweverManyCharactersItTakes) {
    for (const char* emoji : {"🍰", "👍🏽", "🇰🇷", "👩\u200d👩\u200d👧", "❤\ufe0f"}) {
        const TextLayout layout = LayOut(emoji);
        // A skin tone, a flag's second letter, joined people and the variation selector must all
        // merge into one character.
        ASSERT_EQ(layout.characters.size(), 1u) << emoji;
        EXPECT_TRUE(layout.characters[0].hasOwnColor) << emoji;
        EXPECT_NEAR(layout.size.x, style.size * 1.15f, 6) << emoji;
    }
}

TEST_F(TextLayoutTest, ASignOfAnIndicScriptIsDrawnWhole) {
    // The numbers count what is drawn, not code points: the first word has six code points but
    // three signs, as joined consonants and vowel marks share one.
    for (const auto& [text, signs] : {std::pair("नमस्ते", 3u), {"हिन्दी", 2u}, {"வணக்கம்", 5u}, {"বাংলা", 2u}}) {
        const TextLayout layout = LayOut(text);
        EXPECT_EQ(layout.characters.size(), signs) << text;
        for (const TextCharacter& character : layout.characters)
            EXPECT_TRUE(character.glyph) << text;
    }
}

TEST_F(TextLayoutTest, HebrewAndArabicRunToTheLeftButForNumbersAndForeignWords) {
    const auto read = [&](std::string_view text) {
        TextLayout layout = LayOut(text, {0, 0, 2000, 100});
        // Characters are stored in reading order, so sorting them by x yields what the eye meets
        // from the left. The width of 2000 keeps it all on one line.
        std::ranges::stable_sort(layout.characters, {}, [](auto& character) { return character.cell.x; });
        std::string shown;
        for (const TextCharacter& character : layout.characters)
            AppendUtf8(shown, character.code);
        return shown;
    };
    // Hebrew is reversed while numbers and Latin words keep their inner order, and brackets are
    // mirrored so that they still enclose. The Arabic cases expect the joined letter forms; lam
    // and alef become a single character, so three letters give two.
    const struct {
        const char *text, *fromTheLeft;
    } cases[]{
        {"אבג דה", "הד גבא"},
        {"Hi אב גד (ok)", "Hi דג בא (ok)"},
        {"אב 12:30 (Level 5) גד!", "!דג (Level 5) 12:30 בא"},
        {"(אב)", "(בא)"},
        // Alone, at the end, at the beginning, in the middle; and lam with alef.
        {"ب بب ببب", "\ufe90\ufe92\ufe91 \ufe90\ufe91 \ufe8f"},
        {"دلا", "\ufefb\ufea9"},
    };
    for (const auto& [text, fromTheLeft] : cases)
        EXPECT_EQ(read(text), fromTheLeft) << text;

    const TextLayout layout = LayOut("אב", {0, 0, 2000, 100});
    const Rect whole = layout.lines[0].area;
    // Positions are byte offsets into the source. Each of the two letters takes two bytes, so 0 is
    // the right edge and 4 the left one, and points far outside snap to the nearer end.
    EXPECT_EQ(layout.CaretBefore(0).x, whole.Right());
    EXPECT_EQ(layout.CaretBefore(4).x, whole.x);
    EXPECT_EQ(layout.SourceAt({whole.Right() + 1e9f, whole.y}), 0u);
    EXPECT_EQ(layout.SourceAt({whole.x - 1e9f, whole.y}), 4u);
}

TEST_F(TextLayoutTest, BrokenTextStaysHarmless) {
    style.wrap = style.ellipsis = true;
    const Rect wide{0, 0, 2000, 500};
    EXPECT_EQ(Shown(""), "");
    // The length is passed because the text contains a zero byte. The invalid byte becomes the
    // replacement character; the control characters vanish.
    EXPECT_EQ(Shown(std::string("a\xff\0\r\x1b", 5)), "a\ufffd");
    // Only the bold tag is well formed. The others have a missing or impossible value and are
    // shown as they were typed.
    EXPECT_EQ(Shown("<b>a<color=<size=nan><size=><alpha=#1><sprite=-1>", wide),
              "a<color=<size=nan><size=><alpha=#1><sprite=-1>");
    EXPECT_LT(LayOut("<size=1e30>a", wide).size.y, 1000);
    // The last one is the first byte of a three-byte sequence that is never completed.
    for (const char repeated : {'w', '<', '\n', ' ', '\xe3'}) {
        const TextLayout layout = LayOut(std::string(10000, repeated));
        EXPECT_LE(layout.size.x, 200.5f);
        EXPECT_LE(layout.size.y, 100.5f);
    }
}

TEST_F(TextLayoutTest, AMaterialGrowsWithTheTextAndADamagedOneIsNamed) {
    const TemporaryFolder folder;
    std::filesystem::create_directory(folder.Path() / "tables");
    const auto read = [&](const char* table) {
        // The temporary stream closes at the end of this statement, so the table is complete on
        // disk before it is read.
        std::ofstream(folder.Path() / "tables/FontMaterials.json") << table;
        return ReadFontMaterials(folder.Path());
    };
    style.material =
        read(R"([{"name": "Red", "outline": 0.125, "outlineColor": "red", "shadowY": -0.25}])").at(0);
    const TextLayout layout = LayOut("a");
    // The material's values are shares of the text size: 0.125 gives 4 and -0.25 gives -8, both at
    // size 32.
    EXPECT_EQ(layout.outlineWidth, 4);
    EXPECT_EQ(layout.outlineColor, (Color{1, 0, 0}));
    EXPECT_EQ(layout.shadowOffset, (Vec2{0, -8}));
    EXPECT_THAT([&] { read(R"([{"name": "Red", "shadowColor": "dark"}])"); },
                testing::ThrowsMessage<std::runtime_error>(
                    testing::ContainsRegex("FontMaterials.json.*shadowColor")));
}

TEST_F(TextLayoutTest, ManySizesHoldNoFilesOpen) {
    const auto openFiles = [] {
        // Listing the folder opens a descriptor of its own, but it does so in both counts and
        // cancels out.
        return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {});
    };
    const auto before = openFiles();
    for (style.size = 10; style.size < 20; ++style.size)
        EXPECT_TRUE(LayOut("a").characters[0].IsVisible());
    EXPECT_EQ(openFiles(), before);
}

}  // namespace
}  // namespace engine
