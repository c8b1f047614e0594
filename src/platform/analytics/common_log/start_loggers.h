#pragma once

#include "engine/core/listeners.h"
#include "platform/analytics/common_log/common_log_event_sender.h"

#include <functional>

namespace platform::commonlog {

// Sends how long the game took to its first page.
class BootTimeLogger {
public:
    using PageEvent = std::function<engine::Subscription(std::function<void()> listener)>;

    // Once at start-up, with ui::GameSceneEvent::OnDidEnter. Does nothing unless the terms are agreed by
    // then.
    static void RegisterEvent(const PageEvent& onDidEnter);

private:
    static void OnDidEnter();
};

// Counts this run when it is made, and sends how long the game took to become usable.
class LoadingTimeLogger final : public ICommonLogger {
public:
    LoadingTimeLogger();

    // Once at most, and not after a pause, which would spoil the time.
    void SendLog();
    void OnApplicationPause(bool paused) override { hasBeenPaused = hasBeenPaused || paused; }

private:
    bool hasBeenPaused = false;
    bool hasBeenSent = false;
};

}  // namespace platform::commonlog
