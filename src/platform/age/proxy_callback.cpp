/*
 * Translates the answers of an Android store into decisions of the Model. The callbacks for an
 * answer copy their arguments into a task for the main thread, where the texts are mapped to enums
 * and the result is logged. A supervised answer takes a detour through PlatformSignalChecker,
 * which checks the region's law; the others go straight to the Model. The two access request
 * callbacks only tell AndroidNativeWait.
 */
#include "platform/age/proxy_callback.h"

#include "engine/core/enum_names.h"
#include "foundation/extensions/format.h"
#include "platform/age/android_native_wait.h"
#include "platform/age/model.h"
#include "platform/age/platform_signal_checker.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/warn_on_failure.h"
#include "platform/tasks/task_manager.h"

namespace platform::age_signals {
namespace {

using foundation::Format;
using foundation::QorviLogger;

// The store's text has to equal an enumerator's name exactly, letter case included, so renaming an
// enumerator changes which answers are recognised.
UserStatus UserStatusOf(const std::string& text) {
    for (const UserStatus status : engine::EnumValues<UserStatus>()) {
        if (engine::EnumName(status) == text) return status;
    }
    return UserStatus::UNKNOWN;
}

// Only the three states with consent outstanding are listed; plain SUPERVISED falls to the
// default, as nothing waits for a parent then.
SignificantChangeStatus SignificantChangeOf(UserStatus status) {
    switch (status) {
        case UserStatus::SUPERVISED_APPROVAL_PENDING:
            return SignificantChangeStatus::Pending;
        case UserStatus::SUPERVISED_APPROVAL_DENIED:
            return SignificantChangeStatus::Denied;
        case UserStatus::CONSENT_NOT_GRANTED:
            return SignificantChangeStatus::NotGranted;
        default:
            return SignificantChangeStatus::Ok;
    }
}

AgeSignalUnknownReason UnknownReasonOf(const std::string& text) {
    using enum AgeSignalUnknownReason;
    if (text == "UNKNOWN") return Unknown;
    if (text == "DECLARED") return Declared;
    if (text == "NOT_ELIGIBLE") return NotEligible;
    if (text == "NOT_SHARED") return DeclinedSharing;
    // A text that is not in the list becomes Other, while Unknown is kept for a store that
    // literally says "UNKNOWN".
    return text == "VERIFICATION_REQUIRED" ? VerificationRequired : Other;
}

void TakeSupervised(int ageLower, int ageUpper, UserStatus status, const std::string& id,
                    const std::string& date) {
    QorviLogger::Log(Format("onSupervised: ageLower={0}, ageUpper={1}, user status is {2}, ", ageLower,
                            ageUpper, engine::EnumName(status)) +
                     "id is " + id + ", mostRecentApprovalDate: " + date);
    if (id.empty()) AnalyticsHelper::LogEvent(analyticsEventName, {"test", id, date});
    QorviLogger::Log(Format("onSupervised: locale={0}, isTarget={1}", RegionHelper::CurrentLocale(),
                            PlatformSignalChecker::IsTarget()));
    PlatformSignalChecker::DecideOnSupervised(ageLower, ageUpper, SignificantChangeOf(status));
}

}  // namespace

void ProxyCallback::onAccessRequestStarted() {
    // Passed on directly, on the thread that calls, without the detour over the main thread that
    // the answers take.
    AndroidNativeWait::StartAccessRequest();
}

void ProxyCallback::onAccessRequestFinished() {
    AndroidNativeWait::FinishAccessRequest();
}

void ProxyCallback::onVerified() {
    TaskManager::ExecuteOnMainThread([] {
        QorviLogger::Log("onVerified");
        Model::Verified();
    });
}

void ProxyCallback::onSupervised(int ageLower, int ageUpper, const std::string& result, const std::string& id,
                                 const std::string& mostRecentApprovalDate) {
    // Captures by value: the strings are references to the caller's, and the task may run after
    // this method has returned.
    TaskManager::ExecuteOnMainThread([=] {
        const auto take = [&] {
            TakeSupervised(ageLower, ageUpper, UserStatusOf(result), id, mostRecentApprovalDate);
        };
        // If handling the answer fails, the check still gets a decision, Unknown with the reason
        // Other, instead of staying open.
        if (!WarnOnFailure("onSupervised: ", take)) Model::Unknown(AgeSignalUnknownReason::Other);
    });
}

void ProxyCallback::onUnknown(const std::string& reason) {
    TaskManager::ExecuteOnMainThread([reason] {
        const AgeSignalUnknownReason mapped = UnknownReasonOf(reason);
        QorviLogger::Log(Format("onUnknown: reason={0} → {1}", reason, engine::EnumName(mapped)));
        Model::Unknown(mapped);
    });
}

void ProxyCallback::onError(const std::optional<std::string>& errorMessage) {
    // The missing message is replaced before the task is queued, so the Model gets a text in any
    // case.
    TaskManager::ExecuteOnMainThread([message = errorMessage.value_or("Unknown Error")] {
        QorviLogger::Log("onError: " + message);
        Model::Error(message);
    });
}

}  // namespace platform::age_signals
