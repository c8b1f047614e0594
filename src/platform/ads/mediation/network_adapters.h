#pragma once

#include "engine/core/listeners.h"

#include <vector>

namespace platform::promotion {

// Each ad network has switches of its own, which the mediation's configuration doesn't reach. One that fails
// is logged, and doesn't hold up the others.

// Passes on whether the age check forbids targeted ads.
struct AdRestrictionApplier {
    static engine::Subscription Subscribe();
};

// Passes on the opt-out of a player in the United States, whenever it changes.
struct UsOptOutConsentAgree {
    static engine::Subscription Subscribe();
};

// Switches on Limited Data Use, once an installation.
struct AdSettingSender {
    static constexpr const char* AudienceNetworkLduFlagEnabledKey =
        "QorviPlatform_AudienceNetworkLduFlagEnabled";

    static void Send();
};

}  // namespace platform::promotion
