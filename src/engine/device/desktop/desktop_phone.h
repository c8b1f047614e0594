#pragma once

#include "engine/core/preferences.h"
#include "engine/device/desktop/accounts/desktop_secret_store.h"
#include "engine/device/desktop/accounts/desktop_sign_in.h"
#include "engine/device/desktop/ads/desktop_ad_mediation.h"
#include "engine/device/desktop/ads/desktop_texture_support.h"
#include "engine/device/desktop/desktop_app_updates.h"
#include "engine/device/desktop/desktop_device.h"
#include "engine/device/desktop/desktop_dialogs.h"
#include "engine/device/desktop/desktop_links.h"
#include "engine/device/desktop/desktop_mobile_sdk.h"
#include "engine/device/desktop/desktop_permissions.h"
#include "engine/device/desktop/desktop_sharing.h"
#include "engine/device/desktop/privacy/desktop_age_signals.h"
#include "engine/device/desktop/privacy/desktop_app_tracking.h"
#include "engine/device/desktop/privacy/desktop_shared_preferences.h"
#include "engine/device/desktop/privacy/desktop_social_sdk.h"
#include "engine/device/desktop/privacy/desktop_user_messaging.h"
#include "engine/device/desktop/services/desktop_app_store.h"
#include "engine/device/desktop/services/desktop_attribution.h"
#include "engine/device/desktop/services/desktop_crash_reports.h"
#include "engine/device/desktop/services/desktop_game_services.h"
#include "engine/device/desktop/services/desktop_help_desk.h"
#include "engine/device/desktop/services/desktop_notifications.h"
#include "engine/device/desktop/services/desktop_sdk_cloud.h"
#include "engine/device/desktop/services/desktop_sdk_remote_config.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/vibrator.h"

namespace engine {

// Plays the phone's part on a computer: a stand-in for each service. Unless the facts say otherwise it passes
// for an Android phone that is online.
class DesktopPhone : public PhoneService<DesktopPhone> {
public:
    // Remembers in that file, apart from the game's preferences; without one, for as long as it lives.
    explicit DesktopPhone(DeviceFacts facts = {}, std::filesystem::path file = {});

    // What the home key does. The game comes back by the button "Back to the game", or by another call.
    void ToggleBackground();
    // By a text such as "age:silent" or "consent.LoadForm". Throws when it names no service or fault.
    void SetFault(std::string_view description);

    Preferences storage;
    SystemScreens screens;

    DesktopDevice device;
    DesktopAppStore store;
    DesktopAppUpdates updates{screens, storage, device.facts};
    DesktopCrashReports crashReports;
    DesktopSecretStore secrets;
    DesktopSocialLoginSdk socialLogin{screens, storage};
    DesktopSignInClient signInClient{screens, storage};
    DesktopGameServices gameServices{screens, storage};
    DesktopHelpDesk helpDesk{screens};
    DesktopDialogs dialogs{screens};
    DesktopLinks links{screens};
    DesktopPermissions permissions{screens, storage};
    DesktopNotifications notifications{screens, storage, permissions};
    DesktopSharing sharing{screens};
    DesktopVibrator vibrator;

    DesktopAgeSignals ageSignals{screens};
    DesktopSharedPreferences sharedPreferences{storage};
    DesktopUserMessaging userMessaging{screens, sharedPreferences};
    DesktopAppTracking tracking{screens, storage};
    DesktopSocialSdk socialSdk;
    DesktopSocialAdSdk socialAdSdk;

    DesktopMobileSdk sdk;
    DesktopSdkAnalytics sdkAnalytics{storage};
    DesktopSdkAuth sdkAuth{storage};
    DesktopSdkDatabase sdkDatabase;
    DesktopSdkStorage sdkStorage;
    DesktopSdkMessaging sdkMessaging{storage};
    DesktopSdkRemoteConfig sdkRemoteConfig;
    DesktopAttribution attribution{storage};

    DesktopAdMediation ads{screens};
    DesktopTextureSupport textures;
};

}  // namespace engine
