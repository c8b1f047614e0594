#pragma once

#include "platform/device/native_interface_base.h"

namespace platform {

// The one door to the phone's operating system. An operation that fails is logged and gives the guard's
// default; an empty text is reported and passed on. Main thread only, and only once the phone is there: the
// first use chooses the implementation for the whole run.
class NativeInterface {
public:
    using Text = NativeInterfaceBase::Text;
    using Texts = NativeInterfaceBase::Texts;

    // A country's code; the language's where the device names no country.
    static std::string GetCurrentLocaleID();
    static std::string GetBundleVersion();
    static int GetBundleVersionCode();
    static int GetAndroidAPILevel();
    static std::string GetBundleIdentifier();
    // Ask Profile::VID instead.
    static std::string VendorIdentifier();
    static std::string GetWebViewVersion();
    static bool IsMusicPlaying();
    static bool IsCloudAvailable();
    static bool HasCamera();

    // In pixels.
    static engine::Vec2 GetContentSize();
    static engine::Vec2 GetDeviceSize();
    static bool IsTablet();
    static float GetScreenDPI();
    // The same, asked only once.
    static float ScreenDPI();
    static void SetPreferredMinViewSize(float width, float height);

    static float GetUsedMemoryByMegabytes();
    static float GetRSSMemoryByMegabytes();
    static float GetTotalMemoryByMegabytes();
    static float GetAvailableMemoryByMegabytes();

    static bool CanOpenURL(Text url);
    static void OpenURL(Text url);
    static void OpenStore(Text appid);
    static void OpenReviewPage(Text appid);
    static void ShowWebPage(Text url);

    // The callback hears whether the positive button was pressed. While one is awaited, further alerts are
    // refused and never call back. An empty negative button is left out.
    static void SystemAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                            AnswerCallback callback);
    static bool IsAlertPending();
    static void ShowAlert(Text title, Text message, Text positiveButton, AnswerCallback callback);
    static void ShowAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                          AnswerCallback callback);
    static void ShowAlertWithLinks(Text title, Text message, Text positiveButton, Texts linkTexts, Texts urls,
                                   AnswerCallback callback);
    static void ShowAlertWithNumberInput(Text title, Text message, Text positiveButton,
                                         NumberCallback callback);
    static void ShowDateOfBirthPicker(Text title, Text message, Text positiveButton, DateCallback callback);

    static void ShowShare(Text title, Text message);
    // The callback hears whether the share was cancelled.
    static void ShowShare(Text title, Text message, AnswerCallback callback);
    // Calls back only where it may not store the picture, and shares the text alone.
    static void ShowShare(Text title, Text message, Picture texture, AnswerCallback callback);
    static void ChoosePhotoAlbum(std::function<void(Picture)> callback);
    // Calls back only when a picture was chosen.
    static void SelectAlbum(int width, int height, Text fileName, PathCallback callback);

    // The codes are those of engine::PermissionState: 2 is granted, 1 may be asked for.
    static void GrantPermission(Text permission, NumberCallback callback);
    static int HasPermission(Text permission);

private:
    // The installation's id where the device gives none.
    static std::string AdvertiserIdentifier();
    // As it was when it was first asked for.
    static std::string StaticAdvertiserIdentifier();
};

}  // namespace platform
