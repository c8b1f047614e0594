#pragma once

#include "tools/runner/runs/sheet_data.h"
#include "tools/sheets/google_sheet_manager.h"

#include <memory>

namespace tools {

// Writes rows into one sheet, below what the sheet held when it was opened: row 2 is the first free one.
// Nothing is written before it is known where that is. Its tasks keep it alive.
class SolverResultLogger : public std::enable_shared_from_this<SolverResultLogger> {
public:
    using Cells = GoogleSheetManager::Cells;
    using Grid = GoogleSheetManager::Grid;

    explicit SolverResultLogger(std::string sheetId) : sheetManager(std::move(sheetId)) {}

    const std::string& SheetName() const { return sheetName; }
    bool IsValidSheet() const { return !sheetName.empty(); }

    // Opens the sheet, or makes it, and writes the header into its first row.
    engine::Task<> Create(std::string name, const IBaseSheetData* header);
    // False, and reported, when nothing was written.
    engine::Task<bool> SetRow(int row, int col, Cells result);
    engine::Task<bool> SetRange(int row, int col, Grid results);

private:
    // After a failure, the next write tries again.
    engine::Task<bool> Open();
    bool IsWritten(const GoogleData& reply) const;

    GoogleSheetManager sheetManager;
    std::string sheetName;
    Cells titles;
    std::optional<int> columnOffset;  // in rows; none until the sheet is open
    bool busy = false;
};

}  // namespace tools
