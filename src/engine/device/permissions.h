#pragma once

#include "engine/device/phone_service.h"

#include <functional>
#include <string>

namespace engine {

// The numbers are the codes that callers compare with.
enum class PermissionState { Denied = 0, MayAsk = 1, Granted = 2 };

// What the player allows the game, by the system's names: "android.permission.POST_NOTIFICATIONS".
class Permissions : public PhoneService<Permissions> {
public:
    virtual PermissionState StateOf(const std::string& permission) = 0;
    // Answers inside the call when there is nothing left to ask.
    virtual void Request(const std::string& permission, std::function<void(PermissionState)> answer) = 0;
};

}  // namespace engine
