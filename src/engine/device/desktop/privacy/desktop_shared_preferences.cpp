/*
 * Keeps the values of the phone's preference files in one storage, under keys made of file and
 * name. The typed getters share Read, which notes the call and checks the type. Has and Put skip
 * the noting and use the default file.
 */
#include "engine/device/desktop/privacy/desktop_shared_preferences.h"

#include "engine/device/device.h"

#include <stdexcept>

namespace engine {
namespace {

// Android's default file carries this suffix: "my.game" gives "my.game_preferences", on an iPhone
// plain "my.game".
std::string DefaultFile() {
    const DeviceFacts& phone = Device::Facts();
    return phone.applicationId + (phone.platform == RuntimePlatform::IPhone ? "" : "_preferences");
}

std::string SharedKey(const std::string& key, const std::string& file = DefaultFile()) {
    return file + "/" + key;
}

}  // namespace

template <typename T>
T DesktopSharedPreferences::Read(const std::string& file, const std::string& key, T defaultValue) {
    // A call that is not accepted looks like a missing key and gives the default.
    const Preferences::Value* const value =
        Accept("Get " + key) ? storage.Find(SharedKey(key, file)) : nullptr;
    if (!value) return defaultValue;
    // Nothing is converted: a stored int read by GetFloat throws, much as Android's getters fail
    // on another type.
    if (!std::holds_alternative<T>(*value)) throw std::runtime_error("the value is of another type");
    return std::get<T>(*value);
}

int DesktopSharedPreferences::GetInt(const std::string& file, const std::string& key, int defaultValue) {
    return Read(file, key, defaultValue);
}

float DesktopSharedPreferences::GetFloat(const std::string& file, const std::string& key,
                                         float defaultValue) {
    return Read(file, key, defaultValue);
}

std::string DesktopSharedPreferences::GetString(const std::string& file, const std::string& key,
                                                std::string defaultValue) {
    return Read(file, key, std::move(defaultValue));
}

bool DesktopSharedPreferences::Has(const std::string& key) const {
    return storage.HasKey(SharedKey(key));
}

void DesktopSharedPreferences::Put(const std::string& key, Preferences::Value value) {
    storage.Set(SharedKey(key), std::move(value));
    storage.Save();
}

}  // namespace engine
