/*
 * Runs the consent dialogue of UmpHelper and turns its result into the stored answers: the
 * agreement to targeted ads and the GDPR rejection flag. BeginCmpAsync hands the result back to
 * its caller, while ShowOptOutAdsSettingAsync reopens the choice and reports what is stored
 * afterwards. Both pass results through StoreResult, which writes only for an actual decision.
 */
#include "engine/core/enum_names.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/consent/qj_consent_behaviour.h"
#include "platform/consent/qj_consent_helper.h"
#include "platform/core/platform.h"
#include "platform/ump/ump_helper.h"

namespace platform::consent {

namespace {

using foundation::QorviLogger;

// Writes only when the flag is set, so a repeated agreement causes no needless store.
void ClearRejection() {
    if (QJConsentBehaviour::IsGdprRejected()) QJConsentBehaviour::SetGdprRejected(false);
}

// False for a result that says nothing about the player's consent.
bool StoreResult(UmpStatusType status, const std::string& step) {
    // Agreed and Rejected set both values together, so they don't contradict each other.
    // NotRequired lifts an earlier rejection but leaves the ads answer as it was.
    switch (status) {
        case UmpStatusType::NotRequired:
            QorviLogger::Log(step + " :: NotRequired");
            ClearRejection();
            return true;
        case UmpStatusType::Agreed:
            Platform::SetTargetingAdsAgreed(true);
            ClearRejection();
            return true;
        case UmpStatusType::Rejected:
            Platform::SetTargetingAdsAgreed(false);
            QJConsentBehaviour::SetGdprRejected(true);
            return true;
        default:
            return false;
    }
}

// Only the three error statuses bring their message along; for the others the name of the status
// has to do.
std::string WhyNoAnswer(const UmpResult& result) {
    using enum UmpStatusType;
    const std::string name = engine::EnumName(result.status);
    const bool isError =
        result.status == NoInstance || result.status == UpdateError || result.status == ShowError;
    return isError ? name + " : " + result.message : "result type " + name + " is not supported type";
}

}  // namespace

engine::Task<UmpResult> QJConsentHelper::BeginCmpAsync() {
    if (!UmpHelper::UmpImplemented()) co_return UmpResult{UmpStatusType::NoInstance, ""};
    // A local of the coroutine, so the share is held across the await until the coroutine ends.
    const LockShare lock = ShareScreenLock();
    const UmpResult result = co_await UmpHelper::ShowConsent();
    // Obtained must be caught before StoreResult, which would return false for it and have it
    // logged as a warning.
    if (result.status == UmpStatusType::Obtained) {
        QorviLogger::Log("BeginCmp :: Obtained");
    } else if (!StoreResult(result.status, "BeginCmp")) {
        QorviLogger::LogWarning(
            foundation::Format("BeginCmp :: {0} : {1}", engine::EnumName(result.status), result.message));
    }
    co_return result;
}

engine::Task<bool> QJConsentHelper::ShowOptOutAdsSettingAsync() {
    const LockShare lock = ShareScreenLock();
    if (UmpHelper::UmpImplemented()) {
        const UmpResult result = co_await UmpHelper::ShowConsentAgain();
        if (!StoreResult(result.status, "ShowOptOutAdsSetting"))
            QorviLogger::Log("ShowOptOutAdsSetting :: " + WhyNoAnswer(result));
    } else {
        co_await foundation::GuardStep<foundation::CodeFamily::Platform>(
            "ShowOptOutAdsSetting", QJConsentBehaviour::ShowTargetingAds);
    }
    // Read from the store, not from the result: if the dialogue fails, the caller gets the answer
    // given earlier.
    co_return Platform::IsTargetingAdsAgreed();
}

}  // namespace platform::consent
