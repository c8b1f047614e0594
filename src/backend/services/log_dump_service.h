#pragma once

#include "backend/service.h"

namespace backend {

// Takes the devices' log dumps on any path: a form with the packed "file" and a "username". The latest lie
// under "dumps", unpacked into their lines.
class LogDumpService final : public Service {
public:
    explicit LogDumpService(const Site& site);

private:
    Reply Take(const Request& request);
};

}  // namespace backend
