#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "foundation/settings/dotted_version.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/consent/qj_consent_behaviour.h"
#include "platform/core/phone_wait.h"
#include "platform/core/platform.h"
#include "platform/tasks/task_manager.h"

namespace platform::consent {

namespace {

using engine::AppTracking;
using engine::TrackingAuthorizationStatus;

constexpr const char* firstTrackingVersion = "14.5";

struct TrackingStep : foundation::Singleton<TrackingStep> {
    LockShare lock;
    engine::Subscription listening;
    engine::Task<> patience;
};

void TraceTracking(const std::string& line) {
    engine::Console::Write(engine::ConsoleEntry::Log, line);
}

void LogTrackingEvent(const char* name, TrackingAuthorizationStatus status) {
    AnalyticsHelper::LogEvent(name, {engine::ToLower(engine::EnumName(status))});
}

engine::Task<> GiveUpOnTracking() {
    co_await engine::UnscaledDelay(phonePatience);
    foundation::QorviLogger::LogWarning("ATT.ShowATT : the request got no answer");
    QJConsentBehaviour::FinishATT();
}

}  // namespace

void QJConsentBehaviour::BeginATT(Callback callback) {
    TrackingStep::Instance().lock = ShareScreenLock();
    KeepCallback(std::move(callback));
    if (CanShowATT()) return ShowATT();
    foundation::QorviLogger::Log("ATT.BeginATT::Could not use ATT");
    FinishATT();
}

bool QJConsentBehaviour::CanShowATT() {
    return ModuleGuard("QJConsentBehaviour.CanShowATT", [] {
        using foundation::DottedVersion;
        if (!ApplicationUtil::IsIOS() || IsGdprRejected()) return false;
        const AppTracking& tracking = AppTracking::Required();
        const DottedVersion first = *DottedVersion::TryParse(firstTrackingVersion);
        // With one more number, so that a bare "14" is a version too.
        const DottedVersion current =
            DottedVersion::TryParse(tracking.SystemVersion())
                .value_or(DottedVersion::TryParse(tracking.SystemVersion() + ".0").value_or(first));
        TraceTracking(foundation::Format("ATT.Begin : CanShowATT:: currentiOSVersion: {0}, ATTVersion: {1}",
                                         current.ToString(), firstTrackingVersion));
        if (current < first) return false;
        TraceTracking("ATT.Begin : Current authorization status: " + engine::EnumName(tracking.Status()));
        return true;
    });
}

void QJConsentBehaviour::ShowATT() {
    const bool hasAsked = ModuleGuard("QJConsentBehaviour.ShowATT", [] {
        // Both before the request, which may be answered inside the call.
        TrackingStep::Instance().listening = AppTracking::Required().answered.Add(OnAuthorizationRequestDone);
        TrackingStep::Instance().patience = GiveUpOnTracking();
        TraceTracking("ATT.ShowATT : Requesting authorization...");
        AppTracking::Required().Request();
        return true;
    });
    if (!hasAsked) FinishATT();
}

void QJConsentBehaviour::OnAuthorizationRequestDone(TrackingAuthorizationStatus status) {
    TaskManager::ExecuteOnMainThread([status] {
        ModuleGuard("QJConsentBehaviour.OnAuthorizationRequestDone", [status] {
            LogTrackingEvent("att_agree", status);
            Platform::SetATTAgree(status == TrackingAuthorizationStatus::AUTHORIZED);
        });
        FinishATT();
    });
}

void QJConsentBehaviour::FinishATT() {
    TaskManager::ExecuteOnMainThread([] {
        TrackingStep& step = TrackingStep::Instance();
        step.listening.Cancel();
        step.patience = {};
        step.lock.reset();
        ModuleGuard("QJConsentBehaviour.FinishATT",
                    [] { LogTrackingEvent("qorvi_finish_att", AppTracking::Required().Status()); });
        RunKeptCallback();
    });
}

}  // namespace platform::consent
