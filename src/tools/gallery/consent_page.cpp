/*
 * Builds a page of buttons that start the consent, age, privacy and account prompts one at a time,
 * or the start-up prompts in a row. Prompts that are coroutines are wrapped so that a tap starts a
 * new task in the application's scope, while the others are called directly. Nothing is stored by
 * the page itself: both readouts ask the platform classes for the current answers. They thereby
 * show what a prompt has changed, whichever button started it.
 */
#include "engine/core/application.h"
#include "engine/core/enum_names.h"
#include "foundation/diagnostics/application_scope.h"
#include "platform/age/controllers.h"
#include "platform/consent/notices/account_deletion_helper.h"
#include "platform/consent/notices/privacy_policy_popup.h"
#include "platform/consent/notices/session_expired.h"
#include "platform/consent/qj_consent_behaviour.h"
#include "platform/consent/qj_consent_helper.h"
#include "platform/consent/qj_consent_setting.h"
#include "platform/core/platform.h"
#include "platform/ump/ump_helper.h"
#include "platform/ump/ump_privacy_signal.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {
namespace {

namespace consent = platform::consent;
using AgeCheck = platform::age_signals::Controllers;
using ConsentController = consent::QJConsentBehaviour;

// Each step is awaited before the next begins, so two prompts never compete for the player. The
// age check goes first, and the later steps run with its result already in place.
engine::Task<> RunConsentSteps() {
    co_await AgeCheck::CheckAgeAsync();
    co_await consent::QJConsentHelper::BeginAsyncWithSystemAlert();
    co_await consent::QJConsentHelper::BeginCmpAsync();
    co_await consent::QJConsentHelper::BeginATTAsync();
}

// No account is deleted here: a player who is sure is told that it has failed.
engine::Task<> TryAccountDeletion() {
    const bool isSure = co_await consent::AccountDeletionHelper::Show();
    if (isSure) co_await consent::AccountDeletionHelper::ShowFailPopup({.reason = "only an exhibit"});
}

// Quitting waits until the popup's task has ended, so the player gets to see the message first.
engine::Task<> ShowDeletedAndQuit() {
    co_await consent::AccountDeletionHelper::ShowCompleteAndQuitPopup();
    engine::Application::Quit();
}

void ShowPolicyNotice() {
    consent::PrivacyPolicyPopup::Show({.policyUrl = consent::QJConsentSetting::Load().privacyPolicyURL},
                                      nullptr);
}

std::string DescribeConsent() {
    using platform::Platform;
    return fmt::format("terms: {}, ads: {}, rejected: {}, US: {}", Platform::IsTOSAgreed(),
                       Platform::IsTargetingAdsAgreed(), ConsentController::IsGdprRejected(),
                       engine::EnumName(platform::UmpPrivacySignal::UsOptOut()));
}

std::string DescribeAge() {
    // There may be no result yet, so it is tested before any of its fields are read. Without that
    // test the readout would fail on a page opened before "Start-up" has run.
    const auto& age = AgeCheck::LastResult();
    return !age ? "age: not checked"
                : fmt::format("{}, parent: {}\nrestricted: {}", age->isMinor ? "a minor" : "an adult",
                              engine::EnumName(AgeCheck::SignificantChange()), NamesOf(age->restrictions));
}

}  // namespace

void ShowConsent(engine::SceneObject& page) {
    // Turns a function that returns a task into a click handler. The handler keeps its own copy of
    // `start` and calls it at each tap, because a task can be run once but a button can be tapped
    // again.
    const auto running = [](auto start) { return [start] { foundation::ApplicationScope().Run(start()); }; };
    // `running` is borrowed by reference, which is enough because `showing` is called only while
    // the page is being built. The handler it returns holds the window type by value.
    const auto showing = [&](consent::WindowType type) {
        return running(std::bind_front(ConsentController::ShowWindow, type));
    };
    // ShowWindow would leave this form to the consent platform.
    const auto showEuForm = [] { return ConsentController::ShowTOSEU(engine::Device::Facts().orientation); };
    // "Report a change" and "Policy notice" are ordinary calls that return no task, so they are
    // passed without `running`.
    AddButtonPairs(page, 400,
                   {{"Start-up", running(RunConsentSteps)},
                    {"Report a change", [] { AgeCheck::ReportChange("chat", "Teams can now chat."); }},
                    {"Ads setting", running(consent::QJConsentHelper::ShowOptOutAdsSettingAsync)},
                    {"Privacy options", running(platform::UmpHelper::ShowPrivacyOptionsAsync)},
                    {"Korean form", showing(consent::WindowType::ConsentKR)},
                    {"EU form", running(showEuForm)},
                    {"World form", showing(consent::WindowType::ConsentWorld)},
                    {"Ads form", showing(consent::WindowType::TargetingAds)},
                    {"Delete account", running(TryAccountDeletion)},
                    {"Deleted", running(ShowDeletedAndQuit)},
                    {"Session expired", running(consent::SessionExpiredHelper::Show)},
                    {"Policy notice", ShowPolicyNotice}});
    AddReadout(page, {0, -270}, DescribeConsent);
    AddReadout(page, {0, -350}, DescribeAge);
    AddCaption(page, "try --country, --language, --system, --age, --orientation", {0, -440});
}

}  // namespace tools
