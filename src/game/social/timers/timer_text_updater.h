#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "game/social/timers/timer_datasource.h"

namespace engine {
class TextLabel;
}

namespace game {

using CustomEngineEvent = engine::Listeners<>;

// Shows what is left of a kind of timer, while it is switched on.
class TimerTextUpdater final : public engine::Component {
public:
    // Also at once, when it is switched on without a running timer.
    CustomEngineEvent onTimerEnd;

    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    std::string GetTimerText(engine::Moment endUtc) const;
    void OnTimerUpdate(engine::Moment endUtc);
    void OnTimerEnd();
    void SetTimerFinished();

    std::string type;
    engine::TextLabel* text = nullptr;  // the first one below, unless another is named
    std::string finishedText = "Finished!";
    const TimerTypeImpl* timerType = nullptr;
    int updateTimerListenerKey = -1, endTimerListenerKey = -1;
};

}  // namespace game
