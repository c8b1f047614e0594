#pragma once

#include "engine/core/tasks/task.h"
#include "platform/core/handlers.h"
#include "platform/core/module_guard.h"
#include "platform/core/progress.h"

#include <any>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace platform {

// A component hears Platform::BroadcastMessage by deriving from this as well.
class IMessageReceiver {
public:
    virtual ~IMessageReceiver() = default;
    virtual void OnMessage(std::string_view name, const std::any& parameter) = 0;
};

// The platform's front: its start-up and events, the player's consent and the revenue counters. Main thread
// only, but for joining and leaving the events.
class Platform {
public:
    // Calendar, consent, back-end services, module contexts, profile, completion handlers. A step that fails
    // is logged, and the next one follows.
    static engine::Task<> InitAsync(Progress progress = {});
    static bool IsInitialized();

    // The back-end services may start.
    static Handlers<void()>& InitBAAS();
    // The last step of the start-up: each is awaited before the next begins.
    static Handlers<engine::Task<>(Progress)>& OnCompleteInitialize();
    // The player is back from the background, and not just from a screen that the game opened.
    static Handlers<void()>& OnEnterFromApplicationPause();
    static Handlers<void()>& OnShowPushPermission();

    static engine::Task<> PreventInvalidCalendarException(Progress progress);
    static engine::Task<> InvokeInitBass(Progress progress);
    static engine::Task<> InvokeOnCompleteInitializeAsync(Progress progress);
    // Starts them all and waits for none.
    static void InvokeOnCompleteInitialize();
    static void InvokeOnEnterFromApplicationPause();
    static void ShowPushPermission();
    // While it is off, nobody registers for push messages by himself.
    static bool AutoPushPermission();
    static void SetAutoPushPermission(bool allowed);

    // Before a screen of the system covers the game: the next resume is no return from the background.
    static void SetRecoverPoint(const std::string& name);
    // The callback hears whether the positive button was pressed. The negative one may be empty.
    static void SystemAlert(const std::string& title, const std::string& message,
                            const std::string& positiveButton, const std::string& negativeButton,
                            std::function<void(bool)> callback);
    // To the components of the scene's active objects.
    static void BroadcastMessage(std::string_view name, const std::any& parameter);

    // Calls the action, if there is one. Its failure is logged and goes no further.
    static void SafeCallback(const std::function<void()>& action) { SafeCallback<>(action); }
    template <typename... Args>
    static void SafeCallback(const std::function<void(Args...)>& action, std::type_identity_t<Args>... args) {
        if (action) ModuleGuard("Platform.SafeCallback", [&] { action(args...); });
    }

    // The names are the keys under which the answers are stored.
    enum class CONSENT { TOS_Agreed, Targeting_Ads_Agreed };
    enum class CONSENT_DEPRECATED { GDPR_Agreed, QJ_TermsAgree };
    static std::string KeyOf(CONSENT consent);
    static std::string KeyOf(CONSENT_DEPRECATED consent);

    static bool GetConsentAgree(CONSENT consent);
    // Saves the answer and tells the handlers.
    static void SetConsentAgree(CONSENT consent, bool agreed);
    // Also takes over the answer that older versions stored.
    static bool IsTOSAgreed();
    static void SetTOSAgreed(bool agreed) { SetConsentAgree(CONSENT::TOS_Agreed, agreed); }
    static bool IsTargetingAdsAgreed() { return GetConsentAgree(CONSENT::Targeting_Ads_Agreed); }
    static void SetTargetingAdsAgreed(bool agreed) { SetConsentAgree(CONSENT::Targeting_Ads_Agreed, agreed); }
    // Whether the player ever answered.
    static bool IsShownTargetingAdsAgreed();
    // The local time of the first agreement since the last refusal, or empty.
    static std::string GetTargetingAdsAgreedTime();
    // Without a country, the device's decides.
    static bool IsNeedTargetingAdsAgree(std::optional<std::string_view> country = {});
    static bool IsEU(std::optional<std::string_view> country = {}) {
        return IsNeedTargetingAdsAgree(country);
    }

    // Called at every start-up with the stored answers, and at every change.
    static Handlers<void(CONSENT, bool)>& OnChangeConsentAgree();
    static engine::Task<> InitConsentAsync(Progress progress);
    static void InitConsent();
    static void InvokeOnChangeConsentAgree(CONSENT consent, bool agreed);
    static engine::Task<> InvokeOnChangeConsentAgreeAsync(CONSENT consent, bool agreed, Progress progress);

    // The answer to the system's tracking prompt. It is not stored.
    static Handlers<void(bool)>& ATTAgree();
    static void SetATTAgree(bool agreed);

    // Running totals; each setter saves.
    static int TotalPurchaseCount();
    static void SetTotalPurchaseCount(int count);
    static int TotalPurchaseAmount();
    static void SetTotalPurchaseAmount(int amount);
    static float LTV();
    static void SetLTV(float value);
    static int IAARewardImp();
    static void SetIAARewardImp(int impressions);
    static float IAARevenue();
    static void SetIAARevenue(float revenue);
    static float IAARewardRevenue();
    static void SetIAARewardRevenue(float revenue);
};

}  // namespace platform
