/*
 * Appends rows beneath what a sheet already holds. Create stores the name and titles, and each
 * write first awaits Open, which finds the offset once and keeps it for later writes. Callers
 * therefore count rows as if the sheet were new.
 */
#include "tools/runner/runs/solver_result_logger.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

using engine::Task;

Task<> SolverResultLogger::Create(std::string name, const IBaseSheetData* header) {
    // Keeps the logger alive across the waits, even if its owner lets go of it meanwhile.
    const auto self = shared_from_this();
    sheetName = std::move(name);
    if (header) titles = header->GetValue();
    co_await Open();
}

Task<bool> SolverResultLogger::Open() {
    if (!IsValidSheet()) co_return false;
    // One task opens the sheet while others wait here; they then find the offset set, or try again
    // after a failure.
    co_await engine::WaitUntil([this] { return !busy; });
    if (columnOffset) co_return true;

    busy = true;
    if (!co_await sheetManager.HasSheet(sheetName)) co_await sheetManager.CreateSheetIfNotExist(sheetName);
    // Also of a sheet that seemed to be missing: the question may have failed.
    const int lastRow = co_await sheetManager.GetLastRow(sheetName);
    // Cleared before the failure is looked at, or the waiting writes would never go on.
    busy = false;
    if (lastRow == GoogleSheetManager::failed) {
        foundation::Debugger::Error(fmt::format("The sheet \"{}\" can't be opened", sheetName));
        co_return false;
    }
    // A last row of 7 gives an offset of 6, so the caller's row 2 lands in row 8; an empty sheet
    // gives 0.
    columnOffset = std::max(lastRow - 1, 0);
    // A failure here is only reported: the sheet counts as open all the same.
    if (!titles.empty()) IsWritten(co_await sheetManager.SetRow(sheetName, 1, 1, titles));
    co_return true;
}

Task<bool> SolverResultLogger::SetRow(int row, int col, Cells result) {
    const auto self = shared_from_this();
    if (!co_await Open()) co_return false;
    co_return IsWritten(co_await sheetManager.SetRow(sheetName, row + *columnOffset, col, result));
}

Task<bool> SolverResultLogger::SetRange(int row, int col, Grid results) {
    const auto self = shared_from_this();
    if (!co_await Open()) co_return false;
    co_return IsWritten(co_await sheetManager.SetRange(sheetName, row + *columnOffset, col, results));
}

bool SolverResultLogger::IsWritten(const GoogleData& reply) const {
    if (reply.IsError())
        foundation::Debugger::Error(fmt::format("The sheet \"{}\" took no row: {}", sheetName, reply.msg));
    return !reply.IsError();
}

}  // namespace tools
