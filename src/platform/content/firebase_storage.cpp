/*
 * Moves bundle files between the local disk and the cloud storage. InitializeAsync waits for the
 * SDK's storage and auth objects and then remembers the bucket; downloads and uploads throw unless
 * that has happened or FirebaseInitializer has finished its own check. A download is watched frame
 * by frame and cancelled once it stalls, and its outcome is a bool with the cause in the log.
 */
#include "platform/content/firebase_storage.h"

#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "engine/device/mobile_sdk.h"
#include "engine/device/sdk_cloud.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "resources/bundles/bundle_log.h"

#include <map>
#include <stdexcept>

namespace platform {
namespace {

namespace BundleLog = resources::BundleLog;

bool HasStorageAndAuth() {
    return engine::SdkStorage::Current() && engine::SdkAuth::Current();
}

// The texts are built at the first error and kept. A code that is not among them is passed over
// without a log line.
void LogStorageError(engine::StorageErrorCode code) {
    using enum engine::StorageErrorCode;
    static const std::map<engine::StorageErrorCode, std::string_view> texts{
        // clang-format off
        {Unknown, "알 수 없는 오류가 발생했습니다."},
        {ObjectNotFound, "해당 참조에 객체가 없습니다."},
        {BucketNotFound, "Cloud Storage에 구성된 버킷이 없습니다."},
        {ProjectNotFound, "Cloud Storage에 구성된 프로젝트가 없습니다."},
        {QuotaExceeded, "Cloud Storage 버킷의 할당량이 초과되었습니다."},
        {NotAuthenticated, "사용자가 인증되지 않았습니다. 인증한 후 다시 시도해 보세요."},
        {NotAuthorized, "사용자에게 작업을 할 권한이 없습니다. 규칙이 올바른지 확인해 보세요."},
        {RetryLimitExceeded, "작업(업로드, 다운로드, 삭제 등)의 최대 제한 시간이 초과되었습니다. 다시 업로드해 보세요."},
        {InvalidChecksum, "클라이언트의 파일과 서버에서 수신한 파일의 체크섬이 일치하지 않습니다. 다시 업로드해 보세요."},
        {Canceled, "사용자가 작업을 취소했습니다."},
        // clang-format on
    };
    if (texts.contains(code)) BundleLog::Error("{}", texts.at(code));
}

}  // namespace

bool FirebaseStorage::Initialized() const {
    // Either route is enough: the game's start through FirebaseInitializer, or a finished
    // InitializeAsync, which is the one place where the bucket is set.
    return FirebaseInitializer::FinishedCheckFirebase() || bucket;
}

engine::Task<bool> FirebaseStorage::InitializeAsync(engine::CancellationToken token) {
    // When both objects exist already the dependency check is skipped and only the bucket is read.
    if (!HasStorageAndAuth()) {
        const engine::DependencyStatus status =
            co_await engine::MobileSdk::Required().CheckAndFixDependencies();
        if (status != engine::DependencyStatus::Available) {
            BundleLog::Error("Could not resolve all Firebase dependencies: {}", engine::EnumName(status));
            co_return false;
        }
        // The token can end this wait; the bucket then stays unset.
        co_await engine::WaitUntil(HasStorageAndAuth, token);
    }
    bucket = engine::MobileSdk::Required().DefaultApp().storageBucket;
    co_return true;
}

engine::Task<bool> FirebaseStorage::DownloadFileAsync(std::string path, std::filesystem::path savePath,
                                                      float timeout,
                                                      resources::DownloadProgressHandler progressHandler) {
    RequireInitialized();
    // The folders must exist before the SDK writes the file; those already there are left as they
    // are.
    std::filesystem::create_directories(savePath.parent_path());
    BundleLog::Note("Try download from: {}", path);

    resources::DownloadInfo info;
    double stalledFor = 0;
    // Captures locals by reference, which holds because the download is awaited below before they
    // go. Only a growing byte count resets the stall clock, so repeated reports of the same count
    // do not keep a download alive.
    const auto onProgress = [&](int64_t transferred, int64_t total) {
        if (transferred > info.BytesTransferred) stalledFor = 0;
        info = {transferred, total};
        if (progressHandler) progressHandler(info);
    };
    engine::CancellationSource stall;
    engine::Task<> download =
        engine::SdkStorage::Required().GetFile(path, savePath, onProgress, stall.Token());
    // Counted by frames and not by reports, for a silent download makes none.
    while (!download.IsDone() && stalledFor <= timeout) {
        co_await engine::NextFrame();
        stalledFor += engine::FrameLoop::Current().UnscaledDeltaTime();
    }
    // Reached after a stall and after a finished download alike. The await below is needed in both
    // cases, for it delivers the result or the error and lets the SDK let go of the callback.
    stall.Cancel();
    try {
        co_await download;
        co_return true;
    } catch (const engine::StorageError& error) {
        LogStorageError(error.code);
    } catch (const engine::TaskCancelled&) {
        BundleLog::Error("GetFileAsync() Operation Canceled!!");
    }
    co_return false;
}

engine::Task<> FirebaseStorage::UploadFile(std::string remoteFilePath, std::filesystem::path localFilePath,
                                           std::string contentType) {
    RequireInitialized();
    BundleLog::Note("Upload file: {} -> {}/{}", localFilePath.string(), GetStorageBucketName(),
                    remoteFilePath);
    try {
        co_await engine::SdkStorage::Required().PutFile(remoteFilePath, localFilePath);
        // The type is set in a second call, once the file has been put there. An empty type skips
        // that call.
        if (!contentType.empty())
            co_await engine::SdkStorage::Required().SetContentType(remoteFilePath, contentType);
    } catch (const engine::TaskCancelled& cancellation) {
        BundleLog::Error("업로드 실패!!!: local file path: {}, storage path: {}, {}", localFilePath.string(),
                         remoteFilePath, cancellation.what());
    }
}

std::string FirebaseStorage::GetStorageBucketName() const {
    // Before InitializeAsync has stored the bucket, the name is read from the default app each
    // time.
    return bucket ? *bucket : engine::MobileSdk::Required().DefaultApp().storageBucket;
}

void FirebaseStorage::RequireInitialized() const {
    if (!Initialized()) throw std::runtime_error("FirebaseStorageHelper is not initialized!!");
}

}  // namespace platform
