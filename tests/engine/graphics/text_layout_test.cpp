#include "engine/graphics/text_layout.h"

#include "engine/graphics/font_library.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

class TextLayoutTest : public testing::Test {
protected:
    TextLayoutTest() { AddDefaultFonts(fonts); }
    TextLayout LayOut(std::string_view text, const Rect& area = {0, 0, 200, 100}) {
        return LayOutText(fonts, text, style, area);
    }

    FontLibrary fonts;
    TextStyle style;
};

TEST_F(TextLayoutTest, WrapsBetweenWordsAndAtLineBreaks) {
    style.wrap = true;
    const TextLayout layout = LayOut("one two three four\nfive");
    EXPECT_GE(layout.lineCount, 3);
    EXPECT_LE(layout.size.x, 200);
    // A word that is wider than the rectangle stays whole.
    EXPECT_EQ(LayOut("Donaudampfschifffahrt").lineCount, 1);
    EXPECT_GT(LayOut("가나다라마바사 아자차카타파하").lineCount, 1);
}

TEST_F(TextLayoutTest, ShrinksToFitButNotBelowItsSmallestSize) {
    style.smallestSize = 12;
    const TextLayout fitted = LayOut("one two three four");
    EXPECT_LE(fitted.size.x, 200.5f);
    EXPECT_LT(fitted.fontSize, style.size);
    EXPECT_GT(fitted.fontSize, 12);
    EXPECT_EQ(LayOut(std::string(400, 'w')).fontSize, 12);
}

TEST_F(TextLayoutTest, AlignsInItsRectangle) {
    const struct {
        Vec2 alignment;
        bool left, low;
    } cases[]{{{0, 0}, true, true}, {{1, 0}, false, true}, {{0, 1}, true, false}, {{1, 1}, false, false}};
    for (const auto& expected : cases) {
        style.alignment = expected.alignment;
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
    EXPECT_EQ(shown, "ab<c</color>");
    EXPECT_FALSE(characters[0].hasOwnColor);
    EXPECT_TRUE(characters[1].hasOwnColor);
    EXPECT_NEAR(characters[1].color.a, 0.5f, 0.01f);
    EXPECT_FALSE(characters[2].hasOwnColor);
}

TEST_F(TextLayoutTest, BrokenTextStaysHarmless) {
    EXPECT_EQ(LayOut("").characters.size(), 0u);
    EXPECT_EQ(LayOut("\xe3\x81").characters.size(), 2u);
    EXPECT_EQ(LayOut("\xff<color=").characters.size(), 8u);
}

TEST_F(TextLayoutTest, ManySizesHoldNoFilesOpen) {
    const auto openFiles = [] {
        return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {});
    };
    const auto before = openFiles();
    for (style.size = 10; style.size < 20; ++style.size)
        EXPECT_TRUE(LayOut("a").characters[0].IsVisible());
    EXPECT_EQ(openFiles(), before);
}

}  // namespace
}  // namespace engine
