#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/sdk_cloud.h"

// These two talk to the stand-in back end's services "storage" and "database", which can be told to fail too.

namespace engine {

class DesktopSdkStorage final : public SdkStorage, public StandIn {
public:
    Task<> GetFile(std::string path, std::filesystem::path target, Progress progress,
                   CancellationToken token) override;
    Task<> PutFile(std::string path, std::filesystem::path source) override;
    Task<> SetContentType(std::string path, std::string contentType) override;
};

class DesktopSdkDatabase final : public SdkDatabase, public StandIn {
public:
    Task<std::optional<std::string>> GetRawJson(std::string path, CancellationToken token) override;
    Task<> SetRawJson(std::string path, std::string json) override;
};

}  // namespace engine
