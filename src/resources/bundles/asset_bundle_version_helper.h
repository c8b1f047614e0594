#pragma once

#include "engine/core/tasks/task.h"
#include "resources/bundles/asset_bundle_version_catalog.h"

#include <optional>
#include <string>
#include <string_view>

namespace resources {

// Finds the two catalogues, and remembers which version of a bundle lies in the cache.
class AssetBundleVersionHelper {
public:
    // Empty when it is missing or damaged.
    static AssetBundleVersionCatalog LoadLocalVersionData(std::string_view platformString);
    // None when the time ran out; empty when nothing is published.
    static engine::Task<std::optional<AssetBundleVersionCatalog>> DownloadVersionAsync(
        std::string platformString, float timeout = 3);

    static std::string GetResourcePath(std::string_view platformString);
    static std::string GetRemoteVersionPath(std::string_view platformString);
    static std::string GetRemoteVersionPath(std::string_view platformString, const std::string& bundleName);

    static std::string GetUserVersionKey(const std::string& bundleName);
    // 0 when nothing is cached.
    static int GetUserVersion(const std::string& bundleName);
    static void SetUserVersion(const std::string& bundleName, int version);
};

}  // namespace resources
