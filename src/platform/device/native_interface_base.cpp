/*
 * Supplies the defaults that need the device's facts, the console or saved preferences, and the
 * Mac's vendor id. Version, application id and density come straight from the device's facts. The
 * alerts without an implementation only log, so a caller must not count on their callback.
 */
#include "platform/device/native_interface_base.h"

#include "engine/core/console.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/guid.h"
#include "engine/device/device.h"
#include "engine/device/links.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/core/platform.h"
#include "platform/profile/profile.h"
#include "platform/utilities/prefs_util.h"

namespace platform {

using engine::Console;
using engine::ConsoleEntry;
using engine::Device;

std::string NativeInterfaceBase::KeepDeviceId(std::string advertisingId) {
    // Only the marker is replaced, and before saving, so the marker itself is not stored. The
    // "_GUID" ending tells a made-up id from one the device gave.
    if (advertisingId == noIdentifier) advertisingId = engine::NewGuid() + "_GUID";
    PrefsUtil::SetAndSave(deviceIdKey, advertisingId);
    return advertisingId;
}

std::string NativeInterfaceBase::GetBundleVersion() {
    return Device::Facts().version;
}

std::string NativeInterfaceBase::GetBundleIdentifier() {
    return Device::Facts().applicationId;
}

void NativeInterfaceBase::ShowWebPage(Text url) {
    engine::Links::Required().OpenUrl(url);
}

void NativeInterfaceBase::SystemAlert(Text title, Text, Text, Text, AnswerCallback) {
    Console::Write(ConsoleEntry::Log, "SystemAlert " + title + " Fail : Not Impl.");
}

void NativeInterfaceBase::ShowAlertWithLinks(Text title, Text, Text, Texts, Texts, AnswerCallback) {
    Console::Write(ConsoleEntry::Log, "SystemAlertWithLinks " + title + " Fail : Not Impl.");
}

void NativeInterfaceBase::ChoosePhotoAlbum(std::function<void(Picture)> callback) {
    Console::Write(ConsoleEntry::Log, "ChoosePhotoAlbum is not implemented here");
    // Answers with a null picture so that the caller is not left waiting; callbacks must therefore
    // accept null.
    Platform::SafeCallback(callback, nullptr);
}

float NativeInterfaceBase::GetScreenDPI() {
    return Device::Facts().display.xdpi;
}

std::string MacExt::VendorIdentifier() {
    std::string id = Device::Facts().uniqueId;
    // Falls back to the profile's UUID, since hashing an empty text would give every such device
    // the same id.
    if (id.empty()) {
        foundation::QorviLogger::LogWarning(
            "MacExt::VendorIdentifier - deviceUniqueIdentifier not found using UUID");
        id = Profile::UUID();
    }
    Console::Write(ConsoleEntry::Log, "MacExt VendorIdentifier is (not shown)");
    return engine::ToHex(engine::Md5(id));
}

}  // namespace platform
