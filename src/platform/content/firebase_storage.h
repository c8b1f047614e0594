#pragma once

#include "resources/bundles/back_ends.h"

namespace platform {

// Published bundles, in the file storage of the mobile back-end SDK.
class FirebaseStorage final : public resources::IStorage {
public:
    bool Initialized() const override;
    engine::Task<bool> InitializeAsync(engine::CancellationToken token) override;
    engine::Task<bool> DownloadFileAsync(std::string path, std::filesystem::path savePath, float timeout,
                                         resources::DownloadProgressHandler progressHandler) override;
    engine::Task<> UploadFile(std::string remoteFilePath, std::filesystem::path localFilePath,
                              std::string contentType) override;
    std::string GetStorageBucketName() const override;

private:
    void RequireInitialized() const;

    std::optional<std::string> bucket;  // known once all parts of the SDK are there
};

}  // namespace platform
