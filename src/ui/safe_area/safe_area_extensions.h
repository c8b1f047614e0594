#pragma once

#include "ui/safe_area/extensible_safe_area.h"

namespace ui {

// Moves the edges of the safe area on an iOS device with a notch, where it leaves more room than needed.
class IosNotchOffsetSafeAreaExtension final : public AbstractSafeAreaExtension {
public:
    // Fractions of the screen's height; upwards is positive.
    float topRatioOffset = 0, bottomRatioOffset = 0;
    // For testers only: pretends such a device.
    bool fakeDevice = false;

    bool IsNotchDevice() const;

    bool NeedUpdate() override { return false; }
    void ChangeSafeAreaInPixel(engine::Rect&) override {}
    void ChangeSafeAreaInRatio(engine::Rect& area) override;
    void Describe(engine::Fields& fields) override;
};

// Narrows the safe area from both sides on a screen that is wider than these proportions.
class PortraitSafeArea final : public AbstractSafeAreaExtension {
public:
    float maxScreenWidth = 3, maxScreenHeight = 4;

    // Once after each change of the screen's size.
    bool NeedUpdate() override;
    void ChangeSafeAreaInPixel(engine::Rect&) override {}
    void ChangeSafeAreaInRatio(engine::Rect& area) override;
    void Describe(engine::Fields& fields) override;

private:
    int previousWidth = 0, previousHeight = 0;
};

}  // namespace ui
