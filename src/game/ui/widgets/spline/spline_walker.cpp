/*
 * Each frame adds that frame's share of the duration to a progress from 0 to 1, then places the
 * object there and turns it if asked. The mode decides what happens past the end.
 */
#include "game/ui/widgets/spline/spline_walker.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"

namespace game {

using namespace engine;

void SplineWalker::EachFrame() {
    if (!spline) return;
    // Without a duration one step covers the whole way.
    Advance(duration > 0 ? static_cast<float>(FrameLoop::Current().DeltaTime()) / duration : 1);
    Object().SetWorldPosition(spline->GetPoint(progress));
    if (lookForward) spline->TurnAlong(Object(), progress);
}

void SplineWalker::Advance(float step) {
    progress += goingForward ? step : -step;
    if (progress < 0) {
        progress = -progress;
        goingForward = true;
    } else if (progress > 1 && mode == SplineWalkerMode::PingPong) {
        // The overshoot is kept: 1.05 turns back to 0.95 here, while a loop goes on at 0.05.
        progress = 2 - progress;
        goingForward = false;
    } else if (progress > 1) {
        progress = mode == SplineWalkerMode::Loop ? progress - 1 : 1;
    }
}

void SplineWalker::Describe(Fields& fields) {
    using enum SplineWalkerMode;
    fields.Add("spline", spline)
        .Add("duration", duration)
        .Add("lookForward", lookForward)
        .Choice("mode", mode, {{"once", Once}, {"loop", Loop}, {"ping pong", PingPong}});
}

}  // namespace game
