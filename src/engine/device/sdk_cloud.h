#pragma once

#include "engine/core/tasks/task.h"
#include "engine/device/phone_service.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>

// The files and the database of the mobile back-end SDK. They fail by throwing, and ending a task ends its
// work.

namespace engine {

enum class StorageErrorCode {
    Unknown = -13000,
    ObjectNotFound = -13010,
    BucketNotFound = -13011,
    ProjectNotFound = -13012,
    QuotaExceeded = -13013,
    NotAuthenticated = -13020,
    NotAuthorized = -13021,
    RetryLimitExceeded = -13030,
    InvalidChecksum = -13031,
    Canceled = -13040,
};

class StorageError : public std::runtime_error {
public:
    StorageError(StorageErrorCode code, const std::string& why) : runtime_error(why), code(code) {}

    StorageErrorCode code;
};

class SdkStorage : public PhoneService<SdkStorage> {
public:
    using Progress = std::function<void(int64_t bytesTransferred, int64_t totalBytes)>;

    // The target is written whole or not at all. Progress is reported only when something has arrived.
    virtual Task<> GetFile(std::string path, std::filesystem::path target, Progress progress,
                           CancellationToken token) = 0;
    virtual Task<> PutFile(std::string path, std::filesystem::path source) = 0;
    virtual Task<> SetContentType(std::string path, std::string contentType) = 0;
};

// One tree of JSON, whose values are found by paths.
class SdkDatabase : public PhoneService<SdkDatabase> {
public:
    // None when there is no value.
    virtual Task<std::optional<std::string>> GetRawJson(std::string path, CancellationToken token) = 0;
    virtual Task<> SetRawJson(std::string path, std::string json) = 0;
};

}  // namespace engine
