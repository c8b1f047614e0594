/*
 * Sends orders to a spreadsheet web app as form posts and turns the replies into values. Most
 * public methods name an order; OrderAt puts the cell's position in front of its fields, OrderFor
 * the order and the sheet, and Post sends them. Post turns a failed request or an unreadable body
 * into a GoogleData whose result is "error". ReadValue, ReadFlag and ReadNumber look only at the
 * reply's value text, so such a failure reaches their callers as none, false or the failed number.
 */
#include "tools/sheets/google_sheet_manager.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/settings/configuration.h"
#include "platform/http/service_address.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {
namespace {

using namespace engine;
using Cells = GoogleSheetManager::Cells;
using Grid = GoogleSheetManager::Grid;
using Reply = GoogleSheetManager::Reply;

// Whether a reply without a value is worth a log line: whole-sheet reads and the list of names log
// it, reads of a range, row or column do not.
enum class WhenEmpty { Silent, Logged };

std::string WebappURL() {
    return foundation::Configuration::Get<std::string>(
        "Sheets.WebAppUrl", platform::ServiceUrl("sheets", "/macros/s/local/exec"));
}

template <typename T>
Task<std::optional<T>> ReadValue(Reply request, WhenEmpty whenEmpty) {
    // The request is a parameter by value, so the coroutine owns it until the reply is there.
    const GoogleData reply = co_await request;
    if (reply.value.empty()) {
        if (whenEmpty == WhenEmpty::Logged) Console::Write(ConsoleEntry::Log, "result.value == null");
        co_return std::nullopt;
    }
    try {
        // The value is JSON text inside the JSON of the reply, so it is parsed a second time here.
        const T value = FromJsonText<T>(reply.value);
        if constexpr (std::is_same_v<T, Grid>) {
            // Callers can count on a rectangular grid: rows of 3, 3 and 2 cells hold a differing
            // pair, and the throw ends in the warning below and none.
            if (std::ranges::adjacent_find(value, std::not_equal_to(), &Cells::size) != value.end())
                throw JsonError("its rows differ in length");
        }
        co_return value;
    } catch (const JsonError& error) {
        foundation::Debugger::Warning(fmt::format("The value of a spreadsheet's reply: {}", error.what()));
    }
    co_return std::nullopt;
}

Task<bool> ReadFlag(Reply request) {
    const GoogleData reply = co_await request;
    // An empty value, as in a failed request's record, matches neither word: it warns and gives
    // false.
    const bool isTrue = EqualsIgnoringCase(Trim(reply.value), "true");
    if (!isTrue && !EqualsIgnoringCase(Trim(reply.value), "false"))
        foundation::Debugger::Warning("The value of a spreadsheet's reply: expected true or false");
    co_return isTrue;
}

Task<int> ReadNumber(Reply request, int plus) {
    const GoogleData reply = co_await request;
    std::string_view text = Trim(reply.value);
    if (text.starts_with('+')) text.remove_prefix(1);
    std::optional<int> number = ParseNumber(text);
    // The largest int counts as unreadable, because adding a plus of 1 to it would overflow.
    if (number == std::numeric_limits<int>::max()) number.reset();
    if (!number) foundation::Debugger::Warning("The value of a spreadsheet's reply: expected a whole number");
    // A reply of +41 gives 41 for the last row and 42 for the first empty one; a failure gives
    // -999999999 and -999999998.
    co_return number.value_or(GoogleSheetManager::failed) + plus;
}

}  // namespace

void GoogleData::Fields(JsonFields& fields) {
    fields("sheetId", sheetId);
    fields("sheetName", sheetName);
    fields("col", col);
    fields("row", row);
    fields("width", width);
    fields("height", height);
    fields("order", order);
    fields("result", result);
    fields("msg", msg);
    fields("value", value);
}

std::string GoogleData::ToString() const {
    return fmt::format(
        "GoogleData: \nsheetId: {}\nsheetName: {}\ncol: {}\nrow: {}\nwidth: {}\nheight: {}\norder: {}\n"
        "result: {}\nmsg: {}\nvalue: {}\n",
        sheetId, sheetName, col, row, width, height, order, result, msg, value);
}

Task<std::optional<Grid>> GoogleSheetManager::GetRange(std::string sheetName, int row, int col, int width,
                                                       int height) const {
    const FormFields size{{"width", std::to_string(width)}, {"height", std::to_string(height)}};
    return ReadValue<Grid>(OrderAt("getRange", sheetName, row, col, size), WhenEmpty::Silent);
}

Task<std::optional<Cells>> GoogleSheetManager::GetRow(std::string sheetName, int row, int col,
                                                      int width) const {
    return ReadValue<Cells>(OrderAt("getRow", sheetName, row, col, {{"width", std::to_string(width)}}),
                            WhenEmpty::Silent);
}

Task<std::optional<Cells>> GoogleSheetManager::GetColumn(std::string sheetName, int row, int col,
                                                         int height) const {
    return ReadValue<Cells>(OrderAt("getCol", sheetName, row, col, {{"height", std::to_string(height)}}),
                            WhenEmpty::Silent);
}

Task<std::optional<Grid>> GoogleSheetManager::GetDataRange(std::string sheetName) const {
    return ReadValue<Grid>(OrderFor("getDataRange", sheetName), WhenEmpty::Logged);
}

Task<std::optional<Cells>> GoogleSheetManager::GetSheetNames() const {
    // Posts directly, since this order concerns the whole document and carries no sheetName.
    return ReadValue<Cells>(Post({{"order", "getSheetNames"}, {"sheetId", sheetId}}), WhenEmpty::Logged);
}

Reply GoogleSheetManager::GetValue(std::string sheetName, int row, int col) const {
    return OrderAt("getValue", sheetName, row, col);
}

Reply GoogleSheetManager::SetRange(std::string sheetName, int row, int col, const Grid& values) const {
    // The grid travels as JSON text in the one field "value", the same form in which ReadValue
    // takes grids back.
    return OrderAt("setRange", sheetName, row, col, {{"value", ToJsonText(values)}});
}

Reply GoogleSheetManager::SetRow(std::string sheetName, int row, int col, const Cells& values) const {
    return OrderAt("setRow", sheetName, row, col, {{"value", ToJsonText(values)}});
}

Reply GoogleSheetManager::SetColumn(std::string sheetName, int row, int col, const Cells& values) const {
    return OrderAt("setCol", sheetName, row, col, {{"value", ToJsonText(values)}});
}

Reply GoogleSheetManager::SetColor(std::string sheetName, int row, int col, int width, int height,
                                   std::string color) const {
    // The color goes in the "value" field, like the contents of the other set orders.
    return OrderAt("setColor", sheetName, row, col,
                   {{"width", std::to_string(width)}, {"height", std::to_string(height)}, {"value", color}});
}

Reply GoogleSheetManager::SetValue(std::string sheetName, int row, int col, std::string value) const {
    return OrderAt("setValue", sheetName, row, col, {{"value", value}});
}

Task<bool> GoogleSheetManager::HasSheet(std::string sheetName) const {
    return ReadFlag(OrderFor("hasSheet", sheetName));
}

Task<int> GoogleSheetManager::GetLastRow(std::string sheetName) const {
    return ReadNumber(OrderFor("getLastRow", sheetName), 0);
}

Task<int> GoogleSheetManager::GetFirstEmptyRow(std::string sheetName) const {
    return ReadNumber(OrderFor("getLastRow", sheetName), 1);
}

// Static, with the form by value: the coroutine touches no client, so the client may be gone
// before the reply comes.
Reply GoogleSheetManager::Post(FormFields form) {
    Console::Write(ConsoleEntry::Log, "sending request...");
    const HttpResponse response =
        co_await SendHttp({.url = WebappURL(),
                           .method = "POST",
                           .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                           .body = EncodeForm(form),
                           .timeout = 120,
                           .largestReply = HttpRequest::longReply});
    // Says only that the request is over; it is written for failures too.
    Console::Write(ConsoleEntry::Log, "done: True");
    if (!response.IsOk())
        Console::Write(ConsoleEntry::Error, response.error);
    else if (logResponse)
        Console::Write(ConsoleEntry::Log, "respond: " + response.body);
    // Without an answer there is no body to read. An answer that is not ok goes on to the parser,
    // since its body may still hold a record or an error page.
    if (!response.IsAnswered()) co_return GoogleData{.result = "error", .msg = response.error};
    try {
        co_return FromJsonText<GoogleData>(response.body);
    } catch (const JsonError& error) {
        Console::Write(ConsoleEntry::Error, fmt::format("json deserialize error: {0}, respond text={1}",
                                                        error.what(), response.body));
    }
    co_return GoogleData{.result = "error", .msg = GetErrorMsg(response.body)};
}

std::string GoogleSheetManager::GetErrorMsg(std::string_view body) {
    constexpr std::string_view mark = "Exception: ";
    // Takes the text from the mark up to the next < or the end of the body, so "Exception: No
    // sheet<" gives "No sheet". A mark with nothing before the < is passed over for the next one.
    for (size_t at = body.find(mark); at != body.npos; at = body.find(mark, at + 1)) {
        const std::string_view rest = body.substr(at + mark.size());
        if (const std::string_view text = rest.substr(0, rest.find('<')); !text.empty())
            return std::string(Trim(text));
    }
    return std::string(body);
}

Reply GoogleSheetManager::OrderFor(std::string order, const std::string& sheetName, FormFields more) const {
    // Goes in front of what OrderAt or the caller put there, so GetRow sends order, sheetId,
    // sheetName, row, col, width.
    more.insert(more.begin(), {{"order", order}, {"sheetId", sheetId}, {"sheetName", sheetName}});
    return Post(std::move(more));
}

Reply GoogleSheetManager::OrderAt(std::string order, const std::string& sheetName, int row, int col,
                                  FormFields more) const {
    more.insert(more.begin(), {{"row", std::to_string(row)}, {"col", std::to_string(col)}});
    return OrderFor(std::move(order), sheetName, std::move(more));
}

}  // namespace tools
