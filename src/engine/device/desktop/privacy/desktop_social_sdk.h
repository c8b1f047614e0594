/*
 * Desktop versions of two social SDK interfaces that hand their calls to the StandIn base; the
 * only state of their own is the flag that IsInitialized reports, and it starts out false.
 */
#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/social_sdk.h"

namespace engine {

// These two only note their calls.
class DesktopSocialSdk final : public SocialSdk, public StandIn {
public:
    bool IsInitialized() const override { return isInitialized; }
    void Init(std::function<void()> completed) override;
    // Nothing follows here that a fault could hold back, so the result of Accept is dropped.
    void ActivateApp() override { Accept("ActivateApp"); }
    void SetDataProcessingOptions(const std::vector<std::string>& options, int country, int state) override;

private:
    bool isInitialized = false;
};

class DesktopSocialAdSdk final : public SocialAdSdk, public StandIn {
public:
    void SetDataProcessingOptions(const std::vector<std::string>& options) override;
    void SetDataProcessingOptions(const std::vector<std::string>& options, int country, int state) override;
};

}  // namespace engine
