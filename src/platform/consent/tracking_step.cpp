/*
 * Asks for permission to track through the system's prompt and records the answer. BeginATTAsync
 * is the guarded step: it checks the age restriction, takes the lock, lets CanShowATT decide and
 * awaits ShowATT. ShowATT listens, sends the request and waits; the answer travels from the
 * system's signal over the main thread into a shared optional that the wait looks at.
 */
#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "foundation/settings/dotted_version.h"
#include "platform/age/controllers.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/consent/qj_consent_behaviour.h"
#include "platform/consent/qj_consent_helper.h"
#include "platform/core/phone_wait.h"
#include "platform/core/platform.h"
#include "platform/tasks/task_manager.h"

namespace platform::consent {

namespace {

using engine::AppTracking;
using engine::TrackingAuthorizationStatus;
using TrackingAnswer = QJConsentHelper::TrackingAnswer;

// CanShowATT dereferences the parsed value unchecked, so this must stay a version that TryParse
// accepts.
constexpr const char* firstTrackingVersion = "14.5";

void TraceTracking(const std::string& line) {
    engine::Console::Write(engine::ConsoleEntry::Log, line);
}

void LogTrackingEvent(const char* name, TrackingAuthorizationStatus status) {
    AnalyticsHelper::LogEvent(name, {engine::ToLower(engine::EnumName(status))});
}

}  // namespace

engine::Task<TrackingAnswer> QJConsentHelper::BeginATTAsync() {
    using age_signals::Controllers, age_signals::Restrictions;
    if (Controllers::IsRestricted(Restrictions::AttPrompt)) co_return std::nullopt;
    const LockShare lock = ShareScreenLock();
    TrackingAnswer answer;
    if (CanShowATT()) {
        answer = co_await foundation::GuardStep<foundation::CodeFamily::Platform>(
            "QJConsentHelper.ShowATT", ShowATT(), TrackingAnswer());
    } else {
        foundation::QorviLogger::Log("ATT.BeginATT::Could not use ATT");
    }
    // Sent whether or not the prompt was shown, so it takes the system's status and not the
    // answer, which may be empty. Its own guard keeps a failure here from costing the answer.
    ModuleGuard("QJConsentHelper.BeginATT",
                [] { LogTrackingEvent("qorvi_finish_att", AppTracking::Required().Status()); });
    co_return answer;
}

bool QJConsentHelper::CanShowATT() {
    return ModuleGuard("QJConsentHelper.CanShowATT", [] {
        using foundation::DottedVersion;
        if (!ApplicationUtil::IsIOS() || QJConsentBehaviour::IsGdprRejected()) return false;
        const AppTracking& tracking = AppTracking::Required();
        const DottedVersion first = *DottedVersion::TryParse(firstTrackingVersion);
        // With one more number, so that a bare "14" is a version too.
        const DottedVersion current =
            DottedVersion::TryParse(tracking.SystemVersion())
                .value_or(DottedVersion::TryParse(tracking.SystemVersion() + ".0").value_or(first));
        TraceTracking(foundation::Format("ATT.Begin : CanShowATT:: currentiOSVersion: {0}, ATTVersion: {1}",
                                         current.ToString(), firstTrackingVersion));
        // A bare 14 became 14.0 and stops here. A version that can't be read even with the added
        // number became 14.5, which isn't below itself, and passes.
        if (current < first) return false;
        TraceTracking("ATT.Begin : Current authorization status: " + engine::EnumName(tracking.Status()));
        return true;
    });
}

engine::Task<TrackingAnswer> QJConsentHelper::ShowATT() {
    // Shared with the posted task, which may still run after the wait has given up and this
    // coroutine is gone.
    const auto answer = std::make_shared<TrackingAnswer>();
    // Before the request, which may be answered inside the call, or on another thread.
    const engine::Subscription listening =
        AppTracking::Required().answered.Add([answer](TrackingAuthorizationStatus status) {
            TaskManager::ExecuteOnMainThread([answer, status] { *answer = status; });
        });
    TraceTracking("ATT.ShowATT : Requesting authorization...");
    AppTracking::Required().Request();
    if (!co_await WaitForPhone([&] { return answer->has_value(); })) {
        foundation::QorviLogger::LogWarning("ATT.ShowATT : the request got no answer");
        co_return std::nullopt;
    }
    // The wait has succeeded, so the optional is filled. Without an answer neither the event nor
    // the agreement is written, and what was stored earlier stays.
    LogTrackingEvent("att_agree", **answer);
    // Only AUTHORIZED counts as a yes; each other status stores a no.
    Platform::SetATTAgree(*answer == TrackingAuthorizationStatus::AUTHORIZED);
    co_return *answer;
}

}  // namespace platform::consent
