/*
 * Sends calls for the phone's operating system to one implementation, picked by runtime platform
 * when NativeState is first touched and kept for the run. Plain questions run inside ModuleGuard
 * and hand back what the implementation answers. Calls that bring up a system screen mostly go
 * through LeaveFor, which checks the texts and sets a recover point before the guarded call.
 * NativeState also keeps the locale, display metrics and density after they are read, without a
 * lock, so everything has to stay on one thread.
 */
#include "platform/device/native_interface.h"

#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/device/android_ext.h"
#include "platform/profile/profile.h"

#include <cmath>

namespace platform {
namespace {

constexpr float smallestTabletInches = 6;

// The last return is the fallback for a runtime that is none of the three, so the pointer is never
// null and Impl() can dereference it unchecked.
std::unique_ptr<NativeInterfaceBase> MakeImplementation() {
    if (ApplicationUtil::IsRuntimeAndroid()) return std::make_unique<AndroidExt>();
    if (ApplicationUtil::IsRuntimeIOS()) return std::make_unique<IPhoneExt>();
    if (ApplicationUtil::IsRuntimeOSX()) return std::make_unique<MacExt>();
    return std::make_unique<DummyExt>();
}

// The implementation is built together with this state, so reading even a cached value for the
// first time already settles the platform. The other fields start out as "not asked yet": an empty
// text, no metrics, a density of 0.
struct NativeState : foundation::Singleton<NativeState> {
    std::unique_ptr<NativeInterfaceBase> impl = MakeImplementation();
    std::string currentLocaleID;
    std::optional<engine::DisplayMetrics> displayMetrics;
    float screenDPI = 0;
};

NativeInterfaceBase& Impl() {
    return *NativeState::Instance().impl;
}

// Reads the device's facts on the first call and answers from the copy afterwards. The reference
// points into the singleton, so it stays good after the call.
const engine::DisplayMetrics& DisplayMetrics() {
    auto& metrics = NativeState::Instance().displayMetrics;
    if (!metrics) metrics = engine::Device::Required().GetFacts().display;
    return *metrics;
}

// For a screen of the system: the resume that follows it is no return from the background.
template <foundation::CodeFamily family = foundation::CodeFamily::Platform, typename Show>
void LeaveFor(const char* recoverPoint, const char* operation,
              std::initializer_list<std::pair<std::string_view, std::string_view>> texts, const Show& show) {
    // The recover point is set before the screen is shown, because the pause and resume come after
    // that, and it stays set even if show fails. The callers' lambdas capture their parameters by
    // reference, so show has to run before this function returns.
    CheckTexts(operation, texts);
    Platform::SetRecoverPoint(recoverPoint);
    foundation::Guard<family>(operation, show);
}

}  // namespace

std::string NativeInterface::GetCurrentLocaleID() {
    std::string& id = NativeState::Instance().currentLocaleID;
    // An empty id counts as not asked yet, so an empty answer is not kept and the next call asks
    // again.
    if (id.empty())
        id = ModuleGuard("NativeInterface.GetCurrentLocaleID", [] { return Impl().GetCurrentLocaleID(); });
    return id;
}

std::string NativeInterface::GetBundleVersion() {
    return ModuleGuard("NativeInterface.GetBundleVersion", [] { return Impl().GetBundleVersion(); });
}

// An implementation that does not override this answers 0, and so it is with the API level below;
// 0 is no real version.
int NativeInterface::GetBundleVersionCode() {
    return ModuleGuard("NativeInterface.GetBundleVersionCode", [] { return Impl().GetBundleVersionCode(); });
}

int NativeInterface::GetAndroidAPILevel() {
    return ModuleGuard("NativeInterface.GetAndroidAPILevel", [] { return Impl().GetAndroidAPILevel(); });
}

std::string NativeInterface::GetBundleIdentifier() {
    return ModuleGuard("NativeInterface.GetBundleIdentifier", [] { return Impl().GetBundleIdentifier(); });
}

// Passes on the word "empty" as it is when the implementation has no id, whereas
// AdvertiserIdentifier puts the profile's UUID in its place.
std::string NativeInterface::VendorIdentifier() {
    return ModuleGuard("NativeInterface.VendorIdentifier", [] { return Impl().VendorIdentifier(); });
}

std::string NativeInterface::GetWebViewVersion() {
    return ModuleGuard("NativeInterface.GetWebViewVersion", [] { return Impl().GetWebViewVersion(); });
}

bool NativeInterface::IsMusicPlaying() {
    return ModuleGuard("NativeInterface.IsMusicPlaying", [] { return Impl().IsMusicPlaying(); });
}

bool NativeInterface::IsCloudAvailable() {
    return ModuleGuard("NativeInterface.IsCloudAvailable", [] { return Impl().IsCloudAvailable(); });
}

bool NativeInterface::HasCamera() {
    return ModuleGuard("NativeInterface.HasCamera", [] { return Impl().HasCamera(); });
}

engine::Vec2 NativeInterface::GetContentSize() {
    return ModuleGuard("NativeInterface.GetContentSize", [] { return Impl().GetContentSize(); });
}

engine::Vec2 NativeInterface::GetDeviceSize() {
    return ModuleGuard("NativeInterface.GetDeviceSize", [] { return Impl().GetDeviceSize(); });
}

// An implementation without a reading of its own answers 1e9 here and in the three methods below,
// so that value means unknown and not a real amount.
float NativeInterface::GetUsedMemoryByMegabytes() {
    return ModuleGuard("NativeInterface.GetUsedMemoryByMegabytes",
                       [] { return Impl().GetUsedMemoryByMegabytes(); });
}

float NativeInterface::GetRSSMemoryByMegabytes() {
    return ModuleGuard("NativeInterface.GetRSSMemoryByMegabytes",
                       [] { return Impl().GetRSSMemoryByMegabytes(); });
}

float NativeInterface::GetTotalMemoryByMegabytes() {
    return ModuleGuard("NativeInterface.GetTotalMemoryByMegabytes",
                       [] { return Impl().GetTotalMemoryByMegabytes(); });
}

float NativeInterface::GetAvailableMemoryByMegabytes() {
    return ModuleGuard("NativeInterface.GetAvailableMemoryByMegabytes",
                       [] { return Impl().GetAvailableMemoryByMegabytes(); });
}

// Divides pixels by density on each axis to get inches, then compares the diagonal with the limit
// of 6. 1440 x 1920 at 320 dpi is 4.5 by 6 inches, a diagonal of 7.5, so a tablet; 1080 x 1440 at
// 360 dpi is 3 by 4, a diagonal of 5, so not. Off Android the first condition already gives false
// and no metrics are read.
bool NativeInterface::IsTablet() {
    return ApplicationUtil::IsRuntimeAndroid() && ModuleGuard("NativeInterface.IsTablet", [] {
               const engine::DisplayMetrics& metrics = DisplayMetrics();
               return std::hypot(static_cast<float>(metrics.widthPixels) / metrics.xdpi,
                                 static_cast<float>(metrics.heightPixels) / metrics.ydpi) >=
                      smallestTabletInches;
           });
}

float NativeInterface::GetScreenDPI() {
    return ModuleGuard("NativeInterface.GetScreenDPI", [] {
        // Android answers with the vertical density from the kept metrics, the others with the
        // horizontal one from the device's current facts.
        return ApplicationUtil::IsRuntimeAndroid() ? DisplayMetrics().ydpi
                                                   : engine::Device::Facts().display.xdpi;
    });
}

float NativeInterface::ScreenDPI() {
    float& dpi = NativeState::Instance().screenDPI;
    // 0 stands for not asked yet, so a reading of 0 is not kept and is asked for again on the next
    // call.
    if (dpi == 0) dpi = GetScreenDPI();
    return dpi;
}

void NativeInterface::SetPreferredMinViewSize(float width, float height) {
    ModuleGuard("NativeInterface.SetPreferredMinViewSize",
                [&] { Impl().SetPreferredMinViewSize(width, height); });
}

// Only asks and opens no screen, so it sets no recover point as OpenURL does.
bool NativeInterface::CanOpenURL(Text url) {
    CheckTexts("NativeInterface.CanOpenURL", {{"url", url}});
    return ModuleGuard("NativeInterface.CanOpenURL", [&] { return Impl().CanOpenURL(url); });
}

void NativeInterface::OpenURL(Text url) {
    LeaveFor("openurl", "NativeInterface.OpenURL", {{"url", url}}, [&] { Impl().OpenURL(url); });
}

void NativeInterface::OpenStore(Text appid) {
    CheckTexts("NativeInterface.OpenStore", {{"appid", appid}});
    ModuleGuard("NativeInterface.OpenStore", [&] { Impl().OpenStore(appid); });
}

void NativeInterface::OpenReviewPage(Text appid) {
    // The id is checked here with a message of its own, which is why LeaveFor gets an empty list
    // of texts.
    foundation::Assertion::Check(!appid.empty(),
                                 "NativeInterface.OpenReviewPage appid instance is null or emtpy");
    LeaveFor("openReviewPage", "NativeInterface.OpenReviewPage", {}, [&] { Impl().OpenReviewPage(appid); });
}

void NativeInterface::ShowWebPage(Text url) {
    LeaveFor("webpage", "NativeInterface.ShowWebPage", {{"url", url}}, [&] { Impl().ShowWebPage(url); });
}

void NativeInterface::SystemAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                                  AnswerCallback callback) {
    // Only the title and the positive button are checked. An empty negative button is a valid way
    // to leave it out, so adding it to the list would report correct calls.
    LeaveFor("alert", "NativeInterface.SystemAlert", {{"title", title}, {"positiveButton", positiveButton}},
             [&] { Impl().SystemAlert(title, message, positiveButton, negativeButton, callback); });
}

// Runs without a guard, so an exception from the implementation reaches the caller. AwaitAlert
// polls this both to get its turn and to notice that its own alert is gone without an answer.
bool NativeInterface::IsAlertPending() {
    return Impl().IsAlertPending();
}

void NativeInterface::ShowAlert(Text title, Text message, Text positiveButton, AnswerCallback callback) {
    // The empty negative button asks for an alert with one button; the recover point and checks
    // come from the longer overload.
    ShowAlert(title, message, positiveButton, "", std::move(callback));
}

void NativeInterface::ShowAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                                AnswerCallback callback) {
    LeaveFor("showalert", "NativeInterface.ShowAlert", {{"title", title}, {"message", message}},
             [&] { Impl().ShowAlert(title, message, positiveButton, negativeButton, callback); });
}

void NativeInterface::ShowAlertWithLinks(Text title, Text message, Text positiveButton, Texts linkTexts,
                                         Texts urls, AnswerCallback callback) {
    // This alert may come up before the platform is initialized, when no recover point is set.
    // LeaveFor would set one regardless, so its steps are written out here with the condition in
    // front.
    if (Platform::IsInitialized()) Platform::SetRecoverPoint("alert");
    CheckTexts("NativeInterface.ShowAlertWithLinks", {{"title", title}, {"positiveButton", positiveButton}});
    ModuleGuard("NativeInterface.ShowAlertWithLinks", [&] {
        Impl().ShowAlertWithLinks(title, message, positiveButton, linkTexts, urls, callback);
    });
}

void NativeInterface::ShowAlertWithNumberInput(Text title, Text message, Text positiveButton,
                                               NumberCallback callback) {
    // The Game family replaces LeaveFor's default of Platform, so the guard runs this call, and
    // the date picker below, under the game's code family.
    LeaveFor<foundation::CodeFamily::Game>(
        "showalertwithnumberinput", "NativeInterface.ShowAlertWithNumberInput",
        {{"title", title}, {"message", message}, {"positiveButton", positiveButton}},
        [&] { Impl().ShowAlertWithNumberInput(title, message, positiveButton, callback); });
}

void NativeInterface::ShowDateOfBirthPicker(Text title, Text message, Text positiveButton,
                                            DateCallback callback) {
    LeaveFor<foundation::CodeFamily::Game>(
        "showdateofbirthpicker", "NativeInterface.ShowDateOfBirthPicker",
        {{"title", title}, {"message", message}, {"positiveButton", positiveButton}},
        [&] { Impl().ShowDateOfBirthPicker(title, message, positiveButton, callback); });
}

// The three overloads share one recover point and one operation name, so a failure in the log does
// not tell which of them ran.
void NativeInterface::ShowShare(Text title, Text message) {
    LeaveFor("showshare", "NativeInterface.ShowShare", {{"title", title}, {"message", message}},
             [&] { Impl().ShowShare(title, message); });
}

void NativeInterface::ShowShare(Text title, Text message, AnswerCallback callback) {
    LeaveFor("showshare", "NativeInterface.ShowShare", {{"title", title}, {"message", message}},
             [&] { Impl().ShowShare(title, message, callback); });
}

void NativeInterface::ShowShare(Text title, Text message, Picture texture, AnswerCallback callback) {
    LeaveFor("showshare", "NativeInterface.ShowShare", {{"title", title}, {"message", message}},
             [&] { Impl().ShowShare(title, message, texture, callback); });
}

void NativeInterface::ChoosePhotoAlbum(std::function<void(Picture)> callback) {
    LeaveFor("photoalbum", "NativeInterface.ChoosePhotoAlbum", {},
             [&] { Impl().ChoosePhotoAlbum(callback); });
}

// Only the file name is checked; width and height reach the implementation as given.
void NativeInterface::SelectAlbum(int width, int height, Text fileName, PathCallback callback) {
    LeaveFor("selectalbum", "NativeInterface.SelectAlbum", {{"fileName", fileName}},
             [&] { Impl().SelectAlbum(width, height, fileName, callback); });
}

void NativeInterface::GrantPermission(Text permission, NumberCallback callback) {
    CheckTexts("NativeInterface.GrantPermission", {{"permission", permission}});
    ModuleGuard("NativeInterface.GrantPermission", [&] { Impl().GrantPermission(permission, callback); });
}

// An implementation that does not override this answers 0, which is neither granted (2) nor open
// to asking (1).
int NativeInterface::HasPermission(Text permission) {
    CheckTexts("NativeInterface.HasPermission", {{"permission", permission}});
    return ModuleGuard("NativeInterface.HasPermission", [&] { return Impl().HasPermission(permission); });
}

std::string NativeInterface::AdvertiserIdentifier() {
    const std::string id = Impl().AdvertiserIdentifier();
    // Compares with the word "empty", not with an empty text. The UUID put in its place is only
    // returned, not saved under the device id's key.
    return id == NativeInterfaceBase::noIdentifier ? Profile::UUID() : id;
}

std::string NativeInterface::StaticAdvertiserIdentifier() {
    const engine::Preferences& preferences = engine::Preferences::Current();
    // A kept id wins over the device's present one, so the answer stays the same when the
    // advertising id changes or is withdrawn later.
    if (preferences.HasKey(NativeInterfaceBase::deviceIdKey))
        return preferences.GetString(NativeInterfaceBase::deviceIdKey);
    // Asks the implementation directly, because KeepDeviceId must see the "empty" marker to make a
    // new id. AdvertiserIdentifier would already have swapped it for the profile's UUID.
    return NativeInterfaceBase::KeepDeviceId(Impl().AdvertiserIdentifier());
}

}  // namespace platform
