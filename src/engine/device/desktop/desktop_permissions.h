#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/permissions.h"

namespace engine {

class Preferences;
class SystemScreens;

// Asks until the player has allowed it, or refused it twice.
class DesktopPermissions final : public Permissions, public StandIn {
public:
    DesktopPermissions(SystemScreens& screens, Preferences& storage) : screens(screens), storage(storage) {}

    PermissionState StateOf(const std::string& permission) override;
    void Request(const std::string& permission, std::function<void(PermissionState)> answer) override;

    // As the player does in the phone's settings.
    void Set(const std::string& permission, PermissionState state);
    // For the phone's other services: no call of the game, so it is not noted and can't fail.
    PermissionState Stored(const std::string& permission) const;
    // Once; the game may still ask.
    bool WasRefused(const std::string& permission) const;

private:
    void Refuse(const std::string& permission);

    SystemScreens& screens;
    Preferences& storage;
};

}  // namespace engine
