#pragma once

#include "engine/core/ordered_map.h"

#include <compare>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace resources {

// One published version of one bundle. Only the number orders them.
struct AssetBundleVersion {
    AssetBundleVersion() = default;
    // What is newly published is for testers first.
    AssetBundleVersion(int version, std::string minAppVersion)
        : version(version), minAppVersion(std::move(minAppVersion)), isTestVersion(true) {}

    std::string ToString() const;
    void Fields(engine::JsonFields& fields);

    bool operator==(const AssetBundleVersion&) const = default;
    std::weak_ordering operator<=>(const AssetBundleVersion& other) const {
        return version <=> other.version;
    }

    int version = 0;
    std::optional<std::string> minAppVersion;
    bool isTestVersion = false;
};

enum class TestVersions { Excluded, Included };

// Which versions of which bundles exist: those that the game ships with, or those that are published.
struct AssetBundleVersionCatalog {
    // That this version of the game may use; 0 when there is none. Throws when an entry that counts has no
    // sound minimum.
    int GetHighestAvailableVersion(const std::string& bundleName, TestVersions tests) const;
    std::vector<std::string> GetBundleNames() const;

    // A catalogue is written as it is.
    void OnBeforeSerialize() const {}
    // Gives the names back the "/" that the database can't hold.
    void OnAfterDeserialize();
    void Fields(engine::JsonFields& fields);

    engine::OrderedMap<std::string, std::vector<AssetBundleVersion>> versionDict;
};

// A bundle's name as the database and the storage have it: "dataset|master".
std::string ChangeForbiddenChar(std::string bundleName);

}  // namespace resources
