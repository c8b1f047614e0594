#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "platform/mobile_sdk/ump_result.h"

#include <memory>
#include <optional>

namespace platform {

// No result stands for a failure that has been logged.
using UmpTask = engine::Task<std::optional<UmpResult>>;

class IUmpConsent {
public:
    virtual ~IUmpConsent() = default;
    virtual UmpTask Show() = 0;
    virtual UmpTask ShowAgain() = 0;
};

// An implementation may offer these as well.
class IUmpPrivacyOptions {
public:
    virtual ~IUmpPrivacyOptions() = default;
    virtual bool IsUsPrivacyOptionsRequired() const = 0;
    virtual UmpTask ShowPrivacyOptionsAsync() = 0;
};

// The front of the ad network's consent platform. Whatever fails, its operations end with a result.
class UmpHelper {
public:
    static bool UmpImplemented();
    // QorviConstants::Fail for none; the earlier one then stays.
    static int SetUmpConsent(std::shared_ptr<IUmpConsent> consent);

    // The form at the start, if the player has to be asked.
    static engine::Task<UmpResult> ShowConsent();
    // The form on the player's wish.
    static engine::Task<UmpResult> ShowConsentAgain();
    // Hears the results of these two, where there is an implementation.
    static engine::Listeners<const UmpResult&>& OnChangeConsent();

    static bool IsUsPrivacyOptionsRequired();
    static engine::Task<UmpResult> ShowPrivacyOptionsAsync();
};

}  // namespace platform
