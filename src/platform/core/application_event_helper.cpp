/*
 * Passes the engine's focus, pause, quit and draw notifications on to listeners that register from
 * anywhere in the program. The listeners sit in one shared registry, apart from the component that
 * holds the engine subscriptions, so they may register before Initialize has created it. Focus,
 * pause and quit go through DispatchEvent, which sorts by CallbackOrder; drawing goes through
 * RunGuiPass, in the order of registration.
 */
#include "platform/core/application_event_helper.h"

#include "engine/core/application.h"
#include "engine/core/stack_trace.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform {
namespace {

using foundation::QorviLogger;

// Holds plain pointers and owns none of them. Each listener's destructor takes its own pointer
// out, which keeps the lists free of dead entries.
struct EventListeners : foundation::Singleton<EventListeners> {
    std::vector<IApplicationEventListener*> listeners;
    std::vector<IOnGUIListener*> guiListeners;
};

template <typename T>
bool IsAmong(const std::vector<T*>& set, const T* listener) {
    return std::ranges::find(set, listener) != set.end();
}

// A listener that registers twice is still called once for each event.
template <typename T>
void AddOnce(std::vector<T*>& set, T* listener) {
    if (!IsAmong(set, listener)) set.push_back(listener);
}

void DispatchEvent(const char* operation, const std::function<void(IApplicationEventListener&)>& call) {
    ModuleGuard(operation, [&] {
        const std::string heading = fmt::format("-------- ApplicationEventComponent :: {} :: ", operation);
        QorviLogger::Log(heading + "Start");
        // A reference to the live list, to be asked during the loop, while the sorted copy is what
        // the loop walks. Calls may therefore add or remove listeners without upsetting the
        // iteration.
        const auto& registered = EventListeners::Instance().listeners;
        auto sorted = registered;
        // Stable, so that equal orders keep their registration order: A with 0, B with -1 and C
        // with 0 are called as B, A, C.
        std::ranges::stable_sort(sorted, {}, &IApplicationEventListener::CallbackOrder);
        for (IApplicationEventListener* listener : sorted) {
            // One that has left may be gone.
            if (!IsAmong(registered, listener)) continue;
            QorviLogger::Log(heading + "in Loop :: event : " + engine::NameOf(typeid(*listener)));
            call(*listener);
        }
        QorviLogger::Log(heading + "End");
    });
}

void RunGuiPass() {
    ModuleGuard("OnGUI", [] {
        const auto& listeners = EventListeners::Instance().guiListeners;
        // Goes by index and reads the size anew each time, because OnGUI may register a listener
        // and make the vector move its storage. Such a newcomer is still called in this pass.
        for (size_t i = 0; i < listeners.size(); ++i)
            listeners[i]->OnGUI();
    });
}

}  // namespace

// Does nothing for a listener that was never added or has already left, since erasing an absent
// pointer changes nothing.
IApplicationEventListener::~IApplicationEventListener() {
    ApplicationEventHelper::RemoveListener(*this);
}

IOnGUIListener::~IOnGUIListener() {
    ApplicationEventHelper::RemoveGuiListener(*this);
}

void ApplicationEventHelper::Initialize() {
    QorviLogger::Log("-------- ApplicationEventHelper :: Initialize :: create ApplicationEventComponent");
    engine::Scene::Current()
        .Root()
        .AddChild("QorviPlatformBaseApplicationEventHelper")
        .Add<ApplicationEventComponent>();
}

void ApplicationEventHelper::AddListener(IApplicationEventListener& listener) {
    AddOnce(EventListeners::Instance().listeners, &listener);
}

void ApplicationEventHelper::RemoveListener(IApplicationEventListener& listener) {
    std::erase(EventListeners::Instance().listeners, &listener);
}

void ApplicationEventHelper::AddGuiListener(IOnGUIListener& listener) {
    AddOnce(EventListeners::Instance().guiListeners, &listener);
}

void ApplicationEventHelper::RemoveGuiListener(IOnGUIListener& listener) {
    std::erase(EventListeners::Instance().guiListeners, &listener);
}

void ApplicationEventComponent::WhenCreated() {
    using engine::Application;
    QorviLogger::Log(fmt::format("-------- ApplicationEventComponent :: created :: {}", Object().Id()));
    // The subscriptions last as long as this component keeps them. WhenDestroyed clears them,
    // which stops the dispatch but leaves the registered listeners in place.
    subscriptions = {
        Application::OnFocus([](bool focused) {
            DispatchEvent("OnApplicationFocus",
                          [&](auto& listener) { listener.OnApplicationFocus(focused); });
        }),
        Application::OnPause([](bool paused) {
            DispatchEvent("OnApplicationPause", [&](auto& listener) { listener.OnApplicationPause(paused); });
        }),
        Application::OnEnd(
            [] { DispatchEvent("OnApplicationQuit", [](auto& listener) { listener.OnApplicationQuit(); }); }),
        engine::FrameLoop::Current().On(engine::FramePhase::Draw, RunGuiPass)};
}

}  // namespace platform
