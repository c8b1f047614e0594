/*
 * Answers questions about the phone, derives the player's device identifier, and opens links and
 * store pages. Facts such as the country or the display are read through PhoneFacts, while
 * readings and actions that belong to the plugin go through SetVostrelext first, which logs the
 * state and demands a device. The identifier has its own path: a valid stored id wins, else the
 * device is asked, and VendorIdentifier hashes the result. IsOnItsSystem is virtual, so that the
 * iPhone class can reuse these operations.
 */
#include "platform/device/android_ext.h"

#include "engine/core/console.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "engine/device/links.h"
#include "engine/device/sharing.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/configuration/application_util.h"
#include "platform/core/module_guard.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform {

using engine::Console;
using engine::ConsoleEntry;
using engine::Device;
using foundation::QorviLogger;

namespace {

// What the system gives when the player has asked not to be followed.
constexpr std::string_view zeroAdvertisingId = "00000000-0000-0000-0000-000000000000";

// Whether the last call of SetVostrelext found a device.
struct Plugin : foundation::Singleton<Plugin> {
    bool isSet = false;
};

const engine::DeviceFacts& PhoneFacts() {
    return Device::Required().GetFacts();
}

// Braces reject an implicit narrowing to float, hence the casts.
engine::Vec2 SizeOf(const engine::DisplayMetrics& display) {
    return {static_cast<float>(display.widthPixels), static_cast<float>(display.heightPixels)};
}

// Gives noIdentifier, without an error, when the game runs from neither the Google nor the Amazon
// store. A missing device, an empty id and the all-zero id are thrown as errors, each with a text
// of its own, and DeviceAdvertiserIdentifier turns them into noIdentifier.
std::string ReadAdvertisingId() {
    if (!Device::Current()) throw std::runtime_error("currentActivity is null");
    if (!ApplicationUtil::IsRuntimeGoogleStore() && !ApplicationUtil::IsRuntimeAmazonStore())
        return NativeInterfaceBase::noIdentifier;
    const std::string& id = PhoneFacts().advertisingId;
    if (id.empty()) throw std::runtime_error("AdvertiserIdentifier : advertising_id is null");
    if (id == zeroAdvertisingId)
        throw std::runtime_error("AdvertiserIdentifier : advertising_id is default value");
    return id;
}

}  // namespace

bool AndroidExt::IsOnItsSystem() const {
    return ApplicationUtil::IsRuntimeAndroid();
}

bool IPhoneExt::IsOnItsSystem() const {
    return ApplicationUtil::IsRuntimeIOS();
}

// The flag is set anew on every call, so a device that appears or goes away later is noticed. The
// first log line tells what the previous call found. When there is no device, the warning is
// written before Required is asked for it.
Device& AndroidExt::SetVostrelext() {
    bool& isSet = Plugin::Instance().isSet;
    QorviLogger::Log(isSet ? "vostrelext instance already set!" : "vostrelext instance set!");
    isSet = Device::Current() != nullptr;
    if (!isSet) QorviLogger::LogWarning("vostrelext instance set fail");
    return Device::Required();
}

bool AndroidExt::Init() {
    // A total memory above zero serves as the proof that the plugin gives real answers.
    return ModuleGuard("AndroidExt.Init", [] { return SetVostrelext().Memory().total > 0; });
}

// On its own system the first text found is kept in locale for later calls; elsewhere the base
// class is asked each time. The country comes before the language: "KR" with "ko" gives "KR", and
// an empty country with "ko" gives "ko".
std::string AndroidExt::GetCurrentLocaleID() {
    if (!IsOnItsSystem()) locale = NativeInterfaceBase::GetCurrentLocaleID();
    if (locale.empty()) locale = PhoneFacts().country.empty() ? PhoneFacts().language : PhoneFacts().country;
    Console::Write(ConsoleEntry::Log, "Current Locale : " + locale);
    return locale;
}

int AndroidExt::GetBundleVersionCode() {
    return SetVostrelext().GetFacts().versionCode;
}

int AndroidExt::GetAndroidAPILevel() {
    return PhoneFacts().apiLevel;
}

// Neither this id nor the one that it is made of is ever logged: it is the key to the wallet.
std::string AndroidExt::VendorIdentifier() {
    // MD5 has 16 bytes, so this is 32 hex digits. The same id must give the same text in every
    // release: another hash or another way of writing it would give existing players a different
    // key.
    return engine::ToHex(engine::Md5(StaticAdvertiserIdentifier()));
}

// Rejects the three forms of "no id": empty, the placeholder of the base class, and the system's
// zeros.
bool AndroidExt::IsValidAdvertisingId(Text id) {
    return !id.empty() && id != noIdentifier && id != zeroAdvertisingId;
}

// The stored id comes first, so VendorIdentifier stays the same even if the system later gives
// another advertising id. When the stored one is not valid, whatever the device gives goes through
// KeepDeviceId, noIdentifier included.
std::string AndroidExt::StaticAdvertiserIdentifier() {
    const std::string stored = engine::Preferences::Current().GetString(deviceIdKey);
    return IsValidAdvertisingId(stored) ? stored : KeepDeviceId(DeviceAdvertiserIdentifier());
}

// Errors of ReadAdvertisingId end here as a console warning, so callers have to test for
// noIdentifier instead of catching.
std::string AndroidExt::DeviceAdvertiserIdentifier() {
    try {
        std::string id = ReadAdvertisingId();
        QorviLogger::Log("AndroidExt.AdvertiserIdentifier : (not shown)");
        return id;
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Warning,
                       fmt::format("AndroidExt.AdvertiserIdentifier fail : {}", error.what()));
        return noIdentifier;
    }
}

// The game takes the whole display.
engine::Vec2 AndroidExt::GetContentSize() {
    return SizeOf(PhoneFacts().display);
}

// The same measure as GetContentSize, but read through the plugin.
engine::Vec2 AndroidExt::GetDeviceSize() {
    return SizeOf(SetVostrelext().GetFacts().display);
}

bool AndroidExt::HasCamera() {
    const int count = PhoneFacts().cameraCount;
    Console::Write(ConsoleEntry::Log, fmt::format("AndroidExt.Camera.getNumberOfCameras : {}", count));
    return count > 0;
}

// This and the three readings below ask the device on each call; nothing is cached here.
float AndroidExt::GetUsedMemoryByMegabytes() {
    return static_cast<float>(SetVostrelext().Memory().used);
}

float AndroidExt::GetRSSMemoryByMegabytes() {
    return static_cast<float>(SetVostrelext().Memory().resident);
}

float AndroidExt::GetTotalMemoryByMegabytes() {
    return static_cast<float>(SetVostrelext().Memory().total);
}

float AndroidExt::GetAvailableMemoryByMegabytes() {
    return static_cast<float>(SetVostrelext().Memory().available);
}

std::string AndroidExt::GetWebViewVersion() {
    // A phone that reports no web view still gives a text, so callers must not take every result
    // for a version number.
    return PhoneFacts().webViewVersion.value_or("Java NotFound");
}

bool AndroidExt::CanOpenURL(Text url) {
    foundation::Assertion::Check(!url.empty(), "AndroidExt.CanOpenUrl url instance is null or emtpy");
    // Called for its log lines and its demand for a device; the link itself is handled by Links.
    SetVostrelext();
    return engine::Links::Required().CanOpenUrl(url);
}

void AndroidExt::OpenURL(Text url) {
    CheckTexts("AndroidExt.OpenURL", {{"url", url}});
    SetVostrelext();
    engine::Links::Required().OpenUrl(url);
}

// The appid is checked before the system, so a missing one shows on every platform. Google's page
// is opened by the service, Amazon's by an address of its own scheme with the appid at the end.
// With neither store nothing opens.
void AndroidExt::OpenStore(Text appid) {
    CheckTexts("AndroidExt.OpenStore", {{"appid", appid}});
    if (!IsOnItsSystem()) return;
    if (ApplicationUtil::IsGoogleStore()) {
        SetVostrelext();
        engine::Links::Required().OpenStore(appid);
    } else if (ApplicationUtil::IsAmazonStore()) {
        engine::Links::Required().OpenUrl("amzn://apps/android?p=" + appid);
    }
}

void AndroidExt::OpenReviewPage(Text appid) {
    CheckTexts("AndroidExt.OpenReviewPage", {{"appid", appid}});
    // There is no separate page for reviews: the store page is opened.
    OpenStore(appid);
}

void AndroidExt::ShowWebPage(Text url) {
    CheckTexts("AndroidExt.ShowWebPage", {{"url", url}});
    Console::Write(ConsoleEntry::Error, "ShowWebPage need Etcetera Module Installed");
}

void AndroidExt::ChoosePhotoAlbum(std::function<void(Picture)>) {
    Console::Write(ConsoleEntry::Error, "ChoosePhotoAlbum need Etcetera Module Installed");
}

bool AndroidExt::HasSystemFeature(Text feature) {
    CheckTexts("AndroidExt.HasSystemFeature", {{"feature", feature}});
    return ModuleGuard("AndroidExt.HasSystemFeature", [&] {
        // The name must match a listed feature exactly, case included.
        const bool has = std::ranges::count(PhoneFacts().features, feature) > 0;
        Console::Write(ConsoleEntry::Log,
                       foundation::Format("AndroidExt.hasSystemFeature for {0} returned {1}", feature, has));
        return has;
    });
}

int AndroidExt::GetMediaVolume() {
    return ModuleGuard("AndroidExt.GetMediaVolume", [] { return SetVostrelext().MediaVolume(); });
}

void AndroidExt::SetMediaVolume(int volume) {
    // Zero is allowed, as it means silence; a negative volume is stopped before the device is
    // touched.
    foundation::Assertion::Check(volume >= 0, "AndroidExt.SetMediaVolume volume instance is less than 0");
    ModuleGuard("AndroidExt.SetMediaVolume", [&] { SetVostrelext().SetMediaVolume(volume); });
}

void AndroidExt::MakePlusOneButton(Text url, int annotation, int size, int x, int y) {
    CheckTexts("AndroidExt.MakePlusOneButton", {{"url", url}});
    // A static method can't call the virtual IsOnItsSystem, so the system is asked directly.
    if (!ApplicationUtil::IsRuntimeAndroid()) return;
    ModuleGuard("AndroidExt.MakePlusOneButton", [&] {
        SetVostrelext();
        engine::Sharing::Required().SetRecommendButton(engine::RecommendButton{url, annotation, size, x, y});
    });
}

void AndroidExt::RemovePlusOneButton() {
    if (!ApplicationUtil::IsRuntimeAndroid()) return;
    ModuleGuard("AndroidExt.RemovePlusOneButton", [] {
        SetVostrelext();
        // An empty value in place of a button takes the present one away.
        engine::Sharing::Required().SetRecommendButton(std::nullopt);
    });
}

}  // namespace platform
