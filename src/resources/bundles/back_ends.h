#pragma once

#include "engine/core/tasks/task.h"
#include "resources/bundles/serialize_helper.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

// Where published bundles and their catalogues lie. Whoever awaits a back end keeps it alive.

namespace resources {

struct DownloadInfo {
    int64_t BytesTransferred = 0;
    int64_t TotalByteCount = 0;
};
// May be empty.
using DownloadProgressHandler = std::function<void(const DownloadInfo&)>;

class IStorage {
public:
    virtual ~IStorage() = default;

    virtual bool Initialized() const = 0;
    virtual engine::Task<bool> InitializeAsync(engine::CancellationToken token) = 0;
    // True when the whole file lies at `savePath`; otherwise that is as it was. The time-out counts the
    // seconds in which nothing arrives.
    virtual engine::Task<bool> DownloadFileAsync(std::string path, std::filesystem::path savePath,
                                                 float timeout, DownloadProgressHandler progressHandler) = 0;
    virtual engine::Task<> UploadFile(std::string remoteFilePath, std::filesystem::path localFilePath,
                                      std::string contentType) = 0;
    virtual std::string GetStorageBucketName() const = 0;
};

class IDatabase {
public:
    virtual ~IDatabase() = default;

    // None when there is no such value, or it is no T.
    template <typename T>
    engine::Task<std::optional<T>> GetValueAsync(std::string key, engine::CancellationToken token) {
        const std::optional<std::string> json = co_await GetJsonAsync(std::move(key), std::move(token));
        co_return json ? SerializeHelper::Deserialize<T>(*json) : std::nullopt;
    }
    template <typename T>
    engine::Task<bool> SetValueAsyncEditorOnly(std::string key, T data) {
        const std::optional<std::string> json = SerializeHelper::Serialize(data);
        co_return (json && co_await SetJsonAsync(std::move(key), *json));
    }

protected:
    virtual engine::Task<std::optional<std::string>> GetJsonAsync(std::string key,
                                                                  engine::CancellationToken token) = 0;
    virtual engine::Task<bool> SetJsonAsync(std::string key, std::string json) = 0;
};

// These two say no to everything, until the program puts real ones in their place.
class DummyStorage final : public IStorage {
public:
    bool Initialized() const override { return false; }
    engine::Task<bool> InitializeAsync(engine::CancellationToken) override { co_return false; }
    engine::Task<bool> DownloadFileAsync(std::string, std::filesystem::path, float,
                                         DownloadProgressHandler) override {
        co_return false;
    }
    engine::Task<> UploadFile(std::string, std::filesystem::path, std::string) override { return {}; }
    std::string GetStorageBucketName() const override { return ""; }
};

class DummyDatabase final : public IDatabase {
    engine::Task<std::optional<std::string>> GetJsonAsync(std::string, engine::CancellationToken) override {
        co_return std::nullopt;
    }
    engine::Task<bool> SetJsonAsync(std::string, std::string) override { co_return false; }
};

}  // namespace resources
