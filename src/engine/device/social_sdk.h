#pragma once

#include "engine/device/phone_service.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

// The social network's SDK.
class SocialSdk : public PhoneService<SocialSdk> {
public:
    virtual bool IsInitialized() const = 0;
    virtual void Init(std::function<void()> completed) = 0;
    virtual void ActivateApp() = 0;
    virtual void SetDataProcessingOptions(const std::vector<std::string>& options, int country,
                                          int state) = 0;
};

// Its SDK for ads, which has settings of its own.
class SocialAdSdk : public PhoneService<SocialAdSdk> {
public:
    virtual void SetDataProcessingOptions(const std::vector<std::string>& options) = 0;
    virtual void SetDataProcessingOptions(const std::vector<std::string>& options, int country,
                                          int state) = 0;
};

}  // namespace engine
