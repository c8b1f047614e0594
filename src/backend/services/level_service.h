#pragma once

#include "backend/service.h"

namespace backend {

// Hands testers the levels that are not shipped yet. They lie under "versions", by version and number.
class LevelService final : public Service {
public:
    explicit LevelService(const Site& site);

    // Puts the body there. The query is that of the GET.
    Reply Publish(const Request& request);

private:
    Reply Fetch(const Request& request);
};

}  // namespace backend
