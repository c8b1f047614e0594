#pragma once

#include "backend/service.h"

namespace backend {

// Takes the results of the solver's unattended runs: a line each in solver-log.csv, beside the servers'
// state.
class SolverLogService final : public Service {
public:
    static constexpr const char* name = "solverlog";

    explicit SolverLogService(const Site& site);

private:
    Reply Append(const Request& request);

    std::filesystem::path file;
};

}  // namespace backend
