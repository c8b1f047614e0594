#pragma once

#include "engine/core/listeners.h"

#include <functional>

namespace ui {

class IHandler;

enum class ScreenKind { Page, Popup };
enum class ScreenStep { WillEnter, DidEnter, WillLeave, DidLeave };

engine::Subscription SubscribeToStep(ScreenKind kind, ScreenStep step, std::function<void()> listener);
void PublishStep(ScreenKind kind, ScreenStep step);

// Tells anyone that a page or popup comes or goes, right after its own hook of the same name. A listener that
// fails is logged, and those after it are not called that time.
template <ScreenKind kind>
class ScreenEvent {
public:
    using Listener = std::function<void()>;
    using enum ScreenStep;

    static engine::Subscription OnWillEnter(Listener told) {
        return SubscribeToStep(kind, WillEnter, std::move(told));
    }
    static engine::Subscription OnDidEnter(Listener told) {
        return SubscribeToStep(kind, DidEnter, std::move(told));
    }
    static engine::Subscription OnWillLeave(Listener told) {
        return SubscribeToStep(kind, WillLeave, std::move(told));
    }
    static engine::Subscription OnDidLeave(Listener told) {
        return SubscribeToStep(kind, DidLeave, std::move(told));
    }

    static void PublishOnWillEnter() { PublishStep(kind, WillEnter); }
    static void PublishOnDidEnter() { PublishStep(kind, DidEnter); }
    static void PublishOnWillLeave() { PublishStep(kind, WillLeave); }
    static void PublishOnDidLeave() { PublishStep(kind, DidLeave); }
};

using GameSceneEvent = ScreenEvent<ScreenKind::Page>;
using PopupEvent = ScreenEvent<ScreenKind::Popup>;

// Where the developers' tools hang their hot keys and cheat buttons on the page or popup that is shown: it is
// attached after its OnWillEnter and detached before its OnWillLeave. One that is destroyed while it is shown
// is not detached, so keep an InterfaceHandle.
class ScreenTools {
public:
    enum class Action { Attach, Detach };

    static engine::Subscription Listen(engine::Listeners<IHandler&, Action>::Listener listener);
    static void Publish(IHandler& screen, Action action);
};

}  // namespace ui
