#pragma once

#include "engine/core/json/json_record.h"
#include "platform/backend_config/environment.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace platform {

// The names of the sections, one for each module of the back end.
struct ConfigKey {
    static constexpr const char* Ostrane = "ostrane";
    static constexpr const char* Imprinta = "imprinta";
    static constexpr const char* Hollicot = "hollicot";
    static constexpr const char* Marquel = "marquel";
    static constexpr const char* Troupel = "troupel";
    static constexpr const char* TroupelChest = "troupelchest";
    static constexpr const char* TroupelBattle = "troupelbattle";
    static constexpr const char* Vantrell = "vantrell";
    static constexpr const char* LevelPatch = "levelpatch";
    static constexpr const char* CommonDB = "commondb";
    static constexpr const char* Pivrel = "pivrel";
    static constexpr const char* RemoteConfig = "remoteconfig";
};

// The document "tarnix.configuration": for each environment a group of sections. A group or a section may
// also be a text that holds its JSON.
class Config {
public:
    // Read anew each time. Nothing when it is missing or doesn't fit; the log says which.
    template <typename T>
    std::optional<T> GetConfig(Environment environment, const std::string& key) const {
        std::optional<T> typed;
        ReadSection(environment, key,
                    [&](const engine::JsonValue& section) { typed = engine::FromJson<T>(section); });
        return typed;
    }
    // In the order of the document.
    std::optional<std::vector<std::string>> GetConfigKeys(Environment environment) const;

    void Fields(engine::JsonFields& fields);

    std::string TargetEnv;
    engine::JsonObject configs;

private:
    std::optional<engine::JsonObject> GetEnvironmentConfig(Environment environment) const;
    void ReadSection(Environment environment, const std::string& key,
                     const std::function<void(const engine::JsonValue&)>& read) const;
};

}  // namespace platform
