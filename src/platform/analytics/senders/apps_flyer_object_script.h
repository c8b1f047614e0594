#pragma once

#include "engine/core/json/json_value.h"
#include "engine/device/attribution_sdk.h"
#include "engine/scene/component.h"

#include <string>

namespace platform {

// Writes the attribution SDK's callbacks to its log, and does nothing else with them.
class CustomAppsFlyerObjectScript : public engine::Component, public engine::IConversionReceiver {
public:
    void OnConversionDataSuccess(const std::string& conversionData) override;
    void OnConversionDataFail(const std::string& error) override;
    void OnAppOpenAttribution(const std::string& attributionData) override;
    void OnAppOpenAttributionFailure(const std::string& error) override;

protected:
    virtual void TakeConversionData(const engine::JsonObject& /*data*/) {}
};

// Starts the SDK in its first frame, and stores in the profile how the player came to the game.
class AppsFlyerObjectScript final : public CustomAppsFlyerObjectScript {
public:
    void WhenStarted() override;
    void WhenDestroyed() override { receiving.Cancel(); }

    std::string devKey;  // never logged
    std::string appID;
    std::string UWPAppID;
    bool getConversionData = false;

private:
    void TakeConversionData(const engine::JsonObject& data) override;

    engine::Subscription receiving;
};

// Makes the two known to templates.
void RegisterAttributionComponents();

}  // namespace platform
