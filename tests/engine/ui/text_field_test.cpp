#include "engine/ui/text_field.h"

#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "scene_fixture.h"

namespace engine {
namespace {

class TextFieldTest : public SceneTest {
protected:
    TextFieldTest() {
        SceneObject& object = root.AddChild("Field");
        object.Add<LayoutRect>().SetSize({200, 50});
        object.Add<Image>();
        field = &object.Add<TextField>();
    }
    void Tap(Vec2 place) {
        scene.Input().TouchDown(1, place);
        scene.Input().TouchUp(1, place);
        loop.RunFrame();
        loop.RunFrame();
    }
    void Type(const char* text) {
        scene.Input().Type(text);
        loop.RunFrame();
    }

    TextField* field;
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
}

}  // namespace
}  // namespace engine
