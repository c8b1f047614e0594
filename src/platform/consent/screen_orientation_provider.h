/*
 * An interface for asking the screen's orientation, with an implementation that reads the device's
 * facts afresh at each call and keeps nothing.
 */
#pragma once

#include "engine/device/device.h"

namespace platform::consent {

class IScreenOrientationProvider {
public:
    virtual ~IScreenOrientationProvider() = default;
    virtual engine::ScreenOrientation GetOrientation() const = 0;
};

class ScreenOrientationProvider final : public IScreenOrientationProvider {
public:
    engine::ScreenOrientation GetOrientation() const override { return engine::Device::Facts().orientation; }
};

}  // namespace platform::consent
