/*
 * Adapts rectangles to what is covered at the top and bottom of the screen. CustomSafeArea widens
 * the safe area itself, in ratios; the two components compare the screen's whole and safe
 * rectangles at creation and shift or resize their own.
 */
#include "game/ui/widgets/layout/safe_areas.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

namespace game {

using namespace engine;

void CustomSafeArea::ChangeSafeAreaInRatio(Rect& area) {
    constexpr float reach = 0.32f;
    // Taken before y changes, as the height is derived from it. A y of 0.05 and a top of 0.9
    // become 0.034 and 0.932, with a height of 0.898.
    const float top = area.Top() + (1 - area.Top()) * reach;
    area.y -= area.y * reach;
    area.height = top - area.y;
}

float SimpleSafeArea::SizeDifference() {
    const ScreenArea& screen = Scene::Current().Screen();
    return screen.World().Top() - screen.Safe().Top();
}

void SimpleSafeArea::WhenCreated() {
    LayoutRect* const rect = Object().Rect();
    if (!rect) return;
    const Vec2 half{0, SizeDifference() / 2};
    // With 80 covered, the rectangle moves, grows or shrinks by 40; sensitivity scales the move
    // only.
    if (type == Type::Move) {
        rect->SetAnchoredPosition(rect->AnchoredPosition() +
                                  (move == Direction::Up ? half : -half) * sensitivity);
    } else {
        rect->SetSizeDelta(rect->SizeDelta() + (type == Type::Expand ? half : -half));
    }
}

void SimpleSafeArea::Describe(Fields& fields) {
    fields.Add("sensitivity", sensitivity)
        .Choice("move", move, {{"down", Direction::Down}, {"up", Direction::Up}})
        .Choice("type", type, {{"move", Type::Move}, {"expand", Type::Expand}, {"shrink", Type::Shrink}});
}

void MinMaxSafeArea::WhenCreated() {
    constexpr float part = 0.4f;
    LayoutRect* const rect = Object().Rect();
    if (!rect) return;
    const ScreenArea& screen = GetScene().Screen();
    // With 50 covered below and 100 above, the lower edge rises by 20 and the upper one drops by
    // 40.
    rect->SetOffsets(rect->OffsetMin() + Vec2{0, part * (screen.Safe().y - screen.World().y)},
                     rect->OffsetMax() - Vec2{0, part * SimpleSafeArea::SizeDifference()});
}

}  // namespace game
