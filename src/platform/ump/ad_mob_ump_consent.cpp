/*
 * Asks the player for ad consent through the phone's UserMessaging, by two separate paths. At the
 * start, Load waits for the age check, updates the platform and leaves a status, and perhaps a
 * form, in StartUpdate; Show waits for that status and then shows the form. ShowAgain does its own
 * update, load and show, with results kept in an Outcome shared with its callbacks, so StartUpdate
 * stays untouched. The callbacks only record what happened, while the coroutines wait with
 * WaitForPhone and turn silence into a failed result.
 */
#include "platform/ump/ad_mob_ump_consent.h"

#include "engine/core/enum_names.h"
#include "engine/device/user_messaging.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/age/android_native_wait.h"
#include "platform/age/controllers.h"
#include "platform/core/phone_wait.h"
#include "platform/core/warn_on_failure.h"
#include "platform/ump/cmp_data_access.h"
#include "platform/ump/native_data_store.h"
#include "platform/ump/ump_privacy_signal.h"

namespace platform {
namespace {

using age_signals::AgeCheckResult;
using age_signals::Controllers;
using age_signals::Restrictions;
using engine::ConsentForm;
using engine::FormError;
using engine::UserConsentStatus;
using engine::UserMessaging;
using foundation::QorviLogger;

// Longer than the age check can take.
constexpr double ageCheckPatience =
    age_signals::AndroidNativeWait::AccessRequestTimeoutSeconds + 2 * phonePatience;

// The status stays BeforeLoad until the update has failed, has turned out to need no form, or the
// form's loading has ended. Show takes leaving BeforeLoad as its signal to go on.
struct StartUpdate : foundation::Singleton<StartUpdate> {
    UmpResult state{UmpStatusType::BeforeLoad};
    std::shared_ptr<ConsentForm> consentForm;
    engine::Subscription ageCheck;
};

// Shared with the platform's callbacks, which may come after the wait has ended.
using Outcome = std::shared_ptr<std::optional<UmpResult>>;

Outcome NoOutcomeYet() {
    return std::make_shared<std::optional<UmpResult>>();
}

UmpResult Unanswered(UmpStatusType status) {
    return {status, "the consent platform did not answer"};
}

// The outcome is taken by value, so the coroutine keeps it alive while it waits. Whether it holds
// a value decides the result, not what the wait returns: ShowForm passes ShowError, so silence
// gives ShowError with the text of Unanswered.
UmpTask AwaitOutcome(Outcome outcome, UmpStatusType otherwise) {
    co_await WaitForPhone([&] { return outcome->has_value(); });
    co_return outcome->value_or(Unanswered(otherwise));
}

void PublishUsOptOut() {
    WarnOnFailure("PublishUsOptOut: ", [] {
        const std::string gpp = NativeDataStore::GetString("IABGPP_HDR_GppString", "");
        // An unknown string, or one without a choice, publishes nothing, and the state published
        // earlier stays.
        if (const auto state = GppUsNatReader::TryReadUsOptOut(gpp)) UmpPrivacySignal::Publish(*state);
    });
}

// The result, where an update ends the operation by failing.
std::optional<UmpResult> FailureOfUpdate(const FormError& error) {
    QorviLogger::Log(error ? "update error !!" : "Consent information updated.");
    // Nothing means that the operation goes on. ShowAgain assigns this straight to its outcome,
    // which then stays empty, and so its wait continues until the form has loaded.
    return error ? std::optional(UmpResult{UmpStatusType::UpdateError, *error}) : std::nullopt;
}

UmpResult NoFormNeeded(UmpStatusType status) {
    const UmpResult result{status, "ConsentStatus is " + engine::EnumName(status)};
    QorviLogger::Log(result.message);
    return result;
}

void LoadForm(UserMessaging::LoadCallback loaded) {
    QorviLogger::Log("Load the initial consent request form for the user.");
    UserMessaging::Required().LoadForm([loaded](std::shared_ptr<ConsentForm> form, const FormError& error) {
        if (error) QorviLogger::Log("ConsentForm.Load .. error : " + *error);
        loaded(std::move(form), error);
    });
}

UmpResult ResultOfForm(const FormError& error) {
    if (error) {
        QorviLogger::Log("ConsentForm.Show .. error : " + *error);
        return {UmpStatusType::ShowError, *error};
    }
    QorviLogger::Log("Show success");
    // The answer is read from the store only now that the form has closed without an error.
    // Purpose consents of "1..." give Agreed; "0..." or an empty text gives Rejected.
    if (CMPDataAccess::IsAgreedReadFromPurposeConsent()) return {UmpStatusType::Agreed, "Agreed"};
    return {UmpStatusType::Rejected, "Reject"};
}

UmpTask ShowForm(std::shared_ptr<ConsentForm> form) {
    if (!form) co_return UmpResult{UmpStatusType::NoInstance, "Consent form is null"};
    const Outcome outcome = NoOutcomeYet();
    // The callback owns a share of the outcome, so an answer after the wait has ended still has
    // somewhere to be written, though nobody reads it.
    form->Show([outcome](const FormError& error) { *outcome = ResultOfForm(error); });
    co_return co_await AwaitOutcome(outcome, UmpStatusType::ShowError);
}

void OnStartUpdated(const FormError& error) {
    const UserMessaging& messaging = UserMessaging::Required();
    QorviLogger::Log(foundation::Format("[CMP] Update status={0} canRequestAds={1} error={2}",
                                        engine::EnumName(messaging.Status()), messaging.CanRequestAds(),
                                        error.value_or("")));
    UmpResult& state = StartUpdate::Instance().state;
    if (const auto failure = FailureOfUpdate(error)) {
        state = *failure;
        return;
    }
    // Comes before the status is looked at, so the opt-out is published after each successful
    // update, whether or not a form follows.
    PublishUsOptOut();
    if (messaging.Status() == UserConsentStatus::Obtained) {
        state = NoFormNeeded(UmpStatusType::Obtained);
    } else if (messaging.Status() == UserConsentStatus::NotRequired) {
        state = NoFormNeeded(UmpStatusType::NotRequired);
    } else {
        // Any other status needs a form. Until this callback runs the state is still BeforeLoad,
        // which keeps ShowInternal waiting through the loading too.
        LoadForm([](std::shared_ptr<ConsentForm> form, const FormError& loadError) {
            StartUpdate& start = StartUpdate::Instance();
            // The form is stored before the state, because ShowInternal takes the form as soon as
            // it sees ReadyToShow.
            start.consentForm = loadError ? nullptr : std::move(form);
            start.state = {loadError ? UmpStatusType::LoadError : UmpStatusType::ReadyToShow,
                           loadError.value_or("")};
        });
    }
}

void LoadInternal(const AgeCheckResult& age) {
    try {
        UserMessaging::Required().Update(
            {.tagForUnderAgeOfConsent = age.IsRestricted(Restrictions::UmpPopup)}, OnStartUpdated);
    } catch (const std::exception& error) {
        // Without this the state would stay BeforeLoad after a throw, and Show would use up its
        // whole wait before reporting a failure.
        QorviLogger::LogError(std::current_exception(), "AdMobUmpConsent.LoadInternal");
        StartUpdate::Instance().state = {UmpStatusType::UpdateError, error.what()};
    }
}

void OnAgeCheckedOnce(const AgeCheckResult& age) {
    // Cancelled first, so that a later age check doesn't start a second update.
    StartUpdate::Instance().ageCheck.Cancel();
    LoadInternal(age);
}

UmpTask ShowInternal() {
    const StartUpdate& start = StartUpdate::Instance();
    // The result of this wait is ignored, since the next one finds out whether the update came
    // through. Waiting in two steps lets the update's own time begin only when the age is known or
    // its patience has run out.
    co_await WaitForPhone([] { return Controllers::LastResult().has_value(); }, ageCheckPatience);
    const bool isUpdated =
        co_await WaitForPhone([&] { return start.state.status != UmpStatusType::BeforeLoad; });
    // Only this call's result says UpdateError. The stored state remains BeforeLoad, so a late
    // update can still change it for a later call.
    if (!isUpdated) co_return Unanswered(UmpStatusType::UpdateError);
    if (start.state.status != UmpStatusType::ReadyToShow) co_return start.state;
    co_return co_await ShowForm(start.consentForm);
}

}  // namespace

void AdMobUmpConsent::Load() {
    // An age that is known already starts the update at once; otherwise the subscription does so
    // when the check ends.
    if (Controllers::LastResult()) return LoadInternal(*Controllers::LastResult());
    StartUpdate::Instance().ageCheck = Controllers::OnAgeChecked().Add(OnAgeCheckedOnce);
}

UmpStatusType AdMobUmpConsent::Status() {
    return StartUpdate::Instance().state.status;
}

std::string AdMobUmpConsent::Message() {
    return StartUpdate::Instance().state.message;
}

UmpTask AdMobUmpConsent::Show() {
    // Each path through ShowInternal returns a value, which is why the result is dereferenced
    // below without a check.
    const std::optional<UmpResult> result = co_await ShowInternal();
    QorviLogger::Log(foundation::Format("[CMP] Show result={0} canRequestAds={1} message={2}",
                                        engine::EnumName(result->status),
                                        UserMessaging::Required().CanRequestAds(), result->message));
    co_return result;
}

UmpTask AdMobUmpConsent::ShowAgain() {
    const Outcome outcome = NoOutcomeYet();
    // A shared slot for the form, since the load callback may fill it after this coroutine has
    // ended. It is filled before the outcome, which is what the wait looks at.
    const auto fresh = std::make_shared<std::shared_ptr<ConsentForm>>();
    const auto loaded = [outcome, fresh](std::shared_ptr<ConsentForm> form, const FormError& error) {
        *fresh = std::move(form);
        *outcome = {error ? UmpStatusType::ShowError : UmpStatusType::ReadyToShow, error.value_or("")};
    };
    const auto updated = [outcome, loaded](const FormError& error) {
        *outcome = FailureOfUpdate(error);
        if (error) return;
        // Unlike at the start, Obtained loads a form here too, so that a player who has answered
        // before can change the answer.
        if (UserMessaging::Required().Status() != UserConsentStatus::NotRequired) return LoadForm(loaded);
        *outcome = NoFormNeeded(UmpStatusType::NotRequired);
    };
    UserMessaging::Required().Update(
        {.tagForUnderAgeOfConsent = Controllers::IsRestricted(Restrictions::UmpPopup)}, updated);
    // The form is shown from here, so that one which comes too late doesn't burst into the game.
    const std::optional<UmpResult> prepared = co_await AwaitOutcome(outcome, UmpStatusType::UpdateError);
    if (prepared->status != UmpStatusType::ReadyToShow) co_return prepared;
    co_return co_await ShowForm(*fresh);
}

bool AdMobUmpConsent::IsUsPrivacyOptionsRequired() const {
    const UserMessaging& messaging = UserMessaging::Required();
    // Both must hold: the consent form isn't required for this player, but the platform asks for
    // an entry point to the privacy options.
    return messaging.Status() == UserConsentStatus::NotRequired &&
           messaging.PrivacyOptions() == engine::PrivacyOptionsRequirement::Required;
}

UmpTask AdMobUmpConsent::ShowPrivacyOptionsAsync() {
    if (!IsUsPrivacyOptionsRequired())
        co_return UmpResult{UmpStatusType::NotRequired, "US privacy options is not required"};
    const Outcome outcome = NoOutcomeYet();
    UserMessaging::Required().ShowPrivacyOptionsForm([outcome](const FormError& error) {
        if (error) {
            QorviLogger::Log("ShowPrivacyOptionsForm error : " + *error);
            *outcome = {UmpStatusType::ShowError, *error};
            return;
        }
        *outcome = {UmpStatusType::NotRequired, "Privacy options form closed"};
        PublishUsOptOut();
    });
    co_return co_await AwaitOutcome(outcome, UmpStatusType::ShowError);
}

}  // namespace platform
