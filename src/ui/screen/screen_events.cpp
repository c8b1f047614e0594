/*
 * Keeps the listeners to all steps in one singleton, as a table by kind and step, with a separate
 * list for the tools. Subscribing wraps a listener so that it reads and sets the failure flag
 * which PublishStep hands through the list. Both ways of publishing go through Attempt, so a
 * failing listener does not disturb the publisher.
 */
#include "ui/screen/screen_events.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/screen/screen_change.h"

#include <array>

#include <fmt/format.h>

namespace ui {
namespace {

// These names are looked up by the values of ScreenKind and ScreenStep, and their counts give the
// table its size, so order and length have to match the enumerations.
constexpr std::array hubNames{"GameSceneEvent", "PopupEvent"};
constexpr std::array stepNames{"OnWillEnter", "OnDidEnter", "OnWillLeave", "OnDidLeave"};

struct ScreenListeners : foundation::Singleton<ScreenListeners> {
    // Each is told whether one before it has failed.
    using OfStep = engine::Listeners<bool&>;

    OfStep& Of(ScreenKind kind, ScreenStep step) {
        return steps[static_cast<size_t>(kind)][static_cast<size_t>(step)];
    }

    std::array<std::array<OfStep, stepNames.size()>, hubNames.size()> steps;
    engine::Listeners<IHandler&, ScreenTools::Action> tools;
};

}  // namespace

engine::Subscription SubscribeToStep(ScreenKind kind, ScreenStep step, std::function<void()> listener) {
    return ScreenListeners::Instance().Of(kind, step).Add([listener = std::move(listener)](bool& hasFailed) {
        // The flag is raised before the call and lowered only after a normal return. When a
        // listener throws it stays raised, and a later one in the same round returns here without
        // being called.
        if (std::exchange(hasFailed, true)) return;
        listener();
        hasFailed = false;
    });
}

void PublishStep(ScreenKind kind, ScreenStep step) {
    const std::string operation = fmt::format("{}.Publish{}", hubNames[static_cast<size_t>(kind)],
                                              stepNames[static_cast<size_t>(step)]);
    foundation::Debugger::Verbose(operation + " START");
    bool hasFailed = false;
    Attempt(operation, [&] { ScreenListeners::Instance().Of(kind, step).Call(hasFailed); });
}

engine::Subscription ScreenTools::Listen(engine::Listeners<IHandler&, Action>::Listener listener) {
    return ScreenListeners::Instance().tools.Add(std::move(listener));
}

void ScreenTools::Publish(IHandler& screen, Action action) {
    Attempt("ScreenTools.Publish", [&] { ScreenListeners::Instance().tools.Call(screen, action); });
}

}  // namespace ui
