#include "platform/ump/native_data_store.h"

#include "engine/core/console.h"
#include "engine/device/shared_preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/core/warn_on_failure.h"

namespace platform {
namespace {

using engine::SharedPreferences;

template <typename T>
T ReadShared(T (SharedPreferences::*get)(const std::string&, const std::string&, T), const std::string& key,
             const T& defaultValue) {
    if (!ApplicationUtil::IsRuntimeAndroid()) return defaultValue;
    const std::string file = engine::Device::Facts().applicationId + "_preferences";
    T value{};
    WarnOnFailure("AndroidNativeDataStore " + key + ": ",
                  [&] { value = (SharedPreferences::Required().*get)(file, key, defaultValue); });
    return value;
}

template <typename T>
T ReadDummy(const std::string& operation, const T& defaultValue) {
    engine::Console::Write(engine::ConsoleEntry::Log, "this is DummyNativeDataStore :: " + operation);
    return defaultValue;
}

}  // namespace

int AndroidNativeDataStore::GetInt(const std::string& key, int defaultValue) {
    return ReadShared(&SharedPreferences::GetInt, key, defaultValue);
}

float AndroidNativeDataStore::GetFloat(const std::string& key, float defaultValue) {
    return ReadShared(&SharedPreferences::GetFloat, key, defaultValue);
}

std::string AndroidNativeDataStore::GetString(const std::string& key, const std::string& defaultValue) {
    return ReadShared(&SharedPreferences::GetString, key, defaultValue);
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
    return foundation::Singleton<AndroidNativeDataStore>::Instance();
}

}  // namespace platform
