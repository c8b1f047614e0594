/*
 * Waits between tries with a growing pause, cut short when the player or a needed thing returns.
 */
#include "platform/core/growing_pause.h"

#include "engine/core/application.h"
#include "engine/core/frame_loop.h"
#include "platform/http/web_request_helper.h"

namespace platform {

engine::Task<> GrowingPause::Take(std::function<bool()> isThere, std::function<bool()> isEnough) {
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double end = loop.UnscaledTime() + Next();
    bool wasAway = false;
    // The loop's time stands still while the player is away.
    const engine::Subscription returns =
        engine::Application::OnPause([&wasAway](bool isPaused) { wasAway = wasAway || !isPaused; });
    // Next has already doubled the stored pause: 5, 10, 20, 40, 80, 120. An absence waives the end
    // time, but resting servers still hold the try back.
    co_await engine::WaitUntil([&] {
        if (isEnough()) return true;
        if (isThere())
            return (wasAway || loop.UnscaledTime() >= end) &&
                   std::ranges::none_of(servers, WebRequestHelper::IsResting);
        wasAway = true;
        return false;
    });
    if (wasAway) Reset();
}

}  // namespace platform
