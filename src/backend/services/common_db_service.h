#pragma once

#include "backend/service.h"

namespace backend {

// Keeps a record of three maps for each account. An account that has none yet has an empty one.
class CommonDbService final : public Service {
public:
    explicit CommonDbService(const Site& site);

private:
    Reply Read(const Request& request);
    Reply Update(const Request& request);
    Reply Replace(const Request& request);

    std::string AccountOfApiKey(const Request& request) const;
    Json& RecordOf(const Request& request);
    Reply Change(const Request& request, Json record);
};

}  // namespace backend
