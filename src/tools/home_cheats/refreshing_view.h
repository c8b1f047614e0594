#pragma once

#include "engine/scene/component.h"

namespace tools {

// A tab that is written anew when it is shown and then each second, at any speed of the game.
class RefreshingView : public engine::Component {
public:
    void WhenEnabled() override { refreshRoutine = StartRoutine(RefreshEachSecond()); }
    void WhenDisabled() override { StopRoutine(refreshRoutine); }

protected:
    virtual void Refresh() = 0;

private:
    engine::Task<> RefreshEachSecond();

    engine::RoutineId refreshRoutine = 0;
};

}  // namespace tools
