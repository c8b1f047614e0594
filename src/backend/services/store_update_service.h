#pragma once

#include "backend/service.h"

namespace backend {

// Lists the versions to which players should update, and how urgently.
class StoreUpdateService : public Service {
public:
    explicit StoreUpdateService(const Site& site);

    // The priority goes from 0 to 5, "at once".
    void Suggest(const std::string& version, int versionCode, int priority, const std::string& message = "");

private:
    Reply List(const Request& request);
};

// The one that testers ask. It begins with an update that may wait, 1.1.0, and one that may not, 1.2.0.
class StoreUpdateTestService final : public StoreUpdateService {
public:
    explicit StoreUpdateTestService(const Site& site);
};

}  // namespace backend
