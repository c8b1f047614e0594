#pragma once

#include "engine/core/date_time.h"
#include "engine/scene/component.h"

#include <memory>

namespace engine {
class TextLabel;
}
namespace platform::utility {
class Timer;
}

namespace game {

class IEventManager {
public:
    using TimerPtr = std::shared_ptr<const platform::utility::Timer>;

    virtual ~IEventManager() = default;
    virtual engine::DateTime GetEventBeginDate() const = 0;
    virtual engine::DateTime GetEventEndDate() const = 0;
    virtual bool CanShowEvent() const = 0;
    // May be none.
    virtual TimerPtr GetEventTimer() const = 0;
};

// An icon that counts its event's time down, and hides when that is up. Hidden, it stops counting until the
// next StartTimer.
class EventIconStatus : public engine::Component {
public:
    // The event outlives the icon.
    void InitEventIconStatus(IEventManager& manager);
    void StartTimer();
    void StopTimer() { StopRoutine(timerRoutine); }

    virtual void OnClickEventIcon() = 0;
    virtual void UpdateEventIcon() = 0;

    void WhenDisabled() override { StopTimer(); }
    void Describe(engine::Fields& fields) override;

protected:
    // The format that fits at the start stays.
    virtual engine::Task<> CoUpdateTimer(IEventManager::TimerPtr timer);
    virtual void OnTimerEnds();

    engine::TextLabel* timerText = nullptr;
    IEventManager* eventManager = nullptr;

private:
    engine::RoutineId timerRoutine = 0;
};

}  // namespace game
