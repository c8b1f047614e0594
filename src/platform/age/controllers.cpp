/*
 * Keeps the one age result of a run and tells the game and the player about an outstanding
 * consent. AutoStart comes first: it prepares the checker, loads the consent and connects
 * ChangeNotice to it. CheckAgeAsync then finds the result, stores it and raises OnAgeChecked, and
 * the queries answer from what is stored, each with a default of its own until then. ReportChange
 * takes two ways: on iOS it requests a consent, elsewhere it passes on the state already known.
 */
#include "platform/age/controllers.h"

#include "engine/core/enum_names.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/age/model.h"
#include "platform/age/platform_signal_checker.h"
#include "platform/age/significant_change_consent.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/core/warn_on_failure.h"
#include "platform/device/native_interface.h"

namespace platform::age_signals {
namespace {

using foundation::QorviLogger;

struct AgeCheck : foundation::Singleton<AgeCheck> {
    std::optional<AgeCheckResult> lastResult;
    engine::Listeners<const AgeCheckResult&> onAgeChecked;
};

// Tells the game, and once a run the player, that a parent's consent is outstanding.
class ChangeNotice : public foundation::Singleton<ChangeNotice> {
public:
    void Listen() {
        requiresChange = SignificantChangeConsent::OnRequiresChanged().Add([this](bool isRequired) {
            NotifySignificantChangeConsentChanged(isRequired);
            if (isRequired && !suppressSignificantChangeNotice) ShowNotiPopup();
        });
        responses = SignificantChangeConsent::OnResponseReceived().Add([this](SignificantChangeStatus) {
            Announce();
            // The exchange clears the mark, so one report leads to a notice on the next response
            // at most, and a response without such a mark shows none.
            if (std::exchange(canShowNoticeOnNextIosResponse, false)) ShowNotiPopup();
        });
    }

    void Announce() {
        NotifySignificantChangeConsentChanged(Controllers::RequiresSignificantChangeConsent());
    }

    void ShowNotiPopup() {
        // Checked before the exchange below, so that a call with no consent outstanding doesn't
        // use up the session's only notice.
        if (!Controllers::RequiresSignificantChangeConsent()) return;
        if (!std::exchange(canShowSignificantChangeNoticeInSession, false)) return;
        WarnOnFailure("SignificantChange notice ShowAlert failed: ", [] {
            AnalyticsHelper::LogEvent(
                analyticsEventName,
                {"SignificantChangeGated", engine::EnumName(Controllers::SignificantChange())});
            NativeInterface::ShowAlert(
                "Notice",
                "A significant app change requires parental consent. You can continue once it is approved.",
                "OK", [](bool) {});
        });
    }

    // The system's own question stands in for the notice, unless the player has met it before.
    void ReportIosChange(const std::string& changeId, const std::string& updateDescription) {
        // Read before Request, which can change the answer.
        const bool wasRequired = Controllers::RequiresSignificantChangeConsent();
        constexpr const char* failure = "ReportIosChange failed: ";
        // Request can raise OnRequiresChanged while it runs. The flag keeps that handler from
        // opening the notice, though the game still hears of the change.
        suppressSignificantChangeNotice = true;
        WarnOnFailure(failure, [&] { SignificantChangeConsent::Request(changeId, updateDescription); });
        suppressSignificantChangeNotice = false;
        // True only if a consent was outstanding before this report. After a first report the
        // player sees just the system's question; after a further one, the next response also
        // brings the notice if the consent is still missing.
        canShowNoticeOnNextIosResponse = wasRequired;
        Announce();
        // Last, for the answer may come inside the call.
        if (Controllers::RequiresSignificantChangeConsent())
            WarnOnFailure(failure,
                          [&] { PlatformSignalChecker::RequestSignificantChangeConsent(updateDescription); });
    }

    engine::Listeners<bool> onSignificantChangeConsentChanged;

private:
    void NotifySignificantChangeConsentChanged(bool isRequired) {
        // Empty at first, so the first call goes through even with false; after that only a change
        // does: false, false, true makes two calls. The value is stored before the call, so a
        // subscriber that leads back here with the same value starts no second round.
        if (std::exchange(lastSignificantChangeRequiresNotified, isRequired) == isRequired) return;
        WarnOnFailure("OnSignificantChangeConsentChanged subscriber threw: ",
                      [&] { onSignificantChangeConsentChanged.Call(isRequired); });
    }

    std::optional<bool> lastSignificantChangeRequiresNotified;
    bool suppressSignificantChangeNotice = false;
    bool canShowNoticeOnNextIosResponse = false;
    bool canShowSignificantChangeNoticeInSession = true;
    engine::Subscription requiresChange, responses;
};

AgeCheckResult Combine() {
    if (!Model::IsSupervised()) return AgeCheckResult::Adult();
    // A supervised player without an active preset is still a minor, but with no restrictions.
    return {.isMinor = true,
            .restrictions = PlatformSignalChecker::TryGetActivePreset().value_or(Restrictions::None),
            .significantChange = Model::SignificantChange()};
}

engine::Task<AgeCheckResult> FindAge() {
    // Each way out of here yields a result: a failed start and an exception both give the
    // fallback, so CheckAgeAsync has something to store in any case.
    if (!PlatformSignalChecker::IsInit()) {
        QorviLogger::LogWarning("Init failed. Falling back.");
        co_return AgeCheckResult::Fallback();
    }
    try {
        co_await PlatformSignalChecker::CheckAge();
        co_return Combine();
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(std::string("CheckAgeAsync failed: ") + error.what());
    }
    co_return AgeCheckResult::Fallback();
}

}  // namespace

void Controllers::AutoStart() {
    WarnOnFailure("AgeSignals AutoStart failed: ", [] {
        // An exception in one of these steps skips those after it, so without a successful Init
        // and Load nothing listens for consent changes.
        PlatformSignalChecker::Init();
        SignificantChangeConsent::Load();
        ChangeNotice::Instance().Listen();
    });
}

engine::Task<> Controllers::CheckAgeAsync() {
    if (LastResult()) co_return;
    const AgeCheckResult result = co_await FindAge();
    // Another caller may have waited for the same answer.
    if (LastResult()) co_return;
    // Stored before the event, so that a subscriber who asks IsRestricted or LastResult already
    // gets the new answer, and one that throws doesn't undo it.
    AgeCheck::Instance().lastResult = result;
    WarnOnFailure("OnAgeChecked subscriber threw: ", [&] { OnAgeChecked().Call(result); });
}

const std::optional<AgeCheckResult>& Controllers::LastResult() {
    return AgeCheck::Instance().lastResult;
}

engine::Listeners<const AgeCheckResult&>& Controllers::OnAgeChecked() {
    return AgeCheck::Instance().onAgeChecked;
}

bool Controllers::IsRestricted(Restrictions kind) {
    if (LastResult()) return LastResult()->IsRestricted(kind);
    QorviLogger::LogWarning(foundation::Format(
        "IsRestricted({0}) called before CheckAgeAsync completed. Returning false.", NamesOf(kind)));
    return false;
}

bool Controllers::IsMinor() {
    // Until there is a result the player counts as a minor, whereas IsRestricted answers false
    // during that time.
    return !LastResult() || LastResult()->isMinor;
}

SignificantChangeStatus Controllers::SignificantChange() {
    // On iOS the consent is tracked apart from the age result, so it can be known before the check
    // has ended. Android takes it from the result, and without one, as on other platforms, the
    // status is Ok.
    if (ApplicationUtil::IsRuntimeIOS()) return SignificantChangeConsent::Current();
    const bool isKnown = ApplicationUtil::IsRuntimeAndroid() && LastResult();
    return isKnown ? LastResult()->significantChange : SignificantChangeStatus::Ok;
}

void Controllers::ReportChange(const std::string& changeId, const std::string& updateDescription) {
    WarnOnFailure("ReportChange failed: ", [&] {
        ChangeNotice& notice = ChangeNotice::Instance();
        if (ApplicationUtil::IsRuntimeIOS()) return notice.ReportIosChange(changeId, updateDescription);
        // Outside iOS no new question is put to anyone. Subscribers hear the present state only if
        // it differs from the last one they were told.
        notice.Announce();
        notice.ShowNotiPopup();
    });
}

engine::Listeners<bool>& Controllers::OnSignificantChangeConsentChanged() {
    return ChangeNotice::Instance().onSignificantChangeConsentChanged;
}

}  // namespace platform::age_signals
