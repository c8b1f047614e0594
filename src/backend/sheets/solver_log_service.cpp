#include "backend/sheets/solver_log_service.h"

#include "engine/net/url.h"
#include "foundation/settings/csv_line.h"

#include <fstream>

namespace backend {

SolverLogService::SolverLogService(const Site& site) : Service(site) {
    if (!site.stateFile.empty()) file = site.stateFile.parent_path() / "solver-log.csv";
    On("GET", "/solver-log", &SolverLogService::Append);
}

Reply SolverLogService::Append(const Request& request) {
    std::vector<std::string> cells;
    for (const auto& [name, value] : engine::DecodeForm(request.query))
        cells.push_back(value);
    if (cells.empty()) throw Refusal(400, "there is no result");
    // Servers without a folder keep nothing.
    if (file.empty()) return Reply::Text("ok");
    std::filesystem::create_directories(file.parent_path());
    if (!(std::ofstream(file, std::ios::app) << foundation::CsvLine(cells) << std::flush))
        throw Refusal(500, "the log can't be written");
    return Reply::Text("ok");
}

}  // namespace backend
