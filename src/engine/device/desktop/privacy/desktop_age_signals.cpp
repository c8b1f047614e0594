/*
 * Answers the game's questions about the player's age in the manner of either phone. Android's
 * calls get theirs through a callback object, an iPhone's as JSON messages to a listener in the
 * scene. Both kinds go through FindOut, which answers from the chosen setting, at once or late,
 * asks the player on a sheet, or stays silent. The parent's approval of a change has a screen of
 * its own and does not depend on that setting.
 */
#include "engine/device/desktop/privacy/desktop_age_signals.h"

#include "engine/core/frame_loop.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"
#include "engine/scene/scene.h"

#include <thread>

#include <fmt/format.h>

namespace engine {
namespace {

constexpr double lateAnswerSeconds = 10;

// Joined at once, so that a run on the virtual clock stays the same each time.
void OnPluginThread(const std::function<void()>& call) {
    std::thread(call).join();
}

// Minor and Late end in the default case. Crash and Held never get here, and Asks has become Minor
// or Unshared by then.
void TellAndroid(AgeSignalsCallBack& callback, AgeAnswer answer) {
    // The replies for a minor differ in their status alone; the ages match those the sheet names.
    const auto supervised = [&](const char* status) {
        callback.onSupervised(13, 15, status, "desktop-install", "2025-01-15");
    };
    switch (answer) {
        case AgeAnswer::Adult:
            return callback.onVerified();
        case AgeAnswer::Pending:
            return supervised("SUPERVISED_APPROVAL_PENDING");
        case AgeAnswer::Denied:
            return supervised("SUPERVISED_APPROVAL_DENIED");
        case AgeAnswer::NotGranted:
            return supervised("CONSENT_NOT_GRANTED");
        case AgeAnswer::Unshared:
            return callback.onUnknown("NOT_SHARED");
        case AgeAnswer::Error:
            return callback.onError("the store is not available");
        default:
            return supervised("SUPERVISED");
    }
}

const char* AgeRangeMessage(AgeAnswer answer) {
    switch (answer) {
        case AgeAnswer::Adult:
            return R"({"lowerBound":"18","upperBound":"","ageRangeDeclaration":"0"})";
        case AgeAnswer::Unshared:
            return R"({"invalid":"DeclinedSharing"})";
        case AgeAnswer::Error:
            return R"({"error":"the store is not available"})";
        // The JSON breaks off after its first key, so the game's parser gets an incomplete object.
        case AgeAnswer::Crash:
            return R"({"lowerBound":)";
        // Pending, Denied and NotGranted give the plain range of a minor here, as this message has
        // no field for a parent's decision.
        default:
            return R"({"lowerBound":"13","upperBound":"15","ageRangeDeclaration":"4"})";
    }
}

// Takes the function by value, since the coroutine needs it after the caller's own copy is gone.
Task<> AnswerAfter(double seconds, std::function<void()> tell) {
    co_await UnscaledDelay(seconds);
    tell();
}

}  // namespace

void DesktopAgeSignals::checkAgeSignalsAndroid(std::shared_ptr<AgeSignalsCallBack> callback) {
    if (Accept("checkAgeSignalsAndroid")) Check(callback);
}

void DesktopAgeSignals::checkAgeSignalsAmazon(std::shared_ptr<AgeSignalsCallBack> callback,
                                              const std::string& path, const std::string& authority) {
    if (Accept(fmt::format("checkAgeSignalsAmazon {} {}", path, authority))) Check(callback);
}

// Tells of an access request around the answer: started first, finished just before the result.
// With Held the start is told but neither the end nor a result follows. A crash throws before any
// callback.
void DesktopAgeSignals::Check(const std::shared_ptr<AgeSignalsCallBack>& callback) {
    if (answer == AgeAnswer::Crash) throw InnerFailure("the age plugin has crashed");
    const bool asksAccess = answer == AgeAnswer::Asks || answer == AgeAnswer::Held;
    if (asksAccess) OnPluginThread([&] { callback->onAccessRequestStarted(); });
    // Copies the shared pointer, which keeps the callback alive until the answer comes.
    FindOut([callback, asksAccess](AgeAnswer found) {
        OnPluginThread([&] {
            if (asksAccess) callback->onAccessRequestFinished();
            TellAndroid(*callback, found);
        });
    });
}

void DesktopAgeSignals::RequestAgeRange(int threshold) {
    if (!Accept(fmt::format("RequestAgeRange {}", threshold))) return;
    // With busyRequests at 2, two requests get this error and the third is answered. The threshold
    // is noted but does not change the answer.
    if (busyRequests > 0) {
        --busyRequests;
        return Send("ResponseAgeRange", R"({"error":"EngineGetGLViewControllerError"})");
    }
    FindOut([](AgeAnswer found) { Send("ResponseAgeRange", AgeRangeMessage(found)); });
}

void DesktopAgeSignals::FindOut(const Telling& tell) {
    if (answer == AgeAnswer::Held) return;
    if (answer != AgeAnswer::Asks) {
        const double seconds = answer == AgeAnswer::Late ? lateAnswerSeconds : 0;
        // Binds the answer as it is now; a later change of the setting does not affect a request
        // under way.
        return answering.Run(AnswerAfter(seconds, std::bind_front(tell, answer)));
    }
    // Going back counts as a refusal, so the game gets an answer however the player leaves the
    // sheet.
    const auto refuse = std::bind_front(tell, AgeAnswer::Unshared);
    screens.Show({.name = "AgeRange",
                  .look = SystemLook::Sheet,
                  .title = fmt::format("Share your age range with {}?", Device::Facts().productName),
                  .message = "The game learns that you are 13 to 15 years old, but not your birthday.",
                  .buttons = {{"Don't share", refuse}, {"Share", std::bind_front(tell, AgeAnswer::Minor)}},
                  .onBack = refuse});
}

// Approve and Decline each send a status. "Later" and the back key send nothing, so the game must
// be able to go on without a response.
void DesktopAgeSignals::RequestSignificantChangeConsent(const std::string& updateDescription) {
    if (!Accept("RequestSignificantChangeConsent " + updateDescription)) return;
    const auto choice = [](const char* text, const char* json) -> std::vector<SystemItem> {
        return {{SystemItemLook::Choice, text, [json] { Send("ResponseSignificantChange", json); }}};
    };
    screens.Show({.name = "AskParent",
                  .title = "A parent has to approve this change",
                  .message = updateDescription,
                  .rows = {choice("Approve", R"({"status":"approval"})"),
                           choice("Decline", R"({"status":"denial"})"),
                           {{SystemItemLook::Choice, "Later", [] {}}}},
                  .onBack = [] {}});
}

// Looks for the listener in the scene that is current when the answer comes, which may not be the
// one that asked. Without a listener the message is dropped; otherwise each of its components is
// called.
void DesktopAgeSignals::Send(std::string_view message, std::string_view json) {
    const SceneObject* const listener = Scene::Current().Root().Find(listenerName);
    if (!listener) return;
    for (const auto& component : listener->Components())
        component->Call(message, json);
}

}  // namespace engine
