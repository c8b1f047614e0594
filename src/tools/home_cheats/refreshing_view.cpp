/*
 * Redraws the tab, waits a second and starts over until WhenDisabled stops the routine.
 */
#include "tools/home_cheats/refreshing_view.h"

#include "engine/core/frame_loop.h"

namespace tools {

engine::Task<> RefreshingView::RefreshEachSecond() {
    while (true) {
        Body().Redraw();
        co_await engine::UnscaledDelay(1);
    }
}

}  // namespace tools
