/*
 * Drives the platform's start-up as a fixed series of steps and offers the events that other code
 * hooks into. InitAsync runs the table of steps through AsyncUtility, giving each its share of the
 * progress, and then sets the initialised flag. Handlers and flags live in one shared state. The
 * remaining calls pass application events, alerts and messages on to handlers, the native
 * interface or the scene.
 */
#include "platform/core/platform.h"

#include "engine/scene/scene.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/async_utility.h"
#include "platform/core/module.h"
#include "platform/core/platform_context.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile.h"

#include <array>

#include <fmt/format.h>

namespace platform {
namespace {

using foundation::QorviLogger;

// The handler lists hold their entries weakly: the subscription that Add returns keeps a handler
// alive, and whoever registers must keep it for as long as calls are wanted.
struct PlatformState : foundation::Singleton<PlatformState> {
    bool isInitialized = false;
    bool autoPushPermission = true;
    Handlers<void()> initBAAS, onEnterFromApplicationPause, onShowPushPermission;
    Handlers<engine::Task<>(Progress)> onCompleteInitializeEvents;
};

struct StartUpStep {
    const char* name;
    engine::Task<> (*run)(Progress);
};

// The order is the order of execution. Consent comes before the InitBAAS handlers, these before
// the modules and the profile, and the completion handlers run last, when all of that has been
// gone through.
constexpr std::array<StartUpStep, 6> startUpSteps{{
    {"Platform.PreventInvalidCalendarException", Platform::PreventInvalidCalendarException},
    {"Platform.InitConsentAsync", Platform::InitConsentAsync},
    {"Platform.InvokeInitBass", Platform::InvokeInitBass},
    {"Module.InitAsync", Module::InitAsync},
    {"Profile.Init", Profile::Init},
    {"Platform.InvokeOnCompleteInitializeAsync", Platform::InvokeOnCompleteInitializeAsync},
}};

// Holds the handler, for its task may refer to what it has captured.
template <typename Handler>
engine::Task<> AwaitHandler(std::shared_ptr<Handler> handler, Progress progress) {
    co_await handler->call(std::move(progress));
}

}  // namespace

engine::Task<> Platform::InitAsync(Progress progress) {
    constexpr int count = startUpSteps.size();
    const auto step = [progress](int index) {
        QorviLogger::Log(
            fmt::format("RunActions: Platform.InitAsync Called: Vostrel.{}", startUpSteps[index].name));
        return startUpSteps[index].run(progress.OfStep(index, count));
    };
    co_await AsyncUtility::RunActions("InitAsync", count, step);
    // Set after the last step, so the completion handlers still see IsInitialized as false while
    // they run as part of this start-up.
    PlatformState::Instance().isInitialized = true;
}

bool Platform::IsInitialized() {
    return PlatformState::Instance().isInitialized;
}

Handlers<void()>& Platform::InitBAAS() {
    return PlatformState::Instance().initBAAS;
}

Handlers<engine::Task<>(Progress)>& Platform::OnCompleteInitialize() {
    return PlatformState::Instance().onCompleteInitializeEvents;
}

Handlers<void()>& Platform::OnEnterFromApplicationPause() {
    return PlatformState::Instance().onEnterFromApplicationPause;
}

Handlers<void()>& Platform::OnShowPushPermission() {
    return PlatformState::Instance().onShowPushPermission;
}

// DateTime knows one calendar whatever the device's culture, so there is none to prepare.
engine::Task<> Platform::PreventInvalidCalendarException(Progress progress) {
    progress.Report(1);
    return {};
}

engine::Task<> Platform::InvokeInitBass(Progress progress) {
    // These handlers are plain calls and finish before the step reports its progress. The first
    // that throws keeps the later ones from being called.
    ModuleGuard("Platform.InvokeInitBass", [] { InitBAAS().Call(); });
    progress.Report(1);
    return {};
}

engine::Task<> Platform::InvokeOnCompleteInitializeAsync(Progress progress) {
    // A snapshot, which fixes the count and thus each handler's share of the progress. Handlers
    // that register during the run are not called by it.
    const auto handlers = OnCompleteInitialize().Current();
    const int count = static_cast<int>(handlers.size());
    return AsyncUtility::RunActions(
        "InvokeOnCompleteInitializeAsync", count, [=](int index) -> engine::Task<> {
            const auto handler = handlers[index].lock();
            // One that has left since the snapshot gives an empty task, and the run goes on with
            // the next index.
            if (!handler) return {};
            QorviLogger::Log(fmt::format(
                "RunActions: Platform.InvokeOnCompleteInitializeAsync: Called {}: {}", index, handler->name));
            return AwaitHandler(handler, progress.OfStep(index, count));
        });
}

// Starts the handlers without waiting for one to finish before the next, unlike
// InvokeOnCompleteInitializeAsync, and gives them no progress to report to.
void Platform::InvokeOnCompleteInitialize() {
    ModuleGuard("Platform.InvokeOnCompleteInitialize", [] {
        for (const auto& current : OnCompleteInitialize().Current()) {
            const auto handler = current.lock();
            if (!handler) continue;
            engine::Task<> started = AwaitHandler(handler, {});
            // A handler that fails before its first wait has its error here already. Rethrowing it
            // brings it to the guard and ends the loop; a task without one is handed to the
            // application scope, which carries it on after this method has returned.
            if (started.Error()) std::rethrow_exception(started.Error());
            foundation::ApplicationScope().Run(std::move(started));
        }
    });
}

void Platform::InvokeOnEnterFromApplicationPause() {
    ModuleGuard("Platform.InvokeOnEnterFromApplicationPause", [] { OnEnterFromApplicationPause().Call(); });
}

void Platform::ShowPushPermission() {
    ModuleGuard("Platform.ShowPushPermission", [] { OnShowPushPermission().Call(); });
}

bool Platform::AutoPushPermission() {
    return PlatformState::Instance().autoPushPermission;
}

// The flag is only kept here for those who ask. ShowPushPermission calls its handlers whatever its
// value.
void Platform::SetAutoPushPermission(bool allowed) {
    PlatformState::Instance().autoPushPermission = allowed;
}

void Platform::SetRecoverPoint(const std::string& name) {
    foundation::Assertion::Check(!name.empty(), "Platform.SetRecoverPoint is null or empty");
    // Without a platform context the name is dropped, and a context created later does not learn
    // of it.
    if (PlatformContext* const context = PlatformContext::Instance()) context->recoverPoint = name;
}

void Platform::SystemAlert(const std::string& title, const std::string& message,
                           const std::string& positiveButton, const std::string& negativeButton,
                           std::function<void(bool)> callback) {
    // The negative button is left out of the check, so an alert may come without its text. Empty
    // texts are reported, and the alert is still shown.
    CheckTexts("Platform.SystemAlert",
               {{"title", title}, {"message", message}, {"positiveButton", positiveButton}});
    NativeInterface::SystemAlert(title, message, positiveButton, negativeButton, std::move(callback));
}

void Platform::BroadcastMessage(std::string_view name, const std::any& parameter) {
    // Without a scene there is nobody to tell, and the message is not kept for later.
    if (!engine::Scene::HasCurrent()) return;
    const engine::SceneObject& root = engine::Scene::Current().Root();
    // Searches the whole tree below the root at each call, so receivers need no registration, but
    // those on inactive objects are left out. Each call has its own guard.
    for (IMessageReceiver* receiver : root.AllBelow<IMessageReceiver>(engine::Search::Active))
        ModuleGuard("Platform.BroadcastMessage", [&] { receiver->OnMessage(name, parameter); });
}

}  // namespace platform
