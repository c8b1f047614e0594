/*
 * Works out each frame the smallest scale, never below 1, at which the object's rectangle covers
 * the screen both ways: 10 by 10 on a screen of 12 by 20 needs 2.
 */
#include "ui/safe_area/screen_cover.h"

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <algorithm>

namespace ui {

using namespace engine;

void ScreenCover::EachFrame() {
    const Rect screen = GetScene().Screen().World();
    const Vec2 size = Object().Rect()->Size();
    const float scale = std::max({1.f, screen.width / size.x, screen.height / size.y});
    if (scale != Object().LocalScale().y) Object().SetLocalScale(scale);
}

}  // namespace ui
