#pragma once

#include "engine/core/listeners.h"
#include "platform/age/restrictions.h"

#include <string>

namespace platform::age_signals {

// A parent's decision about a significant change of the game, which an iPhone leaves to the game to keep.
class SignificantChangeConsent {
public:
    static SignificantChangeStatus Current();
    // Saves it.
    static void SetCurrent(SignificantChangeStatus status);

    // Tells nobody.
    static void Load();
    // The decision is pending from now on, unless this very change has been approved.
    static void Request(const std::string& changeId, const std::string& updateDescription);
    static void Report(bool approved);

    // Whether consent is outstanding, when that changes.
    static engine::Listeners<bool>& OnRequiresChanged();
    static engine::Listeners<SignificantChangeStatus>& OnResponseReceived();
};

}  // namespace platform::age_signals
