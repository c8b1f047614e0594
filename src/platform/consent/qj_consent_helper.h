#pragma once

#include "engine/core/tasks/task.h"
#include "engine/device/app_tracking.h"
#include "platform/mobile_sdk/ump_result.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace platform::consent {

struct TermsAlertTexts {
    std::string message;
    std::vector<std::string> linkTexts, urls;  // the terms, then the privacy policy
};

// The steps of consent. The start awaits, after the age check: BeginAsyncWithSystemAlert, BeginCmpAsync,
// BeginATTAsync. Each holds the screen, ends whatever the player answers or the phone fails with, and gives
// the answer, which it has stored.
class QJConsentHelper {
public:
    using TrackingAnswer = std::optional<engine::TrackingAuthorizationStatus>;

    // Whether the player has agreed to the terms, now or before: by the region's form, or by an alert of the
    // system, which a minor may be spared.
    static engine::Task<bool> BeginAsync();
    static engine::Task<bool> BeginAsyncWithSystemAlert();
    static TermsAlertTexts GetLocalizationMessageAndLinkTextsAndURL();

    // The consent platform's form.
    static engine::Task<UmpResult> BeginCmpAsync();
    // For the settings: the player changes his mind about targeted ads. Whether he agrees to them.
    static engine::Task<bool> ShowOptOutAdsSettingAsync();

    // An iPhone's tracking prompt. None where it isn't shown or gets no answer.
    static engine::Task<TrackingAnswer> BeginATTAsync();
    static bool CanShowATT();
    static engine::Task<TrackingAnswer> ShowATT();

    static engine::Task<> BeginAllAsync(bool skipATT);
    // Takes away the form that is shown, and so ends its step.
    static void FinishConsent();

    // The same steps for callers that don't wait. The callback runs once.
    using Callback = std::function<void()>;
    static void Begin(Callback callback);
    static void BeginWithSystemAlert(Callback callback);
    static void ShowOptOutAdsSetting(Callback callback);
    static void BeginATT(Callback callback);
};

}  // namespace platform::consent
