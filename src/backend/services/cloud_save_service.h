#pragma once

#include "backend/service.h"

namespace backend {

// Keeps each account's records, the time of their last change, and the one device that may change or replace
// them. Any device of the account may become that one.
class CloudSaveService final : public Service {
public:
    explicit CloudSaveService(const Site& site);

private:
    Reply LoadDataIfNotEqual(const Request& request);
    Reply LoadData(const Request& request);
    Reply ReplaceDataIfNotEqual(const Request& request);
    Reply UpdateData(const Request& request);
    Reply UpdateDeviceId(const Request& request);

    std::string AccountOf(const Request& request);
    bool IsOfOtherDevice(const std::string& userId, const std::string& deviceId);
    Reply Load(const std::string& userId, bool isEqual);
    Reply Stamp(Json& copy);
};

}  // namespace backend
