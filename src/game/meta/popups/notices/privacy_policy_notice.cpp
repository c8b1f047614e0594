/*
 * Decides whether a player must be told of the privacy policy, shows the platform's popup for it
 * and remembers an acceptance. ShowIfNeededAsync is the way in: it compares versions, looks up the
 * address and hands over to ShowAsync, which waits for an answer or a timeout. Only acceptance is
 * stored, so any other outcome leads to the notice again at the next check.
 */
#include "game/meta/popups/notices/privacy_policy_notice.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/settings/dotted_version.h"
#include "platform/consent/notices/privacy_policy_popup.h"
#include "platform/consent/qj_consent_setting.h"
#include "platform/profile/profile.h"

#include <memory>

namespace game {
namespace {

using PolicyAnswer = std::optional<platform::consent::PrivacyPolicyPopupResult>;

constexpr double policyPatienceSeconds = 30;

void WarnOfPolicy(const std::string& message) {
    foundation::Debugger::Warning("[PrivacyPolicyNotice] " + message);
}

bool IsBeforeNotice(const std::string& text) {
    const auto version = foundation::DottedVersion::TryParse(text);
    if (!version) WarnOfPolicy("NeedsNotice check failed, fail-open(show): \"" + text + "\" is no version");
    // An empty optional compares less than any version, so unreadable text counts as before the
    // notice. 2607.9.0 is before 2608.0.4, while 2608.0.4 itself is not.
    return version < foundation::DottedVersion::TryParse(PrivacyPolicyNotice::NoticeVersion);
}

// Nothing when the player took too long.
engine::Task<PolicyAnswer> WaitPopupOrTimeout(platform::consent::PrivacyPolicyPopupConfig config) {
    using platform::consent::PrivacyPolicyPopup;
    // Shared with the callback, which may still be called after a timeout has ended this task.
    const auto answer = std::make_shared<PolicyAnswer>();
    PrivacyPolicyPopup::Show(std::move(config), [answer](PrivacyPolicyPopup::Result result) {
        // Opening the policy to read it is no answer, so the wait goes on until another result or
        // the time limit.
        if (result != PrivacyPolicyPopup::Result::ViewPolicy) *answer = result;
    });
    const double end = engine::FrameLoop::Current().ClockTime() + policyPatienceSeconds;
    co_await engine::WaitUntil([&] { return *answer || engine::FrameLoop::Current().ClockTime() >= end; });
    co_return *answer;
}

}  // namespace

std::string PrivacyPolicyNotice::PolicyUrl() {
    const std::string& company = engine::Device::Facts().companyName;
    if (!engine::Resources::LoadText(company))
        WarnOfPolicy("QJConsentSetting resource not found: " + company);
    return platform::consent::QJConsentSetting::Load().privacyPolicyURL;
}

std::string PrivacyPolicyNotice::LastShownVersion() {
    // The default lies below NoticeVersion, so a player who has accepted nothing yet counts as not
    // told.
    return engine::Preferences::Current().GetString(ShownVersionKey, "1.0.0");
}

void PrivacyPolicyNotice::SetLastShownVersion(const std::string& version) {
    engine::Preferences::Current().SetString(ShownVersionKey, version);
    engine::Preferences::Current().Save();
}

bool PrivacyPolicyNotice::NeedsNotice() {
    // Both must be older. A fresh install at 2608.0.4 is never asked, and an older one no longer
    // is once acceptance has stored that version.
    return IsBeforeNotice(platform::Profile::InstallVersion()) && IsBeforeNotice(LastShownVersion());
}

engine::Task<> PrivacyPolicyNotice::ShowIfNeededAsync() {
    try {
        if (!NeedsNotice()) co_return;
        const std::string url = PolicyUrl();
        if (url.empty()) co_return WarnOfPolicy("PolicyUrl is empty, skip showing notice");
        co_await ShowAsync(url);
    } catch (const engine::TaskCancelled&) {
        // A cancellation is passed on to the awaiting task, while other standard exceptions end in
        // a warning so that the start can go on.
        throw;
    } catch (const std::exception& error) {
        WarnOfPolicy(std::string("ShowIfNeededAsync failed: ") + error.what());
    }
}

engine::Task<> PrivacyPolicyNotice::ShowAsync(std::string policyUrl) {
    using platform::consent::PrivacyPolicyPopup;
    platform::consent::PrivacyPolicyPopupConfig config;
    config.policyUrl = std::move(policyUrl);
    // With these ways of closing off, the player has to use the popup's own choices.
    config.showCloseButton = config.closeOnBackdropClick = config.closeOnEscapeKey = false;
    const PolicyAnswer answer = co_await WaitPopupOrTimeout(std::move(config));
    if (answer == PrivacyPolicyPopup::Result::Accept) SetLastShownVersion(NoticeVersion);
    if (answer) co_return;
    WarnOfPolicy("popup response timeout(30s)");
    // Taken down here because nobody answered; an answered popup returns above.
    PrivacyPolicyPopup::Hide(PrivacyPolicyPopup::Result::None);
}

}  // namespace game
