#pragma once

#include "engine/core/tasks/task.h"

#include <functional>

namespace platform::consent {

// The front of the consent module. The start awaits, after the age check: BeginAsyncWithSystemAlert,
// BeginCmpAsync, BeginATTAsync. Every step ends, whatever the player answers or the phone fails with; the
// answers are stored in Platform.
class QJConsentHelper {
public:
    using Callback = std::function<void()>;

    static void Begin(Callback callback);
    static void BeginWithSystemAlert(Callback callback);
    static void FinishConsent();
    static void ShowOptOutAdsSetting(Callback callback);
    static void BeginATT(Callback callback);

    // The terms, by the region's form.
    static engine::Task<> BeginAsync();
    // A minor may be spared this one and the tracking prompt.
    static engine::Task<> BeginAsyncWithSystemAlert();
    static engine::Task<> BeginCmpAsync();
    static engine::Task<> BeginATTAsync();
    static engine::Task<> BeginAllAsync(bool skipATT);
    // For the settings: the player changes his mind about targeted ads.
    static engine::Task<> ShowOptOutAdsSettingAsync();
};

}  // namespace platform::consent
