#pragma once

#include "engine/core/listeners.h"
#include "platform/ads/ad_type.h"

#include <string>

namespace platform::promotion {

// The manager's way to a mediation SDK.
class IMediationHelper {
public:
    virtual ~IMediationHelper() = default;
    // These two answer QorviConstants::Success or Fail.
    virtual int Initialize() = 0;
    virtual int SetAdsMuted(bool muted) = 0;
    virtual int GetBannerHeightInPixel(AdSize adSize) = 0;
};

// A helper derives from this as well when it can tell that its SDK won't work on this device.
class IMediationUnavailableReporter {
public:
    virtual ~IMediationUnavailableReporter() = default;

    engine::Listeners<const std::string& /*reason*/> OnUnavailable;
};

}  // namespace platform::promotion
