#pragma once

#include "engine/core/tasks/task_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/ads/ad_units.h"
#include "platform/core/application_event_helper.h"

namespace platform::promotion {

// The screen stays locked until an ad reports its close, and such a report can get lost. So this holds the
// callback while the ad is on, and calls it itself when the game has been back for a while without one.
class ClosedCallbackSafeResolver : public IApplicationEventListener {
public:
    void OnApplicationPause(bool paused) override;

protected:
    explicit ClosedCallbackSafeResolver(std::string className) : className(std::move(className)) {}

    bool Hold(std::function<void()> delivery, float newDelay);
    void Drop();

private:
    void Register();
    void UnRegister();
    engine::Task<> Resolve();
    void Log(const std::string& text) const;

    const std::string className;
    std::function<void()> cachedCallback;
    bool registered = false;
    float delay = 2;
    // Tells a wait that its own show is over, although a callback is held.
    int showCount = 0;
    engine::TaskScope waits{"the wait for an ad's close"};
};

template <typename Unit>
class SafeResolverOf : public ClosedCallbackSafeResolver, public foundation::Singleton<SafeResolverOf<Unit>> {
public:
    SafeResolverOf()
        : ClosedCallbackSafeResolver(Unit::AdType == AdType::VIDEO
                                         ? "AdManagerVideoClosedCallbackSafeResolver"
                                         : "AdManagerInterstitialClosedCallbackSafeResolver") {}

    // The delay is game time, from the return. False while it covers another ad.
    static bool SetCallback(typename Unit::CloseCallback callback, typename Unit::Result result,
                            float delay) {
        return SafeResolverOf::Instance().Hold(
            [=] {
                if (callback) callback(result);
            },
            delay);
    }
    static void SetResolved() { SafeResolverOf::Instance().Drop(); }
};

using AdManagerInterstitialClosedCallbackSafeResolver = SafeResolverOf<Interstitial>;
using AdManagerVideoClosedCallbackSafeResolver = SafeResolverOf<Video>;

}  // namespace platform::promotion
