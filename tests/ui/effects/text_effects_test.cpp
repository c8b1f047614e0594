/*
 * Checks effects that move or split the characters of a label. Most tests set a text, run frames
 * and compare the corners of each character with a level, undisturbed layout, rounded to whole
 * numbers. Tilts() runs a frame before it measures while Lifts() does not, so Lifts() shows the
 * state exactly as the last step left it.
 */
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "scene_fixture.h"
#include "ui/effects/arch_text.h"
#include "ui/effects/text_splitter.h"
#include "ui/effects/wave_text.h"

#include <cmath>

#include <gmock/gmock.h>

namespace ui {
namespace {

using namespace engine;

class TextEffectsTest : public SceneTest {
protected:
    TextEffectsTest() { AddDefaultFonts(assets.fonts); }

    // Of each character, in degrees.
    std::vector<long> Tilts() {
        loop.RunFrame();
        std::vector<long> tilts;
        for (const TextCharacter& character : label.Characters()) {
            // The edge from corner 0 to corner 3 runs along the character, so its angle is the
            // tilt. Dividing by Radians(1) turns radians into degrees.
            const Vec2 along = character.corners[3] - character.corners[0];
            tilts.push_back(std::lround(std::atan2(along.y, along.x) / Radians(1)));
        }
        return tilts;
    }
    // How far each character is above its place.
    std::vector<long> Lifts() {
        // A fresh layout of the same text and style knows nothing of the effect, so the difference
        // in height is the effect's alone.
        const TextLayout rest = LayOutText(assets.fonts, label.Text(), label.Style());
        std::vector<long> lifts;
        for (size_t i = 0; i < rest.characters.size(); ++i)
            lifts.push_back(
                std::lround(label.Characters()[i].corners[0].y - rest.characters[i].corners[0].y));
        return lifts;
    }

    SceneObject& object = root.AddChild("Label");
    TextLabel& label = object.Add<TextLabel>();
};

using Numbers = std::vector<long>;

TEST_F(TextEffectsTest, AnArchLeansAndLowersItsEnds) {
    label.SetText("oo oo");
    auto& arch = object.Add<ArchText>();
    // The space counts as a character: five places share the way from 20 to -20, in steps of 10.
    EXPECT_EQ(Tilts(), (Numbers{20, 10, 0, -10, -20}));
    EXPECT_LT(Lifts()[0], Lifts()[1]);
    // A new screen size must not lose the arch.
    scene.SetScreen({1440, 2560});
    EXPECT_EQ(Tilts(), (Numbers{20, 10, 0, -10, -20}));

    label.SetText("oo");
    // Without refreshOnUpdate a new text stands level, as the arch is not applied again.
    EXPECT_EQ(Tilts(), (Numbers{0, 0}));
    arch.refreshOnUpdate = true;
    loop.RunFrame();
    EXPECT_EQ(Tilts(), (Numbers{20, -20}));
    label.SetText("o");
    // A single character has no span to spread the angles over and must come out level.
    EXPECT_EQ(Tilts(), Numbers{0});
    label.SetText("");
    EXPECT_EQ(Tilts(), Numbers());
}

TEST_F(TextEffectsTest, AWaveRunsOverItsRangeAndLeavesNothingInTheAir) {
    label.SetText("ab cd");
    // The label is off while the fields are set, so the wave starts with all of them in place.
    object.SetActive(false);
    auto& wave = object.Add<WaveText>();
    wave.targetText = &label;
    wave.startIndex = 1;
    wave.endIndex = 3;
    wave.startDelay = 0.15f;
    wave.bounceSpeed = Radians(300);
    object.SetActive(true);
    // At 300 degrees a second and 0.1 seconds a frame, the angle grows by 30 degrees: 10 * sin
    // gives 5, 8.66 (rounded to 9) and 10. Index 3 follows one frame behind index 1. The space at
    // index 2 stays down, and 0 and 4 lie outside the range.
    for (const Numbers& lifts :
         {Numbers{0, 0, 0, 0, 0}, {0, 0, 0, 0, 0}, {0, 5, 0, 0, 0}, {0, 9, 0, 5, 0}, {0, 10, 0, 9, 0}}) {
        loop.RunFrame();
        EXPECT_EQ(Lifts(), lifts);
    }
    // The text is now shorter than endIndex, and the wave must cope with the missing characters.
    label.SetText("xy");
    loop.RunFor(0.6);
    EXPECT_EQ(Lifts(), (Numbers{0, 0}));
    // Waits until a character is in the air, so that switching the wave off has something to put
    // back. No frame runs between that and the check.
    ASSERT_TRUE(loop.RunUntil([&] { return Lifts()[1] > 0; }, 2));
    wave.SetEnabled(false);
    EXPECT_EQ(Lifts(), (Numbers{0, 0}));
}

TEST_F(TextEffectsTest, SplitsIntoWholeCharactersInTheLabelsPlace) {
    auto& splitter = root.Add<TextSplitter>();
    splitter.Split();
    EXPECT_THAT(console, testing::ElementsAre(testing::HasSubstr("OriginalText reference not set.")));

    // The thumb and its skin tone are two code points but one visible character, so four children
    // are expected.
    label.SetText("W 한👍🏽");
    object.SetLocalPosition({30, 40});
    splitter.originalText = &label;
    splitter.Split();
    scene.BuildDrawOrder();
    // The label was the first child of the root; the row now stands at that index.
    const SceneObject& row = root.Child(0);
    for (const SceneObject* character : row.Children())
        log.push_back(character->Name());
    EXPECT_THAT(log, testing::ElementsAre("Char_W", "Char_ ", "Char_한", "Char_👍🏽"));
    // The row is centred on the label's x of 30, so its first character begins half the text width
    // to the left.
    EXPECT_NEAR(row.Child(0).Rect()->WorldArea().x, 30 - label.PreferredWidth() / 2, 2);
    EXPECT_FALSE(object.IsActive());
}

}  // namespace
}  // namespace ui
