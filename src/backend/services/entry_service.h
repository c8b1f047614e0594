#pragma once

#include "backend/service.h"

namespace backend {

// Only shows that the servers can be reached.
class EntryService final : public Service {
public:
    explicit EntryService(const Site& site) : Service(site) {
        On("GET", "/entry", [](const Request&) { return Reply::Text("OK"); });
    }
};

}  // namespace backend
