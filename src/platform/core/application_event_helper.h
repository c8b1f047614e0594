#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <vector>

namespace platform {

// A listener leaves the helper by itself when it goes.
class IApplicationEventListener {
public:
    virtual ~IApplicationEventListener();

    // The smaller are called first; equals in the order in which they came.
    virtual int CallbackOrder() const { return 0; }
    virtual void OnApplicationFocus(bool /*focused*/) {}
    virtual void OnApplicationPause(bool /*paused*/) {}
    virtual void OnApplicationQuit() {}
};

class IOnGUIListener {
public:
    virtual ~IOnGUIListener();

    // Once for each picture that is drawn.
    virtual void OnGUI() = 0;
};

// Where focus, pause and quit enter the platform. The first listener that fails ends that event's dispatch.
// Who comes during a dispatch hears the next event; who leaves during one hears no more. Main thread only.
class ApplicationEventHelper {
public:
    // Once at start-up, when there is a scene.
    static void Initialize();

    static void AddListener(IApplicationEventListener& listener);
    static void RemoveListener(IApplicationEventListener& listener);
    static void AddGuiListener(IOnGUIListener& listener);
    static void RemoveGuiListener(IOnGUIListener& listener);
};

// Hands the engine's notifications to the helper's listeners.
class ApplicationEventComponent final : public engine::Component {
public:
    void WhenCreated() override;
    void WhenDestroyed() override { subscriptions.clear(); }

private:
    std::vector<engine::Subscription> subscriptions;
};

}  // namespace platform
