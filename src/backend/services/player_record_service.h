#pragma once

#include "backend/service.h"

namespace backend {

// Counts purchases, in one record for each account and game. Records with the same social id are read
// together.
class PlayerRecordService final : public Service {
public:
    explicit PlayerRecordService(const Site& site);

private:
    Reply Read(const Request& request);
    Reply ReadAll(const Request& request);
    // `change` gets the caller's record and the request's body.
    void OnChange(const std::string& path, std::function<void(Json& record, const Json& sent)> change);

    // Made at its first use.
    Json& RecordOf(const Request& request);
    bool Owns(const std::string& userId, const Json& sent) const;
    std::string Now() const;
};

}  // namespace backend
