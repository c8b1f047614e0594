/*
 * Delivers an ad's close callback when the ad itself does not. Hold stores it and listens for
 * pauses; the return from a pause starts Resolve, which waits for the delay and then calls it,
 * unless Drop has cleared it.
 */
#include "platform/ads/closed_callback_safe_resolver.h"

#include "engine/core/frame_loop.h"
#include "platform/ads/promotion_log.h"
#include "platform/core/platform.h"

namespace platform::promotion {

bool ClosedCallbackSafeResolver::Hold(std::function<void()> delivery, float newDelay) {
    if (registered) {
        Log("SetCallback already registered");
        return false;
    }
    Log(foundation::Format("SetCallback registered, delay:{0}f", newDelay));
    if (cachedCallback) FailAssertion("{0}.SetCallback _cachedCallback already registered", className);
    cachedCallback = std::move(delivery);
    delay = newDelay;
    ++showCount;
    Register();
    return true;
}

void ClosedCallbackSafeResolver::Drop() {
    Log("SetResolved");
    cachedCallback = nullptr;
    if (registered) UnRegister();
}

void ClosedCallbackSafeResolver::Register() {
    Log("Register");
    ApplicationEventHelper::AddListener(*this);
    registered = true;
}

void ClosedCallbackSafeResolver::UnRegister() {
    Log("UnRegister");
    ApplicationEventHelper::RemoveListener(*this);
    registered = false;
}

void ClosedCallbackSafeResolver::OnApplicationPause(bool paused) {
    Log(foundation::Format("OnApplicationPause paused:{0}", paused));
    if (paused) return;
    waits.Run(Resolve());
    // One return is enough. From here Hold accepts the next ad, even while the wait goes on.
    UnRegister();
}

engine::Task<> ClosedCallbackSafeResolver::Resolve() {
    Log("Resolve wait");
    // Say show 1 is dropped and show 2 held during the wait: 1 no longer equals 2, so the old wait
    // ends without touching the new callback.
    const auto isHeld = [this, show = showCount] { return cachedCallback && show == showCount; };
    const double end = engine::FrameLoop::Current().Time() + delay;
    while (isHeld() && engine::FrameLoop::Current().Time() < end)
        co_await engine::NextFrame();
    Log("Resolve wait done");
    if (isHeld()) Platform::SafeCallback(std::exchange(cachedCallback, nullptr));
}

void ClosedCallbackSafeResolver::Log(const std::string& text) const {
    LogLine("{0}.{1}", className, text);
}

}  // namespace platform::promotion
