/*
 * Picks the newest version of a bundle that this game may use, and carries the catalogue to and
 * from JSON. Bundle names hold "/" in memory and "|" in the database, so a catalogue from there
 * has to pass through OnAfterDeserialize before names are looked up in it.
 */
#include "resources/bundles/asset_bundle_version_catalog.h"

#include "engine/core/json/json_record.h"
#include "engine/device/device.h"
#include "foundation/settings/dotted_version.h"
#include "resources/bundles/bundle_log.h"

#include <algorithm>
#include <stdexcept>

namespace resources {
namespace {

// Turns a failed parse into an exception that quotes the text and says whose version it was.
foundation::DottedVersion ReadVersion(const std::string& text, std::string_view whose) {
    const auto version = foundation::DottedVersion::TryParse(text);
    if (!version) throw std::invalid_argument(fmt::format("{}: \"{}\" is no version", whose, text));
    return *version;
}

}  // namespace

std::string AssetBundleVersion::ToString() const {
    return fmt::format("Version: {}, MinAppVer: {}, isTestVer: {}", version, minAppVersion.value_or(""),
                       isTestVersion ? "True" : "False");
}

void AssetBundleVersion::Fields(engine::JsonFields& fields) {
    fields("version", version);
    fields("minAppVersion", minAppVersion);
    fields("isTestVersion", isTestVersion);
}

int AssetBundleVersionCatalog::GetHighestAvailableVersion(const std::string& bundleName,
                                                          TestVersions tests) const {
    if (!versionDict.contains(bundleName)) return 0;
    int highest = 0;
    for (const AssetBundleVersion& entry : versionDict.at(bundleName)) {
        // Entries may stand in any order. One that is not higher, or is an excluded test version,
        // is skipped before its minimum is read, so a malformed minimum there does no harm. With
        // versions 3 (from 1.0) and 5 (from 2.0), game 1.4 gets 3.
        if (entry.version <= highest || (entry.isTestVersion && tests == TestVersions::Excluded)) continue;
        const std::string whose = fmt::format("minAppVersion of {} {}", bundleName, entry.version);
        if (ReadVersion(entry.minAppVersion.value_or(""), whose) <=
            ReadVersion(engine::Device::Facts().version, "the game"))
            highest = entry.version;
    }
    return highest;
}

std::vector<std::string> AssetBundleVersionCatalog::GetBundleNames() const {
    std::vector<std::string> names;
    for (const auto& [name, versions] : versionDict)
        names.push_back(name);
    return names;
}

void AssetBundleVersionCatalog::OnAfterDeserialize() {
    // Walks a copy of the names, as the loop erases and inserts keys in the map itself.
    for (const std::string& key : GetBundleNames()) {
        std::string name = key;
        std::ranges::replace(name, '|', '/');
        if (name == key) continue;
        BundleLog::Note("Deserialized Key converted: {} -> {}", key, name);
        std::vector<AssetBundleVersion> versions = std::move(versionDict[key]);
        versionDict.erase(key);
        versionDict[name] = std::move(versions);
    }
}

void AssetBundleVersionCatalog::Fields(engine::JsonFields& fields) {
    // GetRemoteVersionPath spells this key out too, so the two must change together.
    fields("versionDict", versionDict);
}

std::string ChangeForbiddenChar(std::string bundleName) {
    std::ranges::replace(bundleName, '/', '|');
    return bundleName;
}

}  // namespace resources
