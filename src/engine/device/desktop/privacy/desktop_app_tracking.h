#pragma once

#include "engine/device/app_tracking.h"
#include "engine/device/desktop/stand_in.h"

namespace engine {

class Preferences;
class SystemScreens;

class DesktopAppTracking final : public AppTracking, public StandIn {
public:
    DesktopAppTracking(SystemScreens& screens, Preferences& storage) : screens(screens), storage(storage) {}

    void Request() override;
    TrackingAuthorizationStatus Status() const override;
    std::string SystemVersion() const override;

    // As the player, or his parents, do in the phone's settings.
    void Set(TrackingAuthorizationStatus status);

private:
    SystemScreens& screens;
    Preferences& storage;
};

}  // namespace engine
