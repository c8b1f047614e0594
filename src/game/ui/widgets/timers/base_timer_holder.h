#pragma once

#include "engine/core/moment.h"
#include "engine/scene/component.h"
#include "platform/time/utility/timer.h"

#include <functional>
#include <string>

namespace engine {
class TextLabel;
}

namespace game {

// A label that shows the time left until a moment: "2d 5h", "1day", "05:03:09", and then "Finished!".
// It counts against the server's clock. Clock, format and last text can be changed for a feature's own.
class BaseTimerHolder : public engine::Component {
public:
    using Callback = std::function<void()>;
    using Format = std::function<std::string(engine::TimeSpan)>;

    static std::string GetDisplayByFormat(engine::TimeSpan span);
    void SetFormat(Format newFormat) { format = std::move(newFormat); }

    // Counts by itself, and calls back when the time has come.
    virtual void StartTimer(engine::Moment destTime, Callback onFinished = {}) = 0;
    void StartTimer(const platform::utility::Timer& timer, Callback onFinished = {}) {
        StartTimer(timer.End(), std::move(onFinished));
    }
    // The text stays as it is.
    virtual void StopTimer() = 0;

    // These write once, and neither start nor stop the counting. No timer changes nothing.
    void SetTimerText(const platform::utility::Timer* timer);
    void SetTimerText(engine::Moment destTime) { ShowTimeLeft(TimeLeft(destTime)); }
    void UpdateTimerText(engine::TimeSpan span);
    virtual void SetTimerWhenFinished(const Callback& onFinished = {});

    void Describe(engine::Fields& fields) override;

protected:
    // Writes now and every second, with `eachTick` before it, until the time has come.
    engine::Task<> CountDown(engine::Moment destTime, Callback onFinished, Callback eachTick = {});
    void SetClock(platform::TimeBase newClock) { clock = newClock; }
    engine::TimeSpan TimeLeft(engine::Moment destTime) const;
    void ShowText(std::string text);

private:
    void ShowTimeLeft(engine::TimeSpan span);

    engine::TextLabel* timerText = nullptr;
    platform::TimeBase clock = platform::TimeBase::Server;
    Format format = GetDisplayByFormat;
    std::string finishText = "Finished!";
};

}  // namespace game
