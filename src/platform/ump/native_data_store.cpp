/*
 * Reads single values from the phone's preferences. NativeDataStore::Impl picks the store for the
 * running system, that store's File names the preferences to read, and ReadShared does the reading
 * and turns a failure into a warning. An empty file name marks the wrong system and leads straight
 * to the default.
 */
#include "platform/ump/native_data_store.h"

#include "engine/core/console.h"
#include "engine/device/shared_preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/core/warn_on_failure.h"

namespace platform {
namespace {

using engine::SharedPreferences;

// The getter comes in as a member pointer, so that the three value types share one treatment of
// failures.
template <typename T>
T ReadShared(const std::string& file, T (SharedPreferences::*get)(const std::string&, const std::string&, T),
             const std::string& key, const T& defaultValue) {
    if (file.empty()) return defaultValue;
    // Starts at zero, not at the default: if the read throws, a caller that passed -1 gets 0.
    T value{};
    WarnOnFailure("NativeDataStore " + key + ": ",
                  [&] { value = (SharedPreferences::Required().*get)(file, key, defaultValue); });
    return value;
}

template <typename T>
T ReadDummy(const std::string& operation, const T& defaultValue) {
    // The line names the operation but not the key.
    engine::Console::Write(engine::ConsoleEntry::Log, "this is DummyNativeDataStore :: " + operation);
    return defaultValue;
}

}  // namespace

int SystemNativeDataStore::GetInt(const std::string& key, int defaultValue) {
    return ReadShared(File(), &SharedPreferences::GetInt, key, defaultValue);
}

float SystemNativeDataStore::GetFloat(const std::string& key, float defaultValue) {
    return ReadShared(File(), &SharedPreferences::GetFloat, key, defaultValue);
}

std::string SystemNativeDataStore::GetString(const std::string& key, const std::string& defaultValue) {
    return ReadShared(File(), &SharedPreferences::GetString, key, defaultValue);
}

std::string AndroidNativeDataStore::File() const {
    // Android's default preferences are named after the package: com.example.game gives
    // com.example.game_preferences.
    return ApplicationUtil::IsRuntimeAndroid() ? engine::Device::Facts().applicationId + "_preferences" : "";
}

std::string IPhoneNativeDataStore::File() const {
    return ApplicationUtil::IsRuntimeIOS() ? engine::Device::Facts().applicationId : "";
}

int DummyNativeDataStore::GetInt(const std::string&, int defaultValue) {
    return ReadDummy("GetInt", defaultValue);
}

float DummyNativeDataStore::GetFloat(const std::string&, float defaultValue) {
    return ReadDummy("GetFloat", defaultValue);
}

std::string DummyNativeDataStore::GetString(const std::string&, const std::string& defaultValue) {
    return ReadDummy("GetString", defaultValue);
}

INativeDataStoreInterface& NativeDataStore::Impl() {
    if (ApplicationUtil::IsRuntimeIOS()) return foundation::Singleton<IPhoneNativeDataStore>::Instance();
    // Also serves systems that are neither iOS nor Android. There its File is empty, so each read
    // gives the default.
    return foundation::Singleton<AndroidNativeDataStore>::Instance();
}

}  // namespace platform
