#include "backend/sheets/sheet_service.h"

#include "engine/core/files.h"
#include "engine/core/parse_number.h"
#include "engine/net/url.h"
#include "foundation/settings/csv_line.h"

#include <algorithm>
#include <set>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

using Cells = std::vector<std::string>;
using Grid = std::vector<Cells>;

constexpr size_t mostCells = 5'000'000;

Grid ReadCsv(std::string_view text) {
    Grid grid;
    Cells row(1);
    bool isQuoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"' && !(isQuoted && text.substr(i).starts_with("\"\"")))
            isQuoted = !isQuoted;
        else if (isQuoted)
            row.back() += text[i] == '"' ? text[++i] : text[i];
        else if (text[i] == ',')
            row.emplace_back();
        else if (text[i] == '\n')
            grid.push_back(std::exchange(row, Cells(1)));
        else if (text[i] != '\r')
            row.back() += text[i];
    }
    if (row != Cells(1)) grid.push_back(row);
    return grid;
}

// One sheet for the time of a request.
class Sheet {
public:
    explicit Sheet(std::filesystem::path path) : file(std::move(path)) {
        const std::optional<std::string> text = engine::ReadFile(file);
        if (!text) throw std::runtime_error("There is no sheet of that name");
        grid = ReadCsv(*text);
    }

    size_t Height() const { return grid.size(); }
    size_t Width() const { return grid.empty() ? 0 : std::ranges::max(grid, {}, &Cells::size).size(); }

    Grid Read(size_t top, size_t left, size_t width, size_t height) const {
        if (width * height > mostCells) throw std::runtime_error("The range is too large");
        Grid block(height, Cells(width));
        for (size_t y = 0; y < height && top + y < grid.size(); ++y) {
            for (size_t x = 0; x < width && left + x < grid[top + y].size(); ++x)
                block[y][x] = grid[top + y][left + x];
        }
        return block;
    }

    void Write(size_t top, size_t left, const Grid& block) {
        if (block.empty()) return;
        if ((top + block.size()) * (left + 1) > mostCells) throw std::runtime_error("The range is too large");
        grid.resize(std::max(grid.size(), top + block.size()));
        for (size_t y = 0; y < block.size(); ++y) {
            Cells& row = grid[top + y];
            row.resize(std::max(row.size(), left + block[y].size()));
            std::ranges::copy(block[y], row.begin() + static_cast<ptrdiff_t>(left));
        }
        std::string text;
        for (const Cells& row : grid)
            text += foundation::CsvLine(row);
        Store(file, text);
    }

    static void Store(const std::filesystem::path& path, std::string_view text) {
        if (const std::error_code error = engine::ReplaceFile(path, text))
            throw std::runtime_error(error.message());
    }

private:
    std::filesystem::path file;
    Grid grid;
};

size_t CountIn(const Request& request, std::string_view field) {
    const std::optional<int> number = engine::ParseNumber(request.Form(field));
    if (!number || *number < 1) throw std::runtime_error(fmt::format("\"{}\" must be 1 or more", field));
    return static_cast<size_t>(*number);
}

Grid AsColumn(const Cells& cells) {
    Grid column;
    for (const std::string& cell : cells)
        column.push_back({cell});
    return column;
}

std::string TextOf(const Json& json) {
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::string ObeyForCells(const std::string& order, const Request& request, Sheet& sheet) {
    const size_t top = CountIn(request, "row") - 1, left = CountIn(request, "col") - 1;
    if (order == "getValue") return sheet.Read(top, left, 1, 1)[0][0];
    if (order == "getRow") return TextOf(sheet.Read(top, left, CountIn(request, "width"), 1)[0]);
    if (order == "getRange")
        return TextOf(sheet.Read(top, left, CountIn(request, "width"), CountIn(request, "height")));
    if (order == "getCol") {
        Cells column;
        for (const Cells& row : sheet.Read(top, left, 1, CountIn(request, "height")))
            column.push_back(row[0]);
        return TextOf(column);
    }
    const std::string value = request.Form("value");
    if (order == "setValue")
        sheet.Write(top, left, {{value}});
    else if (order == "setRow")
        sheet.Write(top, left, {ReadJson(value).get<Cells>()});
    else if (order == "setCol")
        sheet.Write(top, left, AsColumn(ReadJson(value).get<Cells>()));
    else if (order == "setRange")
        sheet.Write(top, left, ReadJson(value).get<Grid>());
    else
        throw std::runtime_error("There is no such order");
    return "";
}

std::string SheetNamesIn(const std::filesystem::path& document) {
    std::set<std::string> names;
    std::error_code noDocument;
    for (const auto& entry : std::filesystem::directory_iterator(document, noDocument)) {
        if (entry.path().extension() == ".csv") names.insert(engine::PercentDecode(entry.path().stem()));
    }
    return TextOf(names);
}

}  // namespace

SheetService::SheetService(const Site& site) : Service(site), folder(site.stateFile.parent_path() / name) {
    if (site.stateFile.empty()) folder = passingFolder.emplace().Path();
    On("POST", "/macros/s/*", &SheetService::Obey);
}

std::filesystem::path SheetService::FileOf(std::string_view sheetId, std::string_view sheetName) const {
    return folder / ("document-" + engine::PercentEncode(sheetId)) /
           (engine::PercentEncode(sheetName) + ".csv");
}

// The script's host answers a failure with a page, and with 200.
Reply SheetService::Obey(const Request& request) {
    try {
        const std::string order = request.Form("order");
        return Reply::Of({{"order", order}, {"result", "success"}, {"value", ValueFor(order, request)}});
    } catch (const std::exception& error) {
        return Reply::Text(fmt::format("<html><body><div>Exception: {}</div></body></html>", error.what()));
    }
}

std::string SheetService::ValueFor(const std::string& order, const Request& request) {
    if (order == "getSheetNames") return SheetNamesIn(FileOf(request.Form("sheetId"), "").parent_path());
    const std::filesystem::path file = FileOf(request.Form("sheetId"), request.Form("sheetName"));
    const bool exists = std::filesystem::exists(file);
    if (order == "hasSheet") return exists ? "true" : "false";
    if (order == "createSheet" && exists) throw std::runtime_error("A sheet of that name exists already");
    if (order == "createSheet" || order == "createSheetIfNotExist") {
        if (!exists) Sheet::Store(file, "");
        return "";
    }
    if (order == "deleteSheetIfExist") {
        std::filesystem::remove(file);
        return "";
    }
    Sheet sheet(file);
    if (order == "getLastRow") return std::to_string(sheet.Height());
    if (order == "getDataRange") return TextOf(sheet.Read(0, 0, sheet.Width(), sheet.Height()));
    if (order != "setColor") return ObeyForCells(order, request, sheet);
    Json painted;
    for (const char* field : {"sheetId", "sheetName", "row", "col", "width", "height", "value"})
        painted[field] = request.Form(field);
    State()["colors"].push_back(painted);
    return "";
}

}  // namespace backend
