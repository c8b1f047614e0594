#pragma once

#include "platform/rest/rest_call.h"

#include <optional>
#include <string>

// What goes to the cloud-save service and comes from it.

namespace platform::imprinta {

// The JSON text of each record, by the record's key.
using JsonDatas = engine::OrderedMap<std::string, std::string>;

struct UpdateDeviceIdParam {
    void Fields(engine::JsonFields& fields);

    std::string deviceId;
};

struct LoadDataParam {
    void Fields(engine::JsonFields& fields);

    std::string deviceId;
    std::string lastUpdatedAt;
};

struct LoadDataIfNotEqualParam : LoadDataParam {
    void Fields(engine::JsonFields& fields);

    int keyCounts = 0;
};

struct ReplaceDataIfNotEqualParam {
    void Fields(engine::JsonFields& fields);

    std::string deviceId;
    std::optional<std::string> lastUpdatedAt;
    JsonDatas clientData;
};

struct UpdateDataParam {
    void Fields(engine::JsonFields& fields);

    std::string deviceId;
    JsonDatas maps;
    // Of the copy that this phone knows. One in the cloud that is older has been set back, and isn't changed.
    std::optional<std::string> lastUpdatedAt = {};
};

struct UpdateDeviceIdResult : RestResponse {
    static constexpr const char* failure = "failure";

    std::string Result() const { return result.value_or(""); }
    std::string Reason() const { return reason.value_or(""); }
    std::string ToString() const;
};

struct UpdateDataResult : UpdateDeviceIdResult {
    std::string ToString() const;
    void Fields(engine::JsonFields& fields);

    std::string lastUpdatedAt;
};

struct ReplaceDataIfNotEqualResult : UpdateDataResult {
    static constexpr const char* noNeed = "No Need for Data Sync";

    // The service holds what was sent, now or from before.
    bool IsDone() const { return IsSuccess() || result == noNeed; }
};

struct LoadDataResult : UpdateDeviceIdResult {
    // The account has no copy on the service yet.
    static constexpr const char* firstSync = "firstSync";

    std::string ToString() const;
    void Fields(engine::JsonFields& fields);

    bool isEqual = false;
    std::string lastUpdatedAt;
    std::optional<JsonDatas> serverData;
};
using LoadDataIfNotEqualResult = LoadDataResult;

}  // namespace platform::imprinta
