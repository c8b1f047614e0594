#include "tools/gallery/parts.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/sprite_drawer.h"
#include "engine/scene/text_label.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

namespace tools {

using namespace engine;

namespace {

SceneObject& AddArea(SceneObject& parent, std::string name, const Rect& area) {
    SceneObject& object = parent.AddChild(std::move(name));
    auto& rect = object.Add<LayoutRect>();
    rect.SetSize(area.Size());
    object.SetLocalPosition(area.Centre());
    return object;
}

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
    SceneObject& object = AddArea(parent, text, area);
    const std::string sprite = "button_long_" + std::string(color);
    object.Add<Image>().SetSprite(sprite);
    auto& button = object.Add<Button>();
    button.SetPressedSprite(parent.GetScene().Assets().sprites.Find(sprite + "_pressed"));
    auto& label = AddText(object, std::move(text), Rect::Around({0, 4}, area.Size() - Vec2{30, 16}), 30);
    TextStyle style = label.Style();
    style.outlineWidth = 3;
    style.smallestSize = 12;
    label.SetStyle(style);
    return button;
}

void AddCaption(SceneObject& parent, std::string text, Vec2 position) {
    auto& label = AddText(parent, std::move(text), Rect::Around(position, {330, 30}), 18);
    TextStyle style = label.Style();
    style.font = "Body";
    label.SetStyle(style);
    label.SetTint({0.35f, 0.2f, 0.15f});
}

}  // namespace tools
