#pragma once

#include "tools/panel/form_view.h"

namespace tools {

// A tab that is written anew when it is shown and then each second, at any speed of the game.
class RefreshingView : public FormView {
public:
    void WhenEnabled() override { refreshRoutine = StartRoutine(RefreshEachSecond()); }
    void WhenDisabled() override { StopRoutine(refreshRoutine); }

private:
    engine::Task<> RefreshEachSecond();

    engine::RoutineId refreshRoutine = 0;
};

}  // namespace tools
