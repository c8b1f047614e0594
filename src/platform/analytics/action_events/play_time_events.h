#pragma once

#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/stopwatch.h"
#include "platform/analytics/action_events/action_event_base.h"
#include "platform/core/application_event_helper.h"

#include <optional>

namespace platform {

// The seconds in the foreground, over all runs. They are stored at each pause, so a stretch that ends without
// one is not counted.
class PlayClock final : public IApplicationEventListener {
public:
    explicit PlayClock(std::string key);

    float GetTotalSeconds() const;
    void OnApplicationPause(bool paused) override;

private:
    std::string key;
    float earlierSeconds;
    std::optional<foundation::Stopwatch> stopwatch{std::in_place};  // none in a pause
};

// From 0 to 63: the minutes of play up to ten, and their logarithm from there.
int GetPlayConversionValue(float seconds);

// Counts the minutes of play in tens.
class PlayTimeEvent final : public ActionEventBase {
public:
    PlayTimeEvent();
    void Start() override { updating = Update(); }

private:
    engine::Task<> Update();
    void UpdateValue(float accumulatedPlayTime);

    engine::Task<> updating;
};

// Sends each conversion value that the play of the first 24 hours reaches.
class FirstDayPlayTimeEvent final : public ActionEventBase {
public:
    FirstDayPlayTimeEvent();
    void Start() override;

private:
    engine::Task<> updating;
};

// The same values without an action event, and with a value 0 before them. The game uses the event.
class Skan {
public:
    static void Begin();

private:
    static void SendConversionValue(int value);
};

}  // namespace platform
