#pragma once

#include "engine/core/moment.h"
#include "engine/core/tasks/task.h"
#include "engine/device/phone_service.h"

#include <map>
#include <string>

namespace engine {

// How the last fetch went.
struct SdkFetchInfo {
    enum class Status { Success, Failure, Pending };
    enum class FailureReason { Invalid, Throttled, Error };

    Status status = Status::Pending;
    FailureReason failureReason = FailureReason::Invalid;
    Moment throttledEndTime{};
};

// The values that the mobile back-end SDK fetches from its own service. It fails by throwing.
class SdkRemoteConfig : public PhoneService<SdkRemoteConfig> {
public:
    virtual Task<> SetDefaults(std::map<std::string, std::string> defaults) = 0;
    // Always afresh.
    virtual Task<> Fetch() = 0;
    virtual SdkFetchInfo Info() = 0;
    // What was fetched is read from then on.
    virtual Task<> Activate() = 0;
    virtual std::string GetString(const std::string& key) = 0;
};

}  // namespace engine
