#pragma once

#include "engine/graphics/geometry.h"

#include <string>
#include <string_view>

namespace engine {
class Button;
class Image;
class SceneObject;
class SpriteDrawer;
class TextLabel;
}  // namespace engine

namespace tools {

// What the pages are made of.
engine::SpriteDrawer& AddSprite(engine::SceneObject& parent, std::string_view sprite, engine::Vec2 position);
engine::Image& AddImage(engine::SceneObject& parent, std::string_view sprite, const engine::Rect& area);
engine::TextLabel& AddText(engine::SceneObject& parent, std::string text, const engine::Rect& area,
                           float size = 28);
engine::Button& AddButton(engine::SceneObject& parent, std::string text, const engine::Rect& area,
                          std::string_view color = "blue");
// Small print under an exhibit.
void AddCaption(engine::SceneObject& parent, std::string text, engine::Vec2 position);

}  // namespace tools
