#pragma once

#include "engine/core/preferences.h"
#include "engine/device/desktop/stand_in.h"
#include "engine/device/shared_preferences.h"

namespace engine {

class DesktopSharedPreferences final : public SharedPreferences, public StandIn {
public:
    explicit DesktopSharedPreferences(Preferences& storage) : storage(storage) {}

    int GetInt(const std::string& file, const std::string& key, int defaultValue) override;
    float GetFloat(const std::string& file, const std::string& key, float defaultValue) override;
    std::string GetString(const std::string& file, const std::string& key, std::string defaultValue) override;

    // For the phone's other services, in the game's default file.
    bool Has(const std::string& key) const;
    void Put(const std::string& key, Preferences::Value value);

private:
    // T follows from the default value and must be one of the types a Preferences::Value can hold.
    template <typename T>
    T Read(const std::string& file, const std::string& key, T defaultValue);

    // Other services keep plain keys in it too, such as "tracking"; the file's prefix keeps these
    // apart.
    Preferences& storage;
};

}  // namespace engine
