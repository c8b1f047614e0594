/*
 * Fits the anchors of a rectangle to the screen's safe area. The extensions are gathered once at
 * the start; after that each frame asks them and compares the safe area with the one last used. An
 * update turns the area into pixels, lets the extensions change it, divides it by the screen's
 * size and lets them change it again before it sets the anchors.
 */
#include "ui/safe_area/extensible_safe_area.h"

#include "engine/core/application.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <algorithm>

namespace ui {

using namespace engine;

void ExtensibleSafeArea::WhenStarted() {
    for (const auto& component : Object().Components()) {
        if (auto* extension = dynamic_cast<AbstractSafeAreaExtension*>(component.get()))
            extensions.emplace_back(extension);
    }
    UpdateAnchor();
}

void ExtensibleSafeArea::EachFrame() {
    // A window changes its size and with it its safe area, which a phone's screen never does.
    if (NeedUpdate() || GetScene().Screen().Safe() != anchoredTo) UpdateAnchor();
}

bool ExtensibleSafeArea::NeedUpdate() {
    return std::ranges::any_of(extensions,
                               [](const auto& extension) { return extension && extension->NeedUpdate(); });
}

void ExtensibleSafeArea::UpdateAnchor() {
    const ScreenArea& screen = GetScene().Screen();
    LayoutRect* const layoutRect = Object().Rect();
    const float scale = screen.PixelsPerUnit();
    // Leaves before anchoredTo is stored, so a safe area that differs from it is tried again on
    // the next frame.
    if (!layoutRect || scale <= 0) return;
    anchoredTo = screen.Safe();
    const Rect world = screen.World();
    const Vec2 pixels = world.Size() * scale;
    // Moves the screen's lower left corner to zero and scales to pixels: with a world.x of -5 and
    // a scale of 100, an x of -5 becomes 0 and an x of 5 becomes 1000.
    Rect area = Affine{scale, 0, 0, scale, -world.x * scale, -world.y * scale}.Bounds(anchoredTo);
    if (fakeNotch && Application::IsEditor()) {
        const float notch = 0.05f * pixels.y;
        area.y += notch;
        area.height -= 2 * notch;
    }
    // Drops the extensions that were destroyed since the start, because both loops below use the
    // handles without testing them.
    std::erase_if(extensions, [](const auto& extension) { return !extension; });
    for (const auto& extension : extensions)
        extension->ChangeSafeAreaInPixel(area);
    area = {area.x / pixels.x, area.y / pixels.y, area.width / pixels.x, area.height / pixels.y};
    for (const auto& extension : extensions)
        extension->ChangeSafeAreaInRatio(area);
    layoutRect->SetAnchors(area.At({0, 0}), area.At({1, 1}));
}

void ExtensibleSafeArea::Describe(Fields& fields) {
    fields.Add("fakeNotch", fakeNotch);
}

}  // namespace ui
