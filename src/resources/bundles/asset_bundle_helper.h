#pragma once

#include "engine/core/bundle/asset_bundle.h"
#include "engine/core/tasks/task.h"
#include "resources/bundles/asset_bundle_version_catalog.h"
#include "resources/bundles/back_ends.h"
#include "resources/bundles/bundled_asset.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace resources {

using AssetBundleRef = std::shared_ptr<engine::AssetBundle>;

enum class AfterLoad { KeepBundle, UnloadBundle };

// Content that ships with the game, and of which a newer version may be published: that is downloaded into a
// cache, and preferred from the next time on that the bundle is opened. An asset belongs to whoever loaded
// it, and outlives its bundle. Main thread only.
class AssetBundleHelper {
public:
    static const std::shared_ptr<IStorage>& Storage();
    static void SetStorage(std::shared_ptr<IStorage> storage);
    static const std::shared_ptr<IDatabase>& Database();
    static void SetDatabase(std::shared_ptr<IDatabase> database);

    static void InitializeOffline();
    // Downloads what is newer, and names it. Never fails: whatever goes wrong, the game has what it had.
    static engine::Task<std::vector<std::string>> InitializeAsync(
        std::shared_ptr<IStorage> storage, TestVersions tests, DownloadProgressHandler progressHandler = {},
        float timeout = 3);
    // Only a bundle that is whole takes the place of the cached one.
    static engine::Task<bool> DownloadAssetBundleAsync(std::shared_ptr<IStorage> storage,
                                                       std::string bundleName, int version, float timeout,
                                                       DownloadProgressHandler progressHandler = {});
    static void RemoveCache();

    // None, with an error in the log, when it is missing, damaged or of another type.
    template <typename T>
    static std::optional<T> LoadAsset(const std::string& bundleName, const std::string& path,
                                      AfterLoad after = AfterLoad::KeepBundle) {
        std::optional<T> asset;
        ReadAsset(bundleName, path, typeid(T), after, [&](std::string bytes) {
            asset = BundledAsset<T>::Read(path, std::move(bytes));
            return asset.has_value();
        });
        return asset;
    }
    // The same, on another thread, but it fails when the bundle can't be opened.
    template <typename T>
    static engine::Task<std::optional<T>> LoadAssetAsync(std::string bundleName, std::string path,
                                                         AfterLoad after = AfterLoad::KeepBundle) {
        const auto asset = std::make_shared<std::optional<T>>();
        co_await ReadAssetAsync(bundleName, path, typeid(T), after, [asset, path](std::string bytes) {
            *asset = BundledAsset<T>::Read(path, std::move(bytes));
            return asset->has_value();
        });
        co_return std::move(*asset);
    }

    // The newer of the shipped and the cached copy. It stays open; one that can't be opened isn't tried
    // again.
    static AssetBundleRef GetOrLoadAssetBundle(const std::string& bundleName);
    // The same choice, for the caller alone.
    static engine::Task<AssetBundleRef> LoadAssetBundleAsync(std::string bundleName);
    static void UnloadAssetBundleIfLoaded(const std::string& bundleName);
    // Of the copy that was opened last; 0 before that.
    static int GetAssetBundleVersion(const std::string& bundleName);

    static AssetBundleRef LoadCachedAssetBundle(const std::string& bundleName);
    static AssetBundleRef LoadLocalAssetBundle(const std::string& bundleName);
    static AssetBundleRef LoadAssetBundleFromFile(const std::filesystem::path& path);
    static engine::Task<AssetBundleRef> LoadCachedAssetBundleAsync(const std::string& bundleName);
    static engine::Task<AssetBundleRef> LoadLocalAssetBundleAsync(const std::string& bundleName);
    static engine::Task<AssetBundleRef> LoadAssetBundleFromFileAsync(std::filesystem::path path);

    static std::string_view GetCurrentRuntimePlatformString();
    // These throw for an unknown platform, and for a name that would leave its folder.
    static std::filesystem::path GetLocalPath(std::string_view platformString, const std::string& bundleName);
    static std::filesystem::path GetCachePath(const std::string& bundleName);
    static std::string GetRemotePath(const std::string& bundleName, std::string_view platformString,
                                     int version);

private:
    // Says whether the bytes were of the wanted type.
    using TakeBytes = std::function<bool(std::string bytes)>;

    static void ReadAsset(const std::string& bundleName, const std::string& path, const std::type_info& type,
                          AfterLoad after, const TakeBytes& take);
    static engine::Task<> ReadAssetAsync(std::string bundleName, std::string path, const std::type_info& type,
                                         AfterLoad after, TakeBytes take);
    static engine::Task<AssetBundleRef> RequireBundleAsync(std::string bundleName);
};

}  // namespace resources
