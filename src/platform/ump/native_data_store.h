#pragma once

#include <string>

namespace platform {

class INativeDataStoreInterface {
public:
    virtual ~INativeDataStoreInterface() = default;
    virtual int GetInt(const std::string& key, int defaultValue) = 0;
    virtual float GetFloat(const std::string& key, float defaultValue) = 0;
    virtual std::string GetString(const std::string& key, const std::string& defaultValue) = 0;
};

// Reads what the system keeps for the app's libraries, anew each time, and on another system gives the
// default. A read that fails is a warning, and gives zero or an empty text in place of the default.
class SystemNativeDataStore : public INativeDataStoreInterface {
public:
    int GetInt(const std::string& key, int defaultValue) override;
    float GetFloat(const std::string& key, float defaultValue) override;
    std::string GetString(const std::string& key, const std::string& defaultValue) override;

protected:
    // Empty on another system.
    virtual std::string File() const = 0;
};

// The default shared preferences.
class AndroidNativeDataStore final : public SystemNativeDataStore {
    std::string File() const override;
};

// The app's own defaults.
class IPhoneNativeDataStore final : public SystemNativeDataStore {
    std::string File() const override;
};

// Logs each read and gives the default.
class DummyNativeDataStore final : public INativeDataStoreInterface {
public:
    int GetInt(const std::string& key, int defaultValue) override;
    float GetFloat(const std::string& key, float defaultValue) override;
    std::string GetString(const std::string& key, const std::string& defaultValue) override;
};

// What the phone's libraries have stored for the game.
class NativeDataStore {
public:
    static int GetInt(const std::string& key, int defaultValue) { return Impl().GetInt(key, defaultValue); }
    static float GetFloat(const std::string& key, float defaultValue) {
        return Impl().GetFloat(key, defaultValue);
    }
    static std::string GetString(const std::string& key, const std::string& defaultValue) {
        return Impl().GetString(key, defaultValue);
    }

private:
    static INativeDataStoreInterface& Impl();
};

}  // namespace platform
