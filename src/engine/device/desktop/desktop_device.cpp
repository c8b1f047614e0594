/*
 * Plays the phone's hardware and system state from values that can be set by hand. Identifiers and
 * the media volume live in the preferences, while memory figures, reachability and the trim
 * listener last only as long as the object.
 */
#include "engine/device/desktop/desktop_device.h"

#include "engine/core/guid.h"
#include "engine/core/preferences.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int loudestVolume = 15;

std::string RememberedId(Preferences& storage, const std::string& key) {
    if (!storage.HasKey(key)) {
        storage.SetString(key, NewGuid());
        storage.Save();
    }
    return storage.GetString(key);
}

}  // namespace

DesktopDevice::DesktopDevice(DeviceFacts givenFacts, Preferences& storage)
    : facts(std::move(givenFacts)), storage(storage) {
    // An id given in the facts wins and is not stored; only an empty one is looked up or made.
    if (facts.uniqueId.empty()) facts.uniqueId = RememberedId(storage, "uniqueId");
    if (facts.advertisingId.empty()) facts.advertisingId = RememberedId(storage, "advertisingId");
}

MemoryFigures DesktopDevice::Memory() {
    Accept("Memory");
    return memory;
}

void DesktopDevice::SetTrimListener(TrimListener listener) {
    if (Accept("SetTrimListener")) trimListener = std::move(listener);
}

int DesktopDevice::MediaVolume() {
    Accept("MediaVolume");
    // Until a volume is set this gives 15 / 2 = 7.
    return storage.GetInt("mediaVolume", loudestVolume / 2);
}

void DesktopDevice::SetMediaVolume(int volume) {
    // Out of range values are pulled in: 20 is stored as 15, and -3 as 0.
    if (Accept("SetMediaVolume")) storage.SetInt("mediaVolume", std::clamp(volume, 0, loudestVolume));
}

void DesktopDevice::SetOnline(bool isOnline) {
    reachability = isOnline ? NetworkReachability::ViaLocalNetwork : NetworkReachability::NotReachable;
}

void DesktopDevice::TrimMemory(int level) const {
    if (trimListener) trimListener(level, std::to_string(memory.used));
}

}  // namespace engine
