/*
 * Runs the steps of a screen change so that a failure in one of them does not end the change.
 * Attempt wraps the foreign code and turns a failure into false. NotifyScreen uses it for a
 * screen's hook, and Animate uses it twice, once to start the animation and once to collect its
 * result.
 */
#include "ui/screen/screen_change.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "foundation/diagnostics/guard.h"

namespace ui {

using namespace engine;

namespace {

void CallHook(IHandler& screen, ScreenStep step, const AnyValue& param) {
    switch (step) {
        case ScreenStep::WillEnter:
            return screen.OnWillEnter(param);
        case ScreenStep::DidEnter:
            return screen.OnDidEnter(param);
        case ScreenStep::WillLeave:
            return screen.OnWillLeave();
        case ScreenStep::DidLeave:
            return screen.OnDidLeave();
    }
}

}  // namespace

bool Attempt(std::string_view name, const std::function<void()>& step) {
    try {
        return foundation::Guard<foundation::CodeFamily::Utility>(name, step) ==
               foundation::QorviConstants::Success;
    } catch (const TaskCancelled&) {
        // That was the screen's own token, and means nothing to the change.
        return false;
    }
}

void NotifyScreen(const InterfaceHandle<IHandler>& screen, ScreenKind kind, ScreenStep step,
                  const AnyValue& param) {
    if (screen && step == ScreenStep::WillLeave) ScreenTools::Publish(*screen, ScreenTools::Action::Detach);
    const char* const name = kind == ScreenKind::Page ? "A hook of a page" : "A hook of a popup";
    if (screen && Attempt(name, [&] { CallHook(*screen, step, param); })) PublishStep(kind, step);
    // Tested anew, since the hook or a listener to the step may have destroyed the screen. The
    // tools are attached even when the hook failed, although the step is not published then.
    if (screen && step == ScreenStep::WillEnter) ScreenTools::Publish(*screen, ScreenTools::Action::Attach);
    if (step == ScreenStep::DidEnter || step == ScreenStep::DidLeave)
        Scene::Current().Touches().StartSettling();
}

Task<> Animate(std::string name, std::function<Task<>()> start, CancellationToken cutOff) {
    Task<> animation;
    Attempt(name, [&] { animation = start(); });
    // Cancelling puts an empty task in place of the running one, and the wait below relies on an
    // empty task being done, as it also does when the start failed. The callback is declared after
    // the animation so that it is gone before the task it refers to.
    const CancellationCallback cuttingOff(cutOff, [&animation] { animation = {}; });
    co_await WaitUntil([&animation] { return animation.IsDone(); });
    // An exception from the animation comes out when its result is read, so that happens inside
    // Attempt too.
    Attempt(name, [&animation] { animation.Result(); });
}

}  // namespace ui
