/*
 * Two corrections to the safe area, both made to its fractions of the screen and not to its
 * pixels. One moves the lower and upper edges by set offsets, the other takes equal strips from
 * the left and right of a screen that is too wide.
 */
#include "ui/safe_area/safe_area_extensions.h"

#include "engine/core/application.h"
#include "engine/device/device.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

namespace ui {

using namespace engine;

bool IosNotchOffsetSafeAreaExtension::IsNotchDevice() const {
    const ScreenArea& screen = GetScene().Screen();
    return Device::Facts().platform == RuntimePlatform::IPhone &&
           screen.Safe().Size() != screen.World().Size();
}

void IosNotchOffsetSafeAreaExtension::ChangeSafeAreaInRatio(Rect& area) {
    if (!(fakeDevice && Application::IsEditor()) && !IsNotchDevice()) return;
    area.y += bottomRatioOffset;
    // The height also makes up for the moved lower edge, so the upper one moves by topRatioOffset
    // alone. From y 0.05 and height 0.9, offsets of 0.02 at the top and -0.03 at the bottom give
    // 0.02 to 0.97.
    area.height += topRatioOffset - bottomRatioOffset;
}

void IosNotchOffsetSafeAreaExtension::Describe(Fields& fields) {
    fields.Add("topRatioOffset", topRatioOffset)
        .Add("bottomRatioOffset", bottomRatioOffset)
        .Add("fakeDevice", fakeDevice);
}

bool PortraitSafeArea::NeedUpdate() {
    const ScreenArea& screen = GetScene().Screen();
    const bool isResized = screen.PixelWidth() != previousWidth || screen.PixelHeight() != previousHeight;
    previousWidth = screen.PixelWidth();
    previousHeight = screen.PixelHeight();
    return isResized;
}

void PortraitSafeArea::ChangeSafeAreaInRatio(Rect& area) {
    const float ratio = GetScene().Screen().AspectRatio(), widest = maxScreenWidth / maxScreenHeight;
    if (!(ratio > widest)) return;
    // The share of the width that is too much: a ratio of 1 against a widest of 0.75 cuts 0.25, so
    // a full width becomes 0.75 and starts at 0.125.
    const float cut = (ratio - widest) / ratio;
    area.width -= cut;
    area.x += cut / 2;
}

void PortraitSafeArea::Describe(Fields& fields) {
    fields.Add("maxScreenWidth", maxScreenWidth).Add("maxScreenHeight", maxScreenHeight);
}

}  // namespace ui
