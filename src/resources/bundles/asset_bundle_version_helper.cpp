/*
 * Reads the shipped catalogue from the resources and the published one from the database, and
 * keeps the cached version of each bundle as a number in the preferences. The paths and keys are
 * built here as well, so that readers and writers agree on them. A shipped catalogue that is
 * missing or unreadable counts as empty.
 */
#include "resources/bundles/asset_bundle_version_helper.h"

#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/core/tasks/waits.h"
#include "resources/bundles/asset_bundle_helper.h"
#include "resources/bundles/bundle_log.h"
#include "resources/bundles/bundle_platforms.h"

#include <cmath>
#include <stdexcept>

namespace resources {

AssetBundleVersionCatalog AssetBundleVersionHelper::LoadLocalVersionData(std::string_view platformString) {
    const std::string path = GetResourcePath(platformString);
    const std::optional<std::string> text = engine::ReadFile(engine::Resources::Root() / (path + ".json"));
    if (!text) {
        BundleLog::Note("리소스폴더에 버전 데이터 파일이 없음: {}", path);
        return {};
    }
    return SerializeHelper::Deserialize<AssetBundleVersionCatalog>(*text).value_or(
        AssetBundleVersionCatalog());
}

engine::Task<std::optional<AssetBundleVersionCatalog>> AssetBundleVersionHelper::DownloadVersionAsync(
    std::string platformString, float timeout) {
    // The time-out is rounded to a whole number first; in the default rounding mode 2.5 becomes 2.
    const engine::Deadline deadline(std::nearbyint(timeout));
    // This copy of the pointer keeps the database alive while the coroutine waits, even if
    // SetDatabase replaces it meanwhile.
    const std::shared_ptr<IDatabase> database = AssetBundleHelper::Database();
    try {
        auto catalog = co_await database->GetValueAsync<AssetBundleVersionCatalog>(
            GetRemoteVersionPath(platformString), deadline.Token());
        // A missing value and one that can't be read both end here as an empty catalogue, since
        // none is kept for the time-out. DummyDatabase takes this way too.
        if (!catalog) {
            BundleLog::Note("DB에 저장된 버전데이터가 없음.: {}", platformString);
            co_return AssetBundleVersionCatalog();
        }
        catalog->OnAfterDeserialize();
        // Only cancellation is caught below; any other exception reaches whoever awaits this.
        co_return catalog;
    } catch (const engine::TaskCancelled&) {
        BundleLog::Error("Get version data timeout!!");
        co_return std::nullopt;
    }
}

std::string AssetBundleVersionHelper::GetResourcePath(std::string_view platformString) {
    const BundlePlatform* const platform = BundlePlatform::Find(platformString);
    if (!platform) throw std::invalid_argument(std::string(platformString));
    // For "LinuxPlayer" this gives "AssetBundle/StandaloneLinux64/version"; LoadLocalVersionData
    // adds the ".json".
    return fmt::format("AssetBundle/{}/version", platform->catalogFolder);
}

std::string AssetBundleVersionHelper::GetRemoteVersionPath(std::string_view platformString) {
    return fmt::format("version_data/{}", platformString);
}

std::string AssetBundleVersionHelper::GetRemoteVersionPath(std::string_view platformString,
                                                           const std::string& bundleName) {
    // A "/" in the name would add a level to the path, hence
    // "version_data/Android/versionDict/dataset|master".
    return GetRemoteVersionPath(platformString) + "/versionDict/" + ChangeForbiddenChar(bundleName);
}

std::string AssetBundleVersionHelper::GetUserVersionKey(const std::string& bundleName) {
    return "user_asset_bundle_version_key_" + bundleName;
}

int AssetBundleVersionHelper::GetUserVersion(const std::string& bundleName) {
    // A designer's tool has no player, and so no cache.
    if (!engine::Preferences::HasCurrent()) return 0;
    return engine::Preferences::Current().GetInt(GetUserVersionKey(bundleName));
}

// Needs current preferences; only GetUserVersion checks for them.
void AssetBundleVersionHelper::SetUserVersion(const std::string& bundleName, int version) {
    engine::Preferences::Current().SetInt(GetUserVersionKey(bundleName), version);
}

}  // namespace resources
