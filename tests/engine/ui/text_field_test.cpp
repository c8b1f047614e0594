#include "engine/ui/text_field.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/typing.h"
#include "engine/ui/image.h"
#include "scene_fixture.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

class TextFieldTest : public SceneTest {
protected:
    TextFieldTest() {
        SceneObject& object = root.AddChild("Field");
        object.Add<LayoutRect>().SetSize({200, 50});
        object.Add<Image>();
        field = &object.Add<TextField>();
        AddDefaultFonts(assets.fonts);
        object.AddChild("Label").Add<LayoutRect>().Fill();
        label = &object.Child(0).Add<TextLabel>();
        label->SetAlignment({0, 1});
        field->SetLabels(label, nullptr);
    }
    void Tap(Vec2 place) {
        scene.Input().TouchDown(1, place);
        scene.Input().TouchUp(1, place);
        loop.RunFrame();
        loop.RunFrame();
    }
    void Press(std::initializer_list<const char*> keys) {
        for (const char* key : keys)
            Type(typing::ByKey(key));
    }
    bool ShowsCaret() {
        const Vec2 caret = label->Layout().CaretBefore(field->Caret()).Centre() + label->Scroll();
        return label->Bounds().Contains(caret + Vec2{1, 0});
    }
    void Type(std::string_view text) {
        scene.Input().Type(text);
        loop.RunFrame();
    }

    TextField* field;
    TextLabel* label;
};

TEST_F(TextFieldTest, TakesWhatIsTypedWhileItHasTheFocus) {
    Type("x");
    Tap({0, 0});
    Type("Añ");
    Type("나!");
    EXPECT_EQ(field->Text(), "Añ나!");
    Type("\b\b");
    EXPECT_EQ(field->Text(), "Añ");

    std::string end;
    const Subscription noting = field->OnEnd([&](const std::string& text) { end = text; });
    Tap({300, 0});
    EXPECT_FALSE(field->IsFocused());
    EXPECT_EQ(end, "Añ");
    Type("x");
    EXPECT_EQ(field->Text(), "Añ");
}

TEST_F(TextFieldTest, KeepsToItsLimitAndItsCharacters) {
    field->SetLimit(3);
    field->SetContent(TextFieldContent::LettersAndDigits);
    field->SetText("a-ñ 2b");
    EXPECT_EQ(field->Text(), "añ2");
    field->SetContent(TextFieldContent::Digits);
    field->SetText("a1b2c3d4");
    EXPECT_EQ(field->Text(), "123");
    field->SetLimit(0);
    field->SetContent(TextFieldContent::Decimal);
    field->SetText("-1-.2.5x");
    EXPECT_EQ(field->Text(), "-1.25");

    // An emoji counts twice, and is taken whole or not at all.
    field->SetContent(TextFieldContent::Anything);
    field->SetLimit(5);
    field->SetText("🍰👍🏽");
    EXPECT_EQ(field->Text(), "🍰");
    field->SetText("a\xff");
    EXPECT_EQ(field->Text(), "a\ufffd");
}

TEST_F(TextFieldTest, EditsAtTheCaretSignBySign) {
    field->SetText("a🇰🇷🇯🇵<b>");
    Tap({-99, 0});
    Press({"Right", "Right", "Backspace"});
    Type("x");
    Press({"Delete", "End", "Left"});
    Type(typing::ByPasting("1\r\n2\b"));
    EXPECT_EQ(field->Text(), "ax<b1 2>");
    EXPECT_TRUE(field->IsFocused());

    // At the limit, what stands behind the caret stays.
    field->SetLimit(9);
    Press({"Home", "Backspace"});
    Type("yz");
    EXPECT_EQ(field->Text(), "yax<b1 2>");
}

TEST_F(TextFieldTest, ScrollsWithTheCaret) {
    field->SetFocused(true);
    Type(std::string(60, 'w'));
    EXPECT_TRUE(ShowsCaret());
    Press({"Home"});
    EXPECT_EQ(label->Scroll(), Vec2());

    field->SetLines(TextFieldLines::Several);
    field->SetText("");
    Type("one\ntwo\nthree\n");
    EXPECT_GT(label->Scroll().y, 50);
    EXPECT_TRUE(ShowsCaret());
    Press({"Up", "Up", "Up", "End"});
    EXPECT_EQ(field->Caret(), 3u);
    EXPECT_TRUE(ShowsCaret());
}

TEST_F(TextFieldTest, ShowsWhatIsBeingComposedWithoutTakingIt) {
    field->SetFocused(true);
    scene.Input().Compose("하");
    Type("a");
    EXPECT_EQ(field->Text(), "a");
    EXPECT_EQ(label->Text(), "a하");
    scene.Input().Compose("");
    Type("한");
    EXPECT_EQ(label->Text(), "a한");
}

TEST_F(TextFieldTest, TellsOfSelectionChangeSubmitAndEnd) {
    const auto note = [this](const char* what) {
        return [this, what](const std::string& text) { log.push_back(what + text); };
    };
    const Subscription hearing[]{field->OnSelected(note("selected")), field->OnChange(note("changed ")),
                                 field->OnSubmit([&](const std::string& text) {
                                     field->SetText("");
                                     log.push_back("submitted " + text);
                                 }),
                                 field->OnEnd(note("ended"))};
    Tap({0, 0});
    Tap({0, 0});
    Type("hi\nlate");
    EXPECT_THAT(log, testing::ElementsAre("selected", "changed hi", "changed ", "submitted hi", "ended"));
    field->SetInteractable(false);
    Tap({0, 0});
    EXPECT_FALSE(field->IsFocused());
}

}  // namespace
}  // namespace engine
