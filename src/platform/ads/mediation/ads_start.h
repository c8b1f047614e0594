#pragma once

#include "foundation/diagnostics/singleton.h"
#include "platform/ads/ad_manager.h"

namespace platform::promotion {

// Its first use plugs the mediation, its units and its networks in, and makes the manager. That one is then
// added to the module contexts, after the PlatformContext.
class AdsStart : public foundation::Singleton<AdsStart> {
public:
    AdsStart();

    AdManager manager;

private:
    std::vector<engine::Subscription> subscriptions;
};

}  // namespace platform::promotion
