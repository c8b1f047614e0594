/*
 * Shows toasts through the shared message system and checks their text, place, scale and lifetime
 * as virtual time passes. The fixture finds one label and one picture below the toast layer, and
 * the tests watch which of them is active.
 */
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/image.h"
#include "screens_fixture.h"
#include "ui/toast/toast_message_system.h"

namespace ui {
namespace {

using namespace engine;

class ToastTest : public ScreensTest {
protected:
    // Must stay first, since the label and the picture are looked up below it and the bubble is
    // the label's parent.
    SceneObject& layer = *assets.templates.Create("ToastLayer", scene.Root());
    ToastMessageSystem& toasts = ToastMessageSystem::Instance();
    const TextLabel& text = *layer.GetBelow<TextLabel>();
    const SceneObject& bubble = *text.Object().Parent();
    const Image& picture = *layer.GetBelow<Image>();
};

TEST_F(ToastTest, PopsUpRisesAndGoesWithoutTakingTouches) {
    toasts.ShowMessage(MessageType::MustOpenLevel, "7", MessagePos::CenterLow, 1.5f);
    EXPECT_EQ(text.Text(), "It will open at level 7");
    EXPECT_EQ(bubble.Rect()->AnchoredPosition().y, -225);
    loop.RunFor(1);
    // The bubble has risen by 25, from -225, and the next checks look for touches at this resting
    // place.
    EXPECT_EQ(bubble.Rect()->AnchoredPosition().y, -200);
    EXPECT_EQ(bubble.LocalScale().x, 1.5f);
    EXPECT_FALSE(scene.Touches().TouchableAt({0, -200}));
    loop.RunFor(0.7);
    EXPECT_FALSE(text.IsActive());
}

TEST_F(ToastTest, ANewToastTakesThePlaceOfOneOfTheOtherKind) {
    toasts.ShowMessage("Team ID copied!");
    loop.RunFor(1.3);
    toasts.ShowMessage(MessageType::InfiniteBooster);
    loop.RunFor(1);
    EXPECT_FALSE(text.IsActive());
    EXPECT_TRUE(picture.IsActive() && picture.Shown());

    toasts.ShowMessage(MessageType::MustOpenLevel);
    loop.RunFor(1);
    EXPECT_FALSE(picture.IsActive());
    EXPECT_TRUE(text.IsActive());
    // The bubble must be fully opaque again after the earlier toasts, and without a parameter the
    // placeholder stays in the text.
    EXPECT_EQ(bubble.Get<GroupOpacity>()->Opacity(), 1);
    EXPECT_EQ(text.Text(), "It will open at level {0}");
}

}  // namespace
}  // namespace ui
