/*
 * Makes the small parts that the gallery's pages are put together from. Parts with a rectangle go
 * through AddArea, and the richer ones build on the simpler: a readout is a caption, which is body
 * text, which is text. Callbacks are owned by components or tied to a target object, so callers
 * have no handles to keep.
 */
#include "tools/gallery/parts.h"

#include "engine/motion/tween.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

namespace tools {

using namespace engine;

namespace {

// The object's position is the centre of the area, not its corner: an area from x = -320 with a
// width of 310 puts it at -165. Children are therefore placed relative to the middle.
SceneObject& AddArea(SceneObject& parent, std::string name, const Rect& area) {
    SceneObject& object = parent.AddChild(std::move(name));
    auto& rect = object.Add<LayoutRect>();
    rect.SetSize(area.Size());
    object.SetLocalPosition(area.Centre());
    return object;
}

class Readout final : public Component {
public:
    explicit Readout(std::function<std::string()> read) : read(std::move(read)) {}
    // Expects a TextLabel on its own object, which AddReadout provides.
    void LateEachFrame() override { Object().Get<TextLabel>()->SetText(read()); }

private:
    std::function<std::string()> read;
};

// Keeps a subscription for as long as its object has this component, so whoever subscribes needn't
// store it.
class Subscriber final : public Component {
public:
    explicit Subscriber(Subscription held) : held(std::move(held)) {}

private:
    Subscription held;
};

}  // namespace

SpriteDrawer& AddSprite(SceneObject& parent, std::string_view sprite, Vec2 position) {
    SceneObject& object = parent.AddChild(std::string(sprite));
    object.SetLocalPosition(position);
    auto& drawer = object.Add<SpriteDrawer>();
    drawer.SetSprite(sprite);
    return drawer;
}

Image& AddImage(SceneObject& parent, std::string_view sprite, const Rect& area) {
    auto& image = AddArea(parent, std::string(sprite), area).Add<Image>();
    // An empty name means an image without a sprite, which is how AddTray gets its plain ground.
    if (!sprite.empty()) image.SetSprite(sprite);
    return image;
}

TextLabel& AddText(SceneObject& parent, std::string text, const Rect& area, float size) {
    auto& label = AddArea(parent, "Text", area).Add<TextLabel>();
    label.SetText(std::move(text));
    label.SetFontSize(size);
    return label;
}

Button& AddButton(SceneObject& parent, std::string text, const Rect& area, std::string_view color) {
    // The text is copied here for the object's name, and moved into the label further down, so
    // this has to come first.
    SceneObject& object = AddArea(parent, text, area);
    const std::string sprite = "button_long_" + std::string(color);
    object.Add<Image>().SetSprite(sprite);
    auto& button = object.Add<Button>();
    // Each colour needs two sprites: "blue" asks for button_long_blue and
    // button_long_blue_pressed.
    button.SetPressedSprite(parent.GetScene().Assets().sprites.Find(sprite + "_pressed"));
    // The label is 30 narrower and 16 lower than the button and sits 4 above its middle; a button
    // of 206 by 84 gets a label of 176 by 68.
    auto& label = AddText(object, std::move(text), Rect::Around({0, 4}, area.Size() - Vec2{30, 16}), 30);
    TextStyle style = label.Style();
    style.outlineWidth = 3;
    style.smallestSize = 12;
    label.SetStyle(style);
    return button;
}

void AddButtonPairs(SceneObject& parent, float height,
                    const std::vector<std::pair<std::string, std::function<void()>>>& buttons) {
    Rect place{-320, height, 310, 100};
    for (const auto& [name, action] : buttons) {
        OnClick(AddButton(parent, name, place), action);
        // The sign of x tells the column. After a left button x becomes 10 and the height stays;
        // after a right one x returns to -320 and y drops by 120, leaving gaps of 20 both ways. An
        // odd last button stands alone on the left.
        const bool isLeft = place.x < 0;
        place.x = isLeft ? 10 : -320;
        if (!isLeft) place.y -= 120;
    }
}

TextLabel& AddBodyText(SceneObject& parent, std::string text, const Rect& area, float size) {
    auto& label = AddText(parent, std::move(text), area, size);
    TextStyle style = label.Style();
    style.font = "Body";
    style.wrap = true;
    label.SetStyle(style);
    label.SetTint({0.35f, 0.2f, 0.15f});
    return label;
}

TextLabel& AddCaption(SceneObject& parent, std::string text, Vec2 position) {
    return AddBodyText(parent, std::move(text), Rect::Around(position, {680, 30}), 18);
}

void AddReadout(SceneObject& parent, Vec2 position, std::function<std::string()> read) {
    TextLabel& label = AddCaption(parent, "", position);
    // Size and tint are set after AddCaption, since they replace what it chose.
    label.SetFontSize(22);
    label.SetTint({0.72f, 0.16f, 0.32f});
    label.Object().Add<Readout>(std::move(read));
}

SceneObject& AddTemplate(SceneObject& parent, std::string_view name, Vec2 position) {
    // The result of Create is dereferenced unchecked, hence the demand that the template exists.
    SceneObject& made = *parent.GetScene().Assets().templates.Create(name, parent);
    made.SetLocalPosition(position);
    return made;
}

SceneObject& AddTray(SceneObject& parent, const Rect& area) {
    Image& tray = AddImage(parent, "", area);
    tray.SetTint({1, 1, 1, 0.7f});
    tray.Object().SetName("Tray");
    return tray.Object();
}

void OnClick(Button& button, std::function<void()> action) {
    // A further call adds another Subscriber, so earlier actions on the button are kept.
    button.Object().Add<Subscriber>(button.OnClick(std::move(action)));
}

void Repeat(SceneObject& owner, double seconds, std::function<void()> action) {
    Sequence again;
    // The callback stands before the interval, so the first run doesn't wait. The other way round,
    // it would come one interval late.
    again.AppendCallback(std::move(action)).AppendInterval(seconds).SetLoops(endlessly).SetTarget(owner);
}

}  // namespace tools
