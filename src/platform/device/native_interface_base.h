#pragma once

#include "engine/graphics/geometry.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Texture;
}

namespace platform {

using Picture = std::shared_ptr<const engine::Texture>;
using AnswerCallback = std::function<void(bool)>;
using NumberCallback = std::function<void(int)>;
using DateCallback = std::function<void(int year, int month, int day)>;
using PathCallback = std::function<void(std::string)>;

// The operating system as NativeInterface needs it, with a harmless default for everything. No default but
// ChoosePhotoAlbum's ever calls back.
class NativeInterfaceBase {
public:
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;

    // In place of an id that the device doesn't give.
    static constexpr const char* noIdentifier = "empty";
    static constexpr const char* deviceIdKey = "DeviceUniqueId";
    // Saves the advertising id, or a new one in its place, as the device's id for good, and gives it.
    static std::string KeepDeviceId(std::string advertisingId);

    virtual ~NativeInterfaceBase() = default;

    virtual bool IsMusicPlaying() { return false; }
    virtual std::string GetCurrentLocaleID() { return "KR"; }
    virtual std::string GetBundleVersion();
    virtual int GetBundleVersionCode() { return 0; }
    virtual int GetAndroidAPILevel() { return 0; }
    virtual std::string GetBundleIdentifier();
    virtual std::string VendorIdentifier() { return noIdentifier; }
    virtual std::string AdvertiserIdentifier() { return noIdentifier; }
    virtual engine::Vec2 GetContentSize() { return {}; }
    virtual engine::Vec2 GetDeviceSize() { return {}; }

    virtual bool CanOpenURL(Text /*url*/) { return true; }
    virtual void OpenURL(Text /*url*/) {}
    virtual void OpenStore(Text /*appid*/) {}
    virtual void OpenReviewPage(Text /*appid*/) {}
    virtual void ShowWebPage(Text url);

    virtual bool IsCloudAvailable() { return false; }
    virtual bool SaveUserDataToCloud() { return false; }
    virtual bool LoadUserDataFromCloud() { return false; }

    virtual bool IsAlertPending() { return false; }
    virtual void SystemAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                             AnswerCallback);
    virtual void ShowAlertWithLinks(Text title, Text message, Text positiveButton, Texts linkTexts,
                                    Texts urls, AnswerCallback);
    virtual void ShowAlert(Text /*title*/, Text /*message*/, Text /*positiveButton*/, Text /*negativeButton*/,
                           AnswerCallback) {}
    virtual void ShowAlertWithNumberInput(Text /*title*/, Text /*message*/, Text /*positiveButton*/,
                                          NumberCallback) {}
    virtual void ShowDateOfBirthPicker(Text /*title*/, Text /*message*/, Text /*positiveButton*/,
                                       DateCallback) {}

    virtual void ShowShare(Text /*title*/, Text /*message*/) {}
    virtual void ShowShare(Text /*title*/, Text /*message*/, AnswerCallback) {}
    virtual void ShowShare(Text /*title*/, Text /*message*/, Picture, AnswerCallback) {}
    virtual void ChoosePhotoAlbum(std::function<void(Picture)> callback);
    virtual bool HasCamera() { return true; }
    virtual void TakePhoto(int /*width*/, int /*height*/, Text /*fileName*/, PathCallback) {}
    virtual void SelectAlbum(int /*width*/, int /*height*/, Text /*fileName*/, PathCallback) {}

    virtual void GrantPermission(Text /*permission*/, NumberCallback) {}
    virtual int HasPermission(Text /*permission*/) { return 0; }

    virtual float GetUsedMemoryByMegabytes() { return unknownMemory; }
    virtual float GetRSSMemoryByMegabytes() { return unknownMemory; }
    virtual float GetTotalMemoryByMegabytes() { return unknownMemory; }
    virtual float GetAvailableMemoryByMegabytes() { return unknownMemory; }
    virtual float GetScreenDPI();
    virtual std::string GetWebViewVersion() { return "Unknown"; }
    virtual void SetPreferredMinViewSize(float /*width*/, float /*height*/) {}

protected:
    NativeInterfaceBase() = default;

private:
    static constexpr float unknownMemory = 1e9f;
};

// Where there is no phone.
class DummyExt final : public NativeInterfaceBase {};

class MacExt final : public NativeInterfaceBase {
public:
    std::string VendorIdentifier() override;
};

}  // namespace platform
