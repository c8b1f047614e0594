#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/links.h"

namespace engine {

class SystemScreens;

// Shows where an address would lead. Nothing is opened on the computer.
class DesktopLinks final : public Links, public StandIn {
public:
    explicit DesktopLinks(SystemScreens& screens) : screens(screens) {}

    bool CanOpenUrl(const std::string& url) override;
    void OpenUrl(const std::string& url) override;
    void OpenStore(const std::string& applicationId) override;
    std::string ActivationUrl() override { return Accept("ActivationUrl") ? activationUrl : ""; }

    std::string activationUrl;

private:
    void ShowApp(std::string app, std::string message, std::string address);

    SystemScreens& screens;
};

}  // namespace engine
