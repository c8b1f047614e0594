#pragma once

#include "backend/service.h"

namespace backend {

// Takes the devices' log records, one in the query of each request, and keeps the latest under "records".
class EventLogService final : public Service {
public:
    explicit EventLogService(const Site& site);

private:
    Reply Take(const Request& request);
};

}  // namespace backend
