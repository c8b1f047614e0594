#pragma once

#include "engine/core/tasks/task.h"
#include "engine/net/url.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace tools {

// What the spreadsheet web app answers.
struct GoogleData {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;
    bool IsError() const { return result == "error"; }

    std::string sheetId{}, sheetName{};
    int col = 0, row = 0, width = 0, height = 0;
    std::string order{}, result{}, msg{}, value{};
};

// The client of one spreadsheet document. Rows and columns count from 1. Each call is one request; nothing
// throws, and a call may outlive its client. The web app's address is the setting "Sheets.WebAppUrl".
class GoogleSheetManager {
public:
    using Cells = std::vector<std::string>;
    using Grid = std::vector<Cells>;  // row by row
    // A failure is a record too: see IsError.
    using Reply = engine::Task<GoogleData>;

    static constexpr int failed = -999999999;
    static inline bool logResponse = false;

    explicit GoogleSheetManager(std::string sheetId) : sheetId(std::move(sheetId)) {}

    // None for a failure or an empty answer.
    engine::Task<std::optional<Grid>> GetRange(std::string sheetName, int row, int col, int width,
                                               int height) const;
    engine::Task<std::optional<Cells>> GetRow(std::string sheetName, int row, int col, int width) const;
    engine::Task<std::optional<Cells>> GetColumn(std::string sheetName, int row, int col, int height) const;
    engine::Task<std::optional<Grid>> GetDataRange(std::string sheetName) const;
    engine::Task<std::optional<Cells>> GetSheetNames() const;
    Reply GetValue(std::string sheetName, int row, int col) const;

    Reply SetRange(std::string sheetName, int row, int col, const Grid& values) const;
    Reply SetRow(std::string sheetName, int row, int col, const Cells& values) const;
    Reply SetColumn(std::string sheetName, int row, int col, const Cells& values) const;
    Reply SetColor(std::string sheetName, int row, int col, int width, int height, std::string color) const;
    Reply SetValue(std::string sheetName, int row, int col, std::string value) const;

    Reply CreateSheet(std::string sheetName) const { return OrderFor("createSheet", sheetName); }
    Reply CreateSheetIfNotExist(std::string sheetName) const {
        return OrderFor("createSheetIfNotExist", sheetName);
    }
    Reply DeleteSheetIfExist(std::string sheetName) const {
        return OrderFor("deleteSheetIfExist", sheetName);
    }
    // False also when the question failed: who is about to write asks GetLastRow.
    engine::Task<bool> HasSheet(std::string sheetName) const;
    // `failed` when the question did; GetFirstEmptyRow is one more in either case.
    engine::Task<int> GetLastRow(std::string sheetName) const;
    engine::Task<int> GetFirstEmptyRow(std::string sheetName) const;

    static Reply Post(engine::FormFields form);
    // The exception's text out of an error page, or else the whole body.
    static std::string GetErrorMsg(std::string_view body);

private:
    Reply OrderFor(std::string order, const std::string& sheetName, engine::FormFields more = {}) const;
    Reply OrderAt(std::string order, const std::string& sheetName, int row, int col,
                  engine::FormFields more = {}) const;

    std::string sheetId;
};

}  // namespace tools
