/*
 * Downloads asset bundles through WebRequestHelper::Get and, where the caller gives a hash, keeps
 * them on disk. With a hash the cached file is tried first; if it opens, the callback runs at once
 * and nothing is requested. Otherwise OpenArrivedBundle wraps the caller's callback: it opens and
 * verifies the bytes, stores them if it has a path, and then hands the bundle on. The forms with a
 * receiver bind it to callbacks and go the same ways.
 */
#include "engine/core/bundle/asset_bundle.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/files.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/http/web_request_helper.h"

#include <stdexcept>

namespace platform {
namespace {

using BundleRef = std::shared_ptr<engine::AssetBundle>;

// Each address has a folder and each hash a file in it. The whole address is hashed, so another
// query means another folder.
std::filesystem::path BundleCacheFile(const std::string& url, const WebRequestHelper::BundleHash& hash) {
    return engine::DataFolder() / "DownloadedBundles" / engine::ToHex(engine::Sha256(url)) /
           engine::ToHex(std::string(hash.begin(), hash.end()));
}

// Opens what has arrived and, if there is a place for it, keeps it there.
WebRequestHelper::GetCallback OpenArrivedBundle(std::string url, std::filesystem::path cacheFile,
                                                WebRequestHelper::AssetBundleCallback callback) {
    // Everything is captured by copy, as the reply comes after the call has returned. The error is
    // a copy too, for damage found below changes it.
    return [=](WebRequestError error, const std::string& bytes) {
        BundleRef bundle;
        if (!error.isNetworkError && !error.isHttpError) {
            try {
                // The bundle is named without the query: "a/b?v=2" gives "a/b", and an address
                // without one stays whole.
                BundleRef opened = engine::AssetBundle::LoadFromMemory(bytes, url.substr(0, url.find('?')));
                // bundle is set only after this, so bytes that fail the check are neither stored
                // nor handed on.
                opened->Verify();
                bundle = std::move(opened);
            } catch (const engine::BundleError& damage) {
                error.isNetworkError = true;
                error.text = damage.what();
            }
        }
        // A failed write costs only the cached copy; the bundle is still handed on.
        if (bundle && !cacheFile.empty() && engine::ReplaceFile(cacheFile, bytes))
            foundation::QorviLogger::LogWarning("WebRequestHelper :: cannot write " + cacheFile.string());
        if (callback) callback(error, bundle);
    };
}

// A file that can't be opened counts as not cached, so the download replaces it.
BundleRef OpenCachedBundle(const std::filesystem::path& file) {
    try {
        return engine::AssetBundle::LoadFromFile(file);
    } catch (const engine::BundleError&) {
        return nullptr;
    }
}

// Passing two functions picks the overloads with callbacks; the pack, with or without a hash,
// chooses between them.
template <typename... Request>
int DownloadForReceiver(const std::shared_ptr<IAssetBundleDownloadReceiver>& receiver,
                        const Request&... request) {
    return foundation::Guard("WebRequestHelper.DownloadAssetBundle", [&] {
        if (!receiver) throw std::invalid_argument("the receiver is missing");
        return WebRequestHelper::DownloadAssetBundle(
            request..., std::bind_front(&IAssetBundleDownloadReceiver::ReceiveDownload, receiver),
            std::bind_front(&IProgressReceiver::ProgressDownload, receiver));
    });
}

}  // namespace

int WebRequestHelper::DownloadAssetBundle(const std::string& url, float timeout, AssetBundleCallback callback,
                                          ProgressCallback progressCallback) {
    return Get(url, timeout, OpenArrivedBundle(url, {}, std::move(callback)), std::move(progressCallback));
}

int WebRequestHelper::DownloadAssetBundle(const std::string& url, const BundleHash& hash, float timeout,
                                          AssetBundleCallback callback, ProgressCallback progressCallback) {
    const std::filesystem::path file = BundleCacheFile(url, hash);
    const BundleRef cached = OpenCachedBundle(file);
    if (!cached)
        return Get(url, timeout, OpenArrivedBundle(url, file, std::move(callback)),
                   std::move(progressCallback));
    // Nothing runs under this id, so a stop has no effect, and the progress callback isn't called
    // on this way.
    const int reqId = TakeRequestId();
    if (callback) foundation::Guard("WebRequestHelper.DownloadAssetBundle", [&] { callback({}, cached); });
    return reqId;
}

int WebRequestHelper::DownloadAssetBundle(const std::string& url, float timeout,
                                          std::shared_ptr<IAssetBundleDownloadReceiver> receiver) {
    return DownloadForReceiver(receiver, url, timeout);
}

int WebRequestHelper::DownloadAssetBundle(const std::string& url, const BundleHash& hash, float timeout,
                                          std::shared_ptr<IAssetBundleDownloadReceiver> receiver) {
    return DownloadForReceiver(receiver, url, hash, timeout);
}

}  // namespace platform
