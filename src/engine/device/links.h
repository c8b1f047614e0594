#pragma once

#include "engine/device/phone_service.h"

#include <string>

namespace engine {

// Leaves the game for the app that handles an address.
class Links : public PhoneService<Links> {
public:
    virtual bool CanOpenUrl(const std::string& url) = 0;
    virtual void OpenUrl(const std::string& url) = 0;
    // The page of that app in the phone's store.
    virtual void OpenStore(const std::string& applicationId) = 0;
    // The address by which another app has opened the game; empty when the player started it himself.
    virtual std::string ActivationUrl() = 0;
};

}  // namespace engine
