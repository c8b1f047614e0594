#pragma once

#include "engine/core/tasks/task.h"
#include "tools/editor/level/level_file.h"

namespace tools {

// Both read a folder's levels from 1 up to the first that is missing or damaged. Their tasks give a line for
// the designer, and throw one when they fail. The documents are the settings "Sheets.ExportId" and
// "Sheets.ImportId".

// Writes a row for each level to a new sheet, which is named after the moment.
class CustomLevelExporter final : public ILevelExporter {
public:
    void Export(const std::string& folder) override;
    static engine::Task<std::string> ExportAsync(std::string folder);
};

// Takes the move counts of the sheet "Import", and rewrites the levels whose count differs.
class CustomLevelImporter {
public:
    static engine::Task<std::string> Import(std::string folder);
};

// Shows how it went in a dialog.
engine::Task<> ReportOutcome(std::string title, engine::Task<std::string> work);

}  // namespace tools
