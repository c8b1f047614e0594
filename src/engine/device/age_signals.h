#pragma once

#include "engine/device/phone_service.h"

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

// What the Android stores tell of the player's age. Unlike other services they call on a thread of their own.
// The operations are named as the plugin calls them.
class AgeSignalsCallBack {
public:
    virtual ~AgeSignalsCallBack() = default;

    // Around the store's question whether the game may know.
    virtual void onAccessRequestStarted() = 0;
    virtual void onAccessRequestFinished() = 0;

    virtual void onVerified() = 0;
    virtual void onSupervised(int ageLower, int ageUpper, const std::string& result, const std::string& id,
                              const std::string& mostRecentApprovalDate) = 0;
    virtual void onUnknown(const std::string& reason) = 0;
    virtual void onError(const std::optional<std::string>& errorMessage) = 0;
};

class AgeSignalsPlugin : public PhoneService<AgeSignalsPlugin> {
public:
    // The call has arrived and failed inside the plugin, which may answer all the same.
    struct InnerFailure : std::runtime_error {
        using runtime_error::runtime_error;
    };

    // An older plugin lacks the check of a store.
    virtual bool HasMethod(std::string_view name) = 0;
    virtual void checkAgeSignalsAndroid(std::shared_ptr<AgeSignalsCallBack> callback) = 0;
    virtual void checkAgeSignalsAmazon(std::shared_ptr<AgeSignalsCallBack> callback, const std::string& path,
                                       const std::string& authority) = 0;
};

// The same on an iPhone. It answers with JSON, by calling operations of the scene's object of this name.
class AgeRangePlugin : public PhoneService<AgeRangePlugin> {
public:
    static constexpr const char* listenerName = "AgeiOSListener";

    // Answers by "ResponseAgeRange".
    virtual void RequestAgeRange(int threshold) = 0;
    // Answers by "ResponseSignificantChange", when a parent has decided.
    virtual void RequestSignificantChangeConsent(const std::string& updateDescription) = 0;
};

}  // namespace engine
