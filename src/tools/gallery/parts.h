#pragma once

#include "engine/graphics/geometry.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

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
// Two in a row, from that height downwards.
void AddButtonPairs(engine::SceneObject& parent, float height,
                    const std::vector<std::pair<std::string, std::function<void()>>>& buttons);
// Brown, in the font for reading, and wrapped.
engine::TextLabel& AddBodyText(engine::SceneObject& parent, std::string text, const engine::Rect& area,
                               float size = 24);
// Small print under an exhibit.
engine::TextLabel& AddCaption(engine::SceneObject& parent, std::string text, engine::Vec2 position);
// A line that is asked for its text in every frame.
void AddReadout(engine::SceneObject& parent, engine::Vec2 position, std::function<std::string()> read);
// One of the scene's templates, which has to exist.
engine::SceneObject& AddTemplate(engine::SceneObject& parent, std::string_view name, engine::Vec2 position);
// A light ground to show something on.
engine::SceneObject& AddTray(engine::SceneObject& parent, const engine::Rect& area);

// For as long as the button, or the owner, exists.
void OnClick(engine::Button& button, std::function<void()> action);
// In the next frame, and again after each of these intervals.
void Repeat(engine::SceneObject& owner, double seconds, std::function<void()> action);

}  // namespace tools
