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

// Reads Android's default shared preferences, anew each time; elsewhere it gives the default. A read that
// fails is a warning, and gives zero or an empty text in place of the default.
class AndroidNativeDataStore final : public INativeDataStoreInterface {
public:
    int GetInt(const std::string& key, int defaultValue) override;
    float GetFloat(const std::string& key, float defaultValue) override;
    std::string GetString(const std::string& key, const std::string& defaultValue) override;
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
