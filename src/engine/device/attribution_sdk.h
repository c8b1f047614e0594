#pragma once

#include "engine/core/listeners.h"
#include "engine/core/ordered_map.h"
#include "engine/core/tasks/task.h"
#include "engine/device/phone_service.h"

#include <optional>
#include <string>

namespace engine {

// Hears how the player came to the game. The data is the text of a JSON object.
class IConversionReceiver {
public:
    virtual ~IConversionReceiver() = default;
    virtual void OnConversionDataSuccess(const std::string& conversionData) = 0;
    virtual void OnConversionDataFail(const std::string& error) = 0;
    virtual void OnAppOpenAttribution(const std::string& attributionData) = 0;
    virtual void OnAppOpenAttributionFailure(const std::string& error) = 0;
};

using AttributionValues = OrderedMap<std::string, std::string>;

struct AdRevenue {
    std::string monetizationNetwork;
    int mediationNetwork = 0;
    std::string currency;
    double revenue = 0;
};

// The SDK of the service that tells which campaign an install is owed to. What it is given waits for
// StartSdk, and is dropped after StopSdk. It fails by throwing.
class AttributionSdk : public PhoneService<AttributionSdk> {
public:
    // The receiver, if there is one, is called for as long as the subscription is kept.
    virtual Subscription InitSdk(const std::string& devKey, const std::string& appId,
                                 IConversionReceiver* receiver) = 0;
    // It then reads the consent platform's strings by itself.
    virtual void EnableConsentStringCollection() = 0;
    virtual void StartSdk() = 0;
    virtual void StopSdk() = 0;

    virtual std::string GetInstallId() = 0;
    // The service learns of an uninstall when a push to this token fails.
    virtual void UpdateUninstallToken(const std::string& token) = 0;

    virtual void SendEvent(const std::string& name, const AttributionValues& values) = 0;
    virtual void LogAdRevenue(const AdRevenue& revenue, const AttributionValues& additional) = 0;
    // The most that a thousand impressions of that type can have earned, if it is known.
    virtual Task<std::optional<double>> GetEcpmCap(std::string adType) = 0;

    // Into its own log.
    virtual void Log(const std::string& tag, const std::string& text) = 0;
};

}  // namespace engine
