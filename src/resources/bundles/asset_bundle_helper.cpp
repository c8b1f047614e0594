/*
 * Finds, opens, updates and reads asset bundles, which can exist as a shipped copy and as a newer
 * one downloaded into the data folder. InitializeAsync compares the remote catalog with the
 * versions at hand and downloads what is newer. Loading takes the downloaded copy only if its
 * version is above the shipped one, and falls back to the shipped copy if it won't open. The asset
 * readers fetch a bundle this way and pass the bytes to the caller's function. BundleState keeps
 * the open bundles, their versions, the shipped catalog and the storage for all of them.
 */
#include "resources/bundles/asset_bundle_helper.h"

#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "engine/core/stack_trace.h"
#include "engine/core/tasks/waits.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/singleton.h"
#include "resources/bundles/asset_bundle_version_helper.h"
#include "resources/bundles/bundle_log.h"
#include "resources/bundles/bundle_platforms.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace resources {
namespace {

using Versions = AssetBundleVersionHelper;

struct BundleState : foundation::Singleton<BundleState> {
    const AssetBundleVersionCatalog& LocalCatalog() {
        // Read on first use and then kept. InitializeAsync empties it to have it read again.
        if (!localVersionCatalog)
            localVersionCatalog =
                Versions::LoadLocalVersionData(AssetBundleHelper::GetCurrentRuntimePlatformString());
        return *localVersionCatalog;
    }

    std::shared_ptr<IStorage> storage = std::make_shared<DummyStorage>();
    std::shared_ptr<IDatabase> database = std::make_shared<DummyDatabase>();
    // An entry may be null: the bundle was tried and would not open. That answer stands until the
    // entry is erased.
    std::map<std::string, AssetBundleRef> assetBundles;
    std::map<std::string, int> assetBundleVersions;
    std::optional<AssetBundleVersionCatalog> localVersionCatalog;
};

int ShippedVersion(const std::string& bundleName) {
    // Test versions count here, whatever InitializeAsync is told about the remote ones.
    return BundleState::Instance().LocalCatalog().GetHighestAvailableVersion(bundleName,
                                                                             TestVersions::Included);
}

bool IsCacheNewer(const std::string& bundleName) {
    // Strictly newer, so equal versions use the shipped copy. With 5 shipped, a user version of 5
    // opens the shipped bundle and 6 the cached one.
    return ShippedVersion(bundleName) < Versions::GetUserVersion(bundleName);
}

// A cached copy that won't open is forgotten, so that it is downloaded again.
bool KeepCached(const std::string& bundleName, const AssetBundleRef& cached) {
    // With 3 shipped and 7 cached, the reset leaves max(0, 3) = 3 to compare in InitializeAsync,
    // so a remote 7 counts as newer again.
    if (!cached) Versions::SetUserVersion(bundleName, 0);
    return cached != nullptr;
}

void NoteOpenedVersion(const std::string& bundleName) {
    // Call this after KeepCached, which may have reset the user's version. With 3 shipped and a
    // broken cached 7, the larger of 3 and 0 is noted, which is the copy that was really tried
    // last.
    BundleState::Instance().assetBundleVersions[bundleName] =
        std::max(ShippedVersion(bundleName), Versions::GetUserVersion(bundleName));
}

// Keeps a bundle's path inside the folder. "ui/icons" passes, while an empty name, "ui/" with no
// file name, an absolute path and "ui/../icons" throw. RemoveCache deletes folders by these paths,
// so the check matters there too.
std::filesystem::path Below(const std::filesystem::path& folder, const std::string& bundleName) {
    const std::filesystem::path name(bundleName);
    const auto isStep = [](const std::filesystem::path& part) { return part == ".." || part == "."; };
    if (!name.has_filename() || name.is_absolute() || std::ranges::any_of(name, isStep))
        throw std::invalid_argument(fmt::format("\"{}\" is no name of a bundle", bundleName));
    return folder / name;
}

engine::Task<bool> BringUp(IStorage& storage) {
    // Lives in the coroutine's frame, so that its token holds throughout the wait. Running out of
    // time gives false, which sends InitializeAsync offline; other errors pass through to its
    // catch.
    const engine::Deadline deadline(3);
    try {
        co_return co_await storage.InitializeAsync(deadline.Token());
    } catch (const engine::TaskCancelled&) {
        BundleLog::Error("FirebaseStorage init timeout!!");
        co_return false;
    }
}

// False has two causes that callers don't tell apart: the bundle lacks the asset, or `take`
// refuses its bytes.
bool TakeFrom(const engine::AssetBundle& bundle, const std::string& path,
              const std::function<bool(std::string)>& take) {
    std::optional<std::string> bytes = bundle.Read(path);
    return bytes && take(std::move(*bytes));
}

void LogFailedLoad(const std::type_info& type, const std::string& bundleName, const std::string& path,
                   const std::exception& error) {
    BundleLog::Error("AssetBundle.LoadAsset<{}> exception!! 에셋번들 이름: {}, 경로: {}, e.Message={}",
                     engine::NameOf(type), bundleName, path, error.what());
}

void LogMissingAsset(const std::string& bundleName, const std::string& path) {
    BundleLog::Error("loaded asset is null!!: 에셋번들 이름: {}, 경로: {}", bundleName, path);
}

}  // namespace

const std::shared_ptr<IStorage>& AssetBundleHelper::Storage() {
    return BundleState::Instance().storage;
}

void AssetBundleHelper::SetStorage(std::shared_ptr<IStorage> storage) {
    BundleState::Instance().storage = std::move(storage);
}

const std::shared_ptr<IDatabase>& AssetBundleHelper::Database() {
    return BundleState::Instance().database;
}

void AssetBundleHelper::SetDatabase(std::shared_ptr<IDatabase> database) {
    BundleState::Instance().database = std::move(database);
}

// -- newer versions

void AssetBundleHelper::InitializeOffline() {
    BundleLog::Note("Initialize Offline");
    // Called only to fill the catalog; the result isn't needed here.
    BundleState::Instance().LocalCatalog();
}

engine::Task<std::vector<std::string>> AssetBundleHelper::InitializeAsync(
    std::shared_ptr<IStorage> storage, TestVersions tests, DownloadProgressHandler progressHandler,
    float timeout) {
    std::vector<std::string> downloaded;
    try {
        std::optional<AssetBundleVersionCatalog> remote;
        // Without a network the storage isn't even brought up, which spares the wait for its
        // deadline. In each case that leaves `remote` empty, the shipped catalog serves and
        // nothing is downloaded.
        if (engine::Device::IsReachable() && co_await BringUp(*storage))
            remote = co_await Versions::DownloadVersionAsync(std::string(GetCurrentRuntimePlatformString()),
                                                             timeout);
        if (!remote) {
            InitializeOffline();
            co_return downloaded;
        }
        BundleState::Instance().localVersionCatalog.reset();
        // The names come from the shipped catalog, so a bundle that only the remote one knows is
        // not fetched.
        for (const std::string& name : BundleState::Instance().LocalCatalog().GetBundleNames()) {
            const int version = remote->GetHighestAvailableVersion(name, tests);
            // The remote version must beat both copies. With 4 cached and 6 shipped, a remote 6 is
            // skipped and a remote 7 is downloaded.
            if (version <= std::max(Versions::GetUserVersion(name), ShippedVersion(name))) continue;
            if (!co_await DownloadAssetBundleAsync(storage, name, version, timeout, progressHandler)) {
                BundleLog::Note("Download Failed...: {}", name);
                continue;
            }
            // Noted only once the file is in place. If the program ends in between, the old number
            // stays and the bundle is simply downloaded again.
            Versions::SetUserVersion(name, version);
            downloaded.push_back(name);
            BundleLog::Note("Download Success!!: {}", name);
        }
    } catch (const std::exception& error) {
        // An exception ends the round, but the names finished before it are still returned.
        BundleLog::Error("{}", error.what());
    }
    co_return downloaded;
}

engine::Task<bool> AssetBundleHelper::DownloadAssetBundleAsync(std::shared_ptr<IStorage> storage,
                                                               std::string bundleName, int version,
                                                               float timeout,
                                                               DownloadProgressHandler progressHandler) {
    const std::filesystem::path target = GetCachePath(bundleName);
    // The download goes to a file beside the target and takes its place only after it has been
    // verified. Until then the earlier cached copy stays whole.
    const std::filesystem::path arrival = target.string() + ".download";
    const std::string remotePath = GetRemotePath(bundleName, GetCurrentRuntimePlatformString(), version);
    if (!co_await storage->DownloadFileAsync(remotePath, arrival, timeout, std::move(progressHandler)))
        co_return false;
    try {
        // The opened bundle is a temporary that ends with this statement, so it doesn't hold the
        // file when that is removed or renamed below.
        engine::AssetBundle::LoadFromFile(arrival)->Verify();
    } catch (const engine::BundleError& error) {
        BundleLog::Error("Asset bundle load error: {}, {}", remotePath, error.what());
        std::filesystem::remove(arrival);
        co_return false;
    }
    std::filesystem::rename(arrival, target);
    co_return true;
}

void AssetBundleHelper::RemoveCache() {
    for (const std::string& name : BundleState::Instance().LocalCatalog().GetBundleNames()) {
        // The version is reset before the files go, so that an interruption can't leave a number
        // that points to a deleted copy.
        Versions::SetUserVersion(name, 0);
        // Removes the folder around the file, and with it an unfinished download. For a name
        // without a folder that is the whole cache, which this loop clears anyway.
        std::filesystem::remove_all(GetCachePath(name).parent_path());
    }
}

// -- assets

void AssetBundleHelper::ReadAsset(const std::string& bundleName, const std::string& path,
                                  const std::type_info& type, AfterLoad after, const TakeBytes& take) {
    const AssetBundleRef bundle = GetOrLoadAssetBundle(bundleName);
    bool isLoaded = false;
    try {
        // Thrown inside the try, so that a bundle that won't open is logged like a failed read and
        // the caller gets no exception.
        if (!bundle) throw engine::BundleError("the bundle is not open");
        isLoaded = TakeFrom(*bundle, path, take);
    } catch (const std::exception& error) {
        LogFailedLoad(type, bundleName, path, error);
    }
    if (!isLoaded) LogMissingAsset(bundleName, path);
    // Unloads after a failed read as well, so a null entry goes too and the next request tries the
    // bundle anew.
    if (after == AfterLoad::UnloadBundle) UnloadAssetBundleIfLoaded(bundleName);
}

engine::Task<> AssetBundleHelper::ReadAssetAsync(std::string bundleName, std::string path,
                                                 const std::type_info& type, AfterLoad after,
                                                 TakeBytes take) {
    // Stands outside the try: unlike in ReadAsset, a bundle that won't open throws to whoever
    // awaits this.
    const AssetBundleRef bundle = co_await RequireBundleAsync(bundleName);
    bool isLoaded = false;
    try {
        // `take` runs on a pool thread here and must not touch what belongs to the main one. The
        // lambda copies the bundle's reference, the path and `take`, so an unload during the read
        // doesn't pull the bundle away.
        isLoaded = co_await engine::RunOnPool([=] { return TakeFrom(*bundle, path, take); });
    } catch (const std::exception& error) {
        LogFailedLoad(type, bundleName, path, error);
    }
    if (!isLoaded) LogMissingAsset(bundleName, path);
    if (after == AfterLoad::UnloadBundle) UnloadAssetBundleIfLoaded(bundleName);
}

engine::Task<AssetBundleRef> AssetBundleHelper::RequireBundleAsync(std::string bundleName) {
    if (!BundleState::Instance().assetBundles.contains(bundleName)) {
        AssetBundleRef bundle = co_await LoadAssetBundleAsync(bundleName);
        // Of two that overlap, the first one's stays.
        BundleState::Instance().assetBundles.try_emplace(bundleName, std::move(bundle));
    }
    // Fetches the entry that stands now, which may be the one an overlapping call stored and not
    // the one loaded above. A null entry becomes an exception, so callers can use the result
    // unchecked.
    AssetBundleRef bundle = GetOrLoadAssetBundle(bundleName);
    if (!bundle) throw std::runtime_error("로드된 에셋 번들이 null임!!: " + bundleName);
    co_return bundle;
}

// -- bundles

AssetBundleRef AssetBundleHelper::GetOrLoadAssetBundle(const std::string& bundleName) {
    auto& bundles = BundleState::Instance().assetBundles;
    if (const auto found = bundles.find(bundleName); found != bundles.end()) return found->second;
    AssetBundleRef bundle;
    // Three ways lead through this condition. If the cache isn't newer, the shipped copy is opened
    // and the cached one never touched. If it is newer, `bundle` is assigned within the call and
    // kept when it opens. If it doesn't open, KeepCached forgets it and the shipped copy follows.
    if (!IsCacheNewer(bundleName) || !KeepCached(bundleName, bundle = LoadCachedAssetBundle(bundleName)))
        bundle = LoadLocalAssetBundle(bundleName);
    NoteOpenedVersion(bundleName);
    // Stored even when null, so a bundle that failed isn't tried again on every request.
    return bundles[bundleName] = bundle;
}

// Makes the same choice as GetOrLoadAssetBundle but doesn't store the bundle; RequireBundleAsync
// does that. The version is noted all the same.
engine::Task<AssetBundleRef> AssetBundleHelper::LoadAssetBundleAsync(std::string bundleName) {
    AssetBundleRef bundle;
    if (!IsCacheNewer(bundleName) ||
        !KeepCached(bundleName, bundle = co_await LoadCachedAssetBundleAsync(bundleName)))
        bundle = co_await LoadLocalAssetBundleAsync(bundleName);
    NoteOpenedVersion(bundleName);
    co_return bundle;
}

void AssetBundleHelper::UnloadAssetBundleIfLoaded(const std::string& bundleName) {
    // Drops only this reference: a reader that still holds the bundle can finish with it. The
    // noted version stays, so GetAssetBundleVersion keeps answering after an unload.
    BundleState::Instance().assetBundles.erase(bundleName);
}

int AssetBundleHelper::GetAssetBundleVersion(const std::string& bundleName) {
    const auto& versions = BundleState::Instance().assetBundleVersions;
    // 0 stands for a bundle whose loading was never tried.
    return versions.contains(bundleName) ? versions.at(bundleName) : 0;
}

AssetBundleRef AssetBundleHelper::LoadCachedAssetBundle(const std::string& bundleName) {
    return LoadAssetBundleFromFile(GetCachePath(bundleName));
}

AssetBundleRef AssetBundleHelper::LoadLocalAssetBundle(const std::string& bundleName) {
    return LoadAssetBundleFromFile(GetLocalPath(GetCurrentRuntimePlatformString(), bundleName));
}

AssetBundleRef AssetBundleHelper::LoadAssetBundleFromFile(const std::filesystem::path& path) {
    BundleLog::Note("Load asset bundle from file: {}", path.string());
    try {
        // A BundleError turns into null, which KeepCached takes as the sign to forget the cached
        // copy. Other exceptions go on to the caller.
        return engine::AssetBundle::LoadFromFile(path);
    } catch (const engine::BundleError& error) {
        BundleLog::Error("Asset bundle load error: {}, {}", path.string(), error.what());
        return nullptr;
    }
}

// Not a coroutine itself: the path is worked out before it returns and then passed on by value, so
// the name needn't outlive the call.
engine::Task<AssetBundleRef> AssetBundleHelper::LoadCachedAssetBundleAsync(const std::string& bundleName) {
    return LoadAssetBundleFromFileAsync(GetCachePath(bundleName));
}

engine::Task<AssetBundleRef> AssetBundleHelper::LoadLocalAssetBundleAsync(const std::string& bundleName) {
    return LoadAssetBundleFromFileAsync(GetLocalPath(GetCurrentRuntimePlatformString(), bundleName));
}

engine::Task<AssetBundleRef> AssetBundleHelper::LoadAssetBundleFromFileAsync(std::filesystem::path path) {
    BundleLog::Note("Load asset bundle from file async: {}", path.string());
    try {
        co_return co_await engine::RunOnPool([path] { return engine::AssetBundle::LoadFromFile(path); });
    } catch (const engine::BundleError& error) {
        BundleLog::Error("LoadLocalAssetBundleAsync({}) error: {}", path.string(), error.what());
        co_return nullptr;
    }
}

// -- places

std::string_view AssetBundleHelper::GetCurrentRuntimePlatformString() {
    using enum engine::RuntimePlatform;
    // A designer's tool runs without a phone, on what is built for the phone.
    switch (engine::Device::Current() ? engine::Device::Facts().platform : Android) {
        case IPhone:
            return Literals::IPhonePlayer;
        case MacOS:
            return Literals::OSXPlayer;
        case Windows:
            return Literals::WindowsPlayer;
        case Linux:
            return Literals::LinuxPlayer;
        case WindowsStore:
            return Literals::WSAPlayer;
        // Leaves the switch instead of returning, so that a platform not listed above ends up with
        // Android as well.
        case Android:
            break;
    }
    return Literals::Android;
}

std::filesystem::path AssetBundleHelper::GetLocalPath(std::string_view platformString,
                                                      const std::string& bundleName) {
    // The platform's own folder name comes from its entry in BundlePlatform; "ui/icons" then lies
    // in that folder under "AssetBundle". An unknown platform throws.
    const BundlePlatform* const platform = BundlePlatform::Find(platformString);
    if (!platform) throw std::out_of_range(fmt::format("platformString={}", platformString));
    return Below(engine::Resources::Root() / "AssetBundle" / platform->bundleFolder, bundleName);
}

std::filesystem::path AssetBundleHelper::GetCachePath(const std::string& bundleName) {
    // The path carries no version, so there is one cached file for each bundle and a newer one
    // replaces it. Which version it is, only the stored user version tells.
    return Below(engine::DataFolder() / "AssetBundleCaches", bundleName);
}

std::string AssetBundleHelper::GetRemotePath(const std::string& bundleName, std::string_view platformString,
                                             int version) {
    const BundlePlatform* const platform = BundlePlatform::Find(platformString);
    if (!platform) throw std::invalid_argument(std::string(platformString));
    // Here the version is part of the path, so version 7 ends in "ver_7" and different versions
    // can lie side by side. Forbidden characters are changed in this name only; the local paths
    // keep the bundle's own.
    return fmt::format("Assets/AssetBundle/{}/{}/ver_{}", platform->bundleFolder,
                       ChangeForbiddenChar(bundleName), version);
}

}  // namespace resources
