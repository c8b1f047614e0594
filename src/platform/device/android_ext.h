#pragma once

#include "platform/device/native_interface_base.h"

namespace engine {
class Device;
struct DialogTexts;
}  // namespace engine

namespace platform {

// NativeInterface on Android, through the services of engine/device. It keeps one pending callback of each
// kind: a second alert, number input or date picker is refused; a second share, album or permission request
// takes the place of the first. What the phone fails with is left to NativeInterface's guard.
class AndroidExt : public NativeInterfaceBase {
public:
    std::string GetCurrentLocaleID() override;
    int GetBundleVersionCode() override;
    int GetAndroidAPILevel() override;
    std::string VendorIdentifier() override;
    engine::Vec2 GetContentSize() override;
    engine::Vec2 GetDeviceSize() override;
    bool HasCamera() override;
    float GetUsedMemoryByMegabytes() override;
    float GetRSSMemoryByMegabytes() override;
    float GetTotalMemoryByMegabytes() override;
    float GetAvailableMemoryByMegabytes() override;
    std::string GetWebViewVersion() override;

    bool CanOpenURL(Text url) override;
    void OpenURL(Text url) override;
    void OpenStore(Text appid) override;
    void OpenReviewPage(Text appid) override;
    void ShowWebPage(Text url) override;

    bool IsAlertPending() override;
    void SystemAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                     AnswerCallback callback) override;
    void ShowAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                   AnswerCallback callback) override;
    void ShowAlertWithLinks(Text title, Text message, Text positiveButton, Texts linkTexts, Texts urls,
                            AnswerCallback callback) override;
    void ShowAlertWithNumberInput(Text title, Text message, Text positiveButton,
                                  NumberCallback callback) override;
    void ShowDateOfBirthPicker(Text title, Text message, Text positiveButton, DateCallback callback) override;

    void ShowShare(Text title, Text message) override;
    void ShowShare(Text title, Text message, AnswerCallback callback) override;
    void ShowShare(Text title, Text message, Picture texture, AnswerCallback callback) override;
    void ChoosePhotoAlbum(std::function<void(Picture)> callback) override;
    void SelectAlbum(int width, int height, Text fileName, PathCallback callback) override;
    void GrantPermission(Text permission, NumberCallback callback) override;
    int HasPermission(Text permission) override;

    // Whether the phone's plugin answers at all.
    static bool Init();
    // As the store's services give it now; "empty" when they give none.
    static std::string DeviceAdvertiserIdentifier();
    static bool HasSystemFeature(Text feature);
    static int GetMediaVolume();
    static void SetMediaVolume(int volume);
    static void MakePlusOneButton(Text url, int annotation, int size, int x, int y);
    static void RemovePlusOneButton();

    // For a listener of the camera, which no operation opens yet.
    static void TakePhotoSucceededEvent(Text filePath);
    static void TakePhotoCanceledEvent();

protected:
    // Elsewhere it shows nothing.
    virtual bool IsOnItsSystem() const;

private:
    // The phone, for the operations of its plugin.
    static engine::Device& SetVostrelext();
    static bool IsValidAdvertisingId(Text id);
    static std::string StaticAdvertiserIdentifier();

    void ShowPendingAlert(engine::DialogTexts texts, AnswerCallback callback);
    bool HasImageSharePermission(Text permissionKey);

    std::string locale;
};

// The other kind of phone has the same services behind engine/device.
class IPhoneExt final : public AndroidExt {
public:
    int GetAndroidAPILevel() override { return 0; }

protected:
    bool IsOnItsSystem() const override;
};

}  // namespace platform
