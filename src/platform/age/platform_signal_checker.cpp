/*
 * Starts the store's age query on iOS, Amazon or other Android phones and filters a supervised
 * answer by the law of the region. Init has to succeed first, since CheckAge returns at once
 * without it. CheckAge then hands CallAPI to AndroidNativeWait, with the Model's completed flag as
 * the sign that an answer is there. Answers don't come back through return values but reach the
 * Model through callbacks. The init flag, the retry count and the Android callback are shared in
 * Checker.
 */
#include "platform/age/platform_signal_checker.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/age/age_ios_listener.h"
#include "platform/age/android_native_wait.h"
#include "platform/age/model.h"
#include "platform/age/proxy_callback.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/core/warn_on_failure.h"

namespace platform::age_signals {
namespace {

using engine::AgeRangePlugin;
using engine::AgeSignalsPlugin;
using foundation::QorviLogger;

constexpr const char* amazonPath = "/getUserAgeData";
constexpr const char* amazonAuthority = "amzn_appstore";

struct Checker : foundation::Singleton<Checker> {
    bool isInit = false;
    int retryCount = 0;
    std::shared_ptr<ProxyCallback> androidCallback;
};

bool InitAndroid() {
    const char* const method =
        ApplicationUtil::IsAmazonStore() ? "checkAgeSignalsAmazon" : "checkAgeSignalsAndroid";
    // Tested before the callback is made: without the native method Init gives false, isInit stays
    // unset and no query is started by CheckAge.
    if (!AgeSignalsPlugin::Required().HasMethod(method)) {
        QorviLogger::LogWarning("AgeSignals native method not found");
        return false;
    }
    Checker::Instance().androidCallback = std::make_shared<ProxyCallback>();
    return true;
}

bool InitIos() {
    AgeRangePlugin::Required();
    AgeiOSListener::CreateInstance();
    return true;
}

void AskStore() {
    if (ApplicationUtil::IsRuntimeIOS())
        return AgeRangePlugin::Required().RequestAgeRange(PlatformSignalChecker::DefaultIosThreshold);
    // Made by InitAndroid, so the Android branches rely on a successful Init.
    const auto& callback = Checker::Instance().androidCallback;
    if (ApplicationUtil::IsAmazonStore())
        return AgeSignalsPlugin::Required().checkAgeSignalsAmazon(callback, amazonPath, amazonAuthority);
    AgeSignalsPlugin::Required().checkAgeSignalsAndroid(callback);
}

void CallAPI() {
    try {
        AskStore();
    } catch (const AgeSignalsPlugin::InnerFailure& failure) {
        QorviLogger::LogError(failure.what());
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(error.what());
        Model::Error(error.what());
    }
}

engine::Task<> CallAPIAgain() {
    co_await engine::UnscaledDelay(PlatformSignalChecker::RetryDelaySeconds);
    CallAPI();
}

}  // namespace

bool PlatformSignalChecker::Init() {
    bool isReady = false;
    WarnOnFailure("AgeSignalControllers Init failed: ",
                  [&] { isReady = ApplicationUtil::IsRuntimeIOS() ? InitIos() : InitAndroid(); });
    if (isReady) Checker::Instance().isInit = true;
    return isReady;
}

bool PlatformSignalChecker::IsInit() {
    return Checker::Instance().isInit;
}

engine::Task<> PlatformSignalChecker::CheckAge() {
    if (!IsInit() || Model::IsAgeCheckCompleted()) co_return;
    co_await AndroidNativeWait::CallAsync(CallAPI, Model::IsAgeCheckCompleted);
}

// True means that another query is scheduled, not that it succeeded. With a limit of 3, the first
// three calls log 1/3, 2/3 and 3/3 and return true; the fourth returns false. Nothing here sets
// the count back, so the limit holds for the whole run.
bool PlatformSignalChecker::TryRetry() {
    int& retryCount = Checker::Instance().retryCount;
    if (retryCount >= MaxRetryCount) {
        QorviLogger::Log(foundation::Format("PlatformSignal retry limit reached({0}). Committing failure.",
                                            MaxRetryCount));
        return false;
    }
    QorviLogger::Log(foundation::Format("PlatformSignal retry {0}/{1} after {2}s.", ++retryCount,
                                        MaxRetryCount, RetryDelaySeconds));
    // Runs in the application's scope, because the caller does not wait for the pause and the
    // query.
    foundation::ApplicationScope().Run(CallAPIAgain());
    return true;
}

void PlatformSignalChecker::RequestSignificantChangeConsent(const std::string& updateDescription) {
    if (ApplicationUtil::IsRuntimeIOS())
        AgeRangePlugin::Required().RequestSignificantChangeConsent(updateDescription);
}

std::optional<StoreApiLaw> PlatformSignalChecker::TryGetActiveLaw() {
    return RestrictionPresets::LawOf(RegionHelper::CurrentLocale());
}

// For "BR" this is the BrazilEca set; a region without a law gives nullopt, which is not the same
// as a preset of None.
std::optional<Restrictions> PlatformSignalChecker::TryGetActivePreset() {
    const auto law = TryGetActiveLaw();
    return law ? std::optional(law->preset) : std::nullopt;
}

void PlatformSignalChecker::DecideOnSupervised(int ageLower, int ageUpper,
                                               SignificantChangeStatus significantChange) {
    const bool isTarget = IsTarget();
    // Logged before the region is judged, so that supervised answers which are then turned down
    // are counted too, as StoreTarget.
    AnalyticsHelper::LogEvent(analyticsEventName, {"OnSupervised", isTarget ? "BothTarget" : "StoreTarget",
                                                   RegionHelper::CurrentLocale()});
    // The age bounds are dropped here: the Model then reports an unsupervised player with the
    // reason NotEligible.
    if (!isTarget) return Model::Unknown(AgeSignalUnknownReason::NotEligible);
    Model::Supervised(ageLower, ageUpper, significantChange);
}

}  // namespace platform::age_signals
