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

// Adds the fields of the query to the record and that to the list, of which the latest stay.
Reply KeepQuery(const Request& request, Json record, Json& records);

}  // namespace backend
