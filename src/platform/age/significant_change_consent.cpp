/*
 * Keeps a parent's decision on a change of the game in memory and in the preferences. Load brings
 * back what an earlier run saved and should come before Request, which compares with the stored
 * id. Request sets the decision to Pending, and Report replaces that with the parent's response.
 * Both go through SetCurrent, which saves and tells listeners when consent becomes outstanding or
 * ceases to be.
 */
#include "platform/age/significant_change_consent.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/configuration/application_util.h"
#include "platform/core/warn_on_failure.h"

namespace platform::age_signals {
namespace {

using engine::Preferences;
using foundation::QorviLogger;

constexpr const char* decisionKey = "AgeSignals.SignificantChange.Decision";
constexpr const char* changeIdKey = "AgeSignals.SignificantChange.Id";

struct ParentalDecision : foundation::Singleton<ParentalDecision> {
    SignificantChangeStatus current = SignificantChangeStatus::Ok;
    std::string changeId;
    // Whether consent was outstanding at the last SetCurrent or Load; SetCurrent compares with it
    // to find out if there is news.
    bool wasBlocked = false;
    engine::Listeners<bool> onRequiresChanged;
    engine::Listeners<SignificantChangeStatus> onResponseReceived;
};

SignificantChangeStatus StoredDecision() {
    using enum SignificantChangeStatus;
    const Preferences::Value* const stored = Preferences::Current().Find(decisionKey);
    // Nothing saved means that no consent was asked for yet, so nothing is blocked.
    if (!stored) return Ok;
    const int* const number = std::get_if<int>(stored);
    // NotGranted, 3, is the highest known number. A state added after it has to move this bound,
    // or it would not be read back.
    if (number && *number >= 0 && *number <= static_cast<int>(NotGranted))
        return SignificantChangeStatus(*number);
    QorviLogger::LogWarning(std::string(decisionKey) + " holds no decision");
    // Another version may know more numbers, but what is none at all must not pass for a parent's consent.
    return number ? Ok : NotGranted;
}

}  // namespace

SignificantChangeStatus SignificantChangeConsent::Current() {
    return ParentalDecision::Instance().current;
}

void SignificantChangeConsent::SetCurrent(SignificantChangeStatus status) {
    ParentalDecision& decision = ParentalDecision::Instance();
    decision.current = status;
    Preferences::Current().SetInt(decisionKey, static_cast<int>(status));
    Preferences::Current().Save();
    const bool isBlocked = status != SignificantChangeStatus::Ok;
    // Ok to Pending is news, Pending to Denied is not, as both block. The flag is exchanged before
    // the call, so a listener that sets the decision again compares with the new state.
    if (std::exchange(decision.wasBlocked, isBlocked) == isBlocked) return;
    WarnOnFailure("SignificantChangeConsent.OnRequiresChanged subscriber threw: ",
                  [&] { decision.onRequiresChanged.Call(isBlocked); });
}

void SignificantChangeConsent::Load() {
    ParentalDecision& decision = ParentalDecision::Instance();
    decision.current = StoredDecision();
    decision.changeId = Preferences::Current().GetString(changeIdKey);
    // Taken over without a call, so that the next SetCurrent reports a change only against the
    // loaded state.
    decision.wasBlocked = decision.current != SignificantChangeStatus::Ok;
}

void SignificantChangeConsent::Request(const std::string& changeId, const std::string&) {
    if (!ApplicationUtil::IsRuntimeIOS()) {
        return QorviLogger::LogWarning(
            "RequestSignificantChangeConsent is iOS-only; Android/Amazon handle via store console.");
    }
    ParentalDecision& decision = ParentalDecision::Instance();
    // A change that was denied or is still pending goes on and is set to Pending again, even under
    // the same id.
    if (changeId == decision.changeId && decision.current == SignificantChangeStatus::Ok) return;
    // Saved with the decision: alone, the new id would stand beside the old approval.
    decision.changeId = changeId;
    // Not saved here: SetCurrent calls Save after it has added the decision.
    Preferences::Current().SetString(changeIdKey, changeId);
    SetCurrent(SignificantChangeStatus::Pending);
}

void SignificantChangeConsent::Report(bool approved) {
    WarnOnFailure("SignificantChangeConsent.Report failed: ", [&] {
        QorviLogger::Log(foundation::Format("RESPONSE received → approved={0}", approved));
        SetCurrent(approved ? SignificantChangeStatus::Ok : SignificantChangeStatus::Denied);
        // Called for each response, even if OnRequiresChanged stayed silent, as with Pending to
        // Denied. The decision is set first, so listeners find it in Current().
        OnResponseReceived().Call(Current());
    });
}

engine::Listeners<bool>& SignificantChangeConsent::OnRequiresChanged() {
    return ParentalDecision::Instance().onRequiresChanged;
}

engine::Listeners<SignificantChangeStatus>& SignificantChangeConsent::OnResponseReceived() {
    return ParentalDecision::Instance().onResponseReceived;
}

}  // namespace platform::age_signals
