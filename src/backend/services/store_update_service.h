#pragma once

#include "backend/service.h"

namespace backend {

// Lists the versions to which players should update, and how urgently.
class StoreUpdateService final : public Service {
public:
    explicit StoreUpdateService(const Site& site);

    // The priority goes from 0 to 5, "at once".
    void Suggest(const std::string& version, int versionCode, int priority, const std::string& message = "");

private:
    Reply List(const Request& request);
};

}  // namespace backend
