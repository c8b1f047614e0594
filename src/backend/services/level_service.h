#pragma once

#include "backend/service.h"

namespace backend {

// Hands testers the levels that are not shipped yet. They lie under "versions", by version and number; a PUT
// with the query of the GET puts one there.
class LevelService final : public Service {
public:
    explicit LevelService(const Site& site);

private:
    Reply Fetch(const Request& request);
    Reply Publish(const Request& request);
};

}  // namespace backend
