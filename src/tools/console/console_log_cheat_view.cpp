/*
 * Shows the captured log as a tab. A query picks entries from ConsoleLogger, a window of that
 * result is copied for display, and the table view asks for rows from this copy. Filters,
 * submitted searches and clearing go through ReQueryLogs, which starts again at the first entry,
 * while paging only moves the window. The table stays untouched until SetUp has waited a frame
 * after the first enabling.
 */
#include "tools/console/console_log_cheat_view.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/template_library.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "tools/console/log_windows.h"
#include "ui/lists/table_view.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

// -- the query

void ConsoleLogCheatView::ReQueryLogs() {
    queriedLogInfo = ConsoleLogger::QueryLogInfos(query);
    showStartIdx = 0;
    OnChangePage();
}

void ConsoleLogCheatView::OnToggleValueChanged(bool isOn, int flags) {
    // A toggle that is on leaves its entries out. The XOR clears bits only if they were set, so
    // the toggles have to mirror queryFlag, which UpdateMetaInfo sees to after each query.
    query.queryFlag = isOn ? query.queryFlag | flags : query.queryFlag ^ flags;
    ReQueryLogs();
}

void ConsoleLogCheatView::ShowErrorLog() {
    query.queryFlag = LogQuery::IgnoreInfo | LogQuery::IgnoreWarning;
    ReQueryLogs();
}

void ConsoleLogCheatView::OnChangeSearchWindow() {
    // Typing only stores the word; it takes effect on submit or with the next query that something
    // else starts.
    query.searchWord = engine::ToLower(searchWindow->Text());
}

void ConsoleLogCheatView::ClearSearchWindow() {
    searchWindow->SetText("");
    ReQueryLogs();
}

void ConsoleLogCheatView::OnChangeSearchMode() {
    query.searchIncludeStackTrace = searchModeToggle->IsOn();
    ReQueryLogs();
}

std::array<ConsoleLogCheatView::Filter, 4> ConsoleLogCheatView::Filters() const {
    return {{{ignoreInfoToggle, LogQuery::IgnoreInfo},
             {ignoreWarningToggle, LogQuery::IgnoreWarning},
             {ignoreErrorToggle, LogQuery::IgnoreAllError},
             {ignorePlatformToggle, LogQuery::IgnorePlatformLog}}};
}

// -- the list

void ConsoleLogCheatView::OnChangeDrawMode(int index) {
    // The dropdown's index is taken as the enum's value, so its options must keep the enum's
    // order. The query that follows also puts showStartIdx back to 0, which ScrollAll relies on.
    drawMode = static_cast<DrawMode>(index);
    ReQueryLogs();
}

void ConsoleLogCheatView::OnChangePage() {
    ShowLogs();
    UpdateMetaInfo();
}

void ConsoleLogCheatView::ShowLogs() {
    if (!isInitialized) return;
    // An empty result is asked for again, so that entries which have come since can appear.
    if (queriedLogInfo.empty()) queriedLogInfo = ConsoleLogger::QueryLogInfos(query);
    const int limit = drawMode == DrawMode::Page ? PageCount : ConsoleLogger::MaxSaveCount();
    const auto first = queriedLogInfo.begin() + showStartIdx;
    // The last window may be short: with 250 results and a start of 200, min(100, 50) copies 50
    // entries.
    showingLogInfo.assign(first, first + std::min(limit, ResultSize() - showStartIdx));
    tableView->StopMovement();
    tableView->RefreshAll(ui::ResetPos::Yes);
}

void ConsoleLogCheatView::MoveBy(int entries) {
    if (drawMode == DrawMode::Page) {
        // A step that would leave the result is refused, not shortened. With 250 results the start
        // goes 0, 100, 200; 300 is refused, and so is -100.
        if (showStartIdx + entries < 0 || showStartIdx + entries >= ResultSize()) return;
        showStartIdx += entries;
        return OnChangePage();
    }
    // Without rows there is no position to move from, and the clamp below needs at least one
    // entry.
    if (logDrawers.empty()) return;
    // A glide takes the game's time, which a tester may have stopped.
    const float seconds = engine::FrameLoop::Current().TimeScale() > 0 ? 0.2f : 0;
    // Here the step is shortened: if the lowest row is 40 of 120 entries, a step of 100 ends at
    // 119 and one of -100 at 0.
    tableView->FocusItem(std::clamp(LiveRange().first + entries, 0, ResultSize() - 1), 0, seconds);
}

void ConsoleLogCheatView::UpdateMetaInfo() {
    pageInfoText->SetText(PageLine());
    // Set silently, because a reported change would run OnToggleValueChanged and start another
    // query.
    for (const Filter& filter : Filters())
        filter.toggle->SetOnSilently(query.Ignores(filter.flags));
}

std::string ConsoleLogCheatView::PageLine() const {
    if (drawMode == DrawMode::ScrollAll) {
        const auto [lowest, highest] = LiveRange();
        return fmt::format("{0}~{1} (Total:{2})", lowest + 1, highest + 1, ResultSize());
    }
    if (queriedLogInfo.empty()) return "검색결과 없음";
    // With 250 results and a start of 200 this gives "201~250 (3/3)"; adding PageCount - 1 before
    // the division rounds the number of pages up.
    return fmt::format("{0}~{1} ({2}/{3})", showStartIdx + 1,
                       std::min(showStartIdx + PageCount, ResultSize()), showStartIdx / PageCount + 1,
                       (ResultSize() + PageCount - 1) / PageCount);
}

std::pair<int, int> ConsoleLogCheatView::LiveRange() const {
    std::vector<int> indices;
    // Rows stand in the order of their creation, not of their index, so both ends have to be
    // searched. Handles whose row is gone are skipped.
    for (const auto& row : logDrawers) {
        if (row) indices.push_back(row->Index());
    }
    if (indices.empty()) return {0, 0};
    return {std::ranges::min(indices), std::ranges::max(indices)};
}

engine::SceneObject& ConsoleLogCheatView::CreateRow(int index) {
    // The index counts within the window, so on the second page row 0 is entry 100 of the result.
    ConsoleLogDrawer& row =
        ConsoleLogDrawer::Create(showingLogInfo.at(index), *logDrawerParent, *this, index);
    logDrawers.emplace_back(row);
    // Scrolling brings new rows, and the range in the page line has to follow them.
    if (drawMode == DrawMode::ScrollAll) UpdateMetaInfo();
    return row.Object();
}

void ConsoleLogCheatView::ReleaseRow(engine::SceneObject& row) {
    auto* const drawer = row.Get<ConsoleLogDrawer>();
    // A row that is not listed here is left alone. A listed one leaves the list before it goes to
    // the pool, so LiveRange no longer counts it.
    if (!std::erase_if(logDrawers, [&](const auto& own) { return own.Get() == drawer; })) return;
    drawer->Abandon();
    if (drawMode == DrawMode::ScrollAll) UpdateMetaInfo();
}

// -- the windows

void ConsoleLogCheatView::DrawDetailLog(const ConsoleLogger::LogInfo& info) {
    detailLoggerRoot->Show(info);
}

void ConsoleLogCheatView::OpenOption() {
    optionRoot->Show();
}

void ConsoleLogCheatView::ClearNormalLog() {
    // The lists here share the entries with the store, so clearing the store alone would leave
    // them on the screen until the next query.
    ConsoleLogger::ClearExceptError();
    ReQueryLogs();
    optionRoot->RefreshStatus();
}

void ConsoleLogCheatView::ClearAllLog() {
    ConsoleLogger::ClearAll();
    ReQueryLogs();
    optionRoot->RefreshStatus();
}

// -- its life

void ConsoleLogCheatView::WhenCreated() {
    std::vector<std::string> modes;
    for (const DrawMode mode : engine::EnumValues<DrawMode>())
        modes.push_back(engine::EnumName(mode));
    drawModeDropdown->SetOptions(std::move(modes));
    drawModeDropdown->ChooseSilently(static_cast<int>(drawMode));

    // Count and rows are both read from showingLogInfo, so they agree even when the logger takes
    // in new entries meanwhile.
    controls = {
        tableView->OnGetTotalCellItemCount([this] { return static_cast<int>(showingLogInfo.size()); }),
        tableView->OnGetCellItemSize([](int) {
            return engine::Vec2{660, 50};
        }),
        tableView->OnGetCellItem([this](int index) { return &CreateRow(index); }),
        tableView->OnReleaseCellItem([this](engine::SceneObject& row) { ReleaseRow(row); }),
        drawModeDropdown->OnChange([this](int index) { OnChangeDrawMode(index); }),
        searchWindow->OnChange([this](const std::string&) { OnChangeSearchWindow(); }),
        searchWindow->OnSubmit([this](const std::string&) { ReQueryLogs(); }),
        searchModeToggle->OnChange([this](bool) { OnChangeSearchMode(); }),
    };
    for (const Filter& filter : Filters()) {
        // The filter is captured by value, since the array from Filters() ends with this loop
        // while the callback lives on.
        controls.push_back(
            filter.toggle->OnChange([this, filter](bool isOn) { OnToggleValueChanged(isOn, filter.flags); }));
    }
}

void ConsoleLogCheatView::WhenEnabled() {
    detailLoggerRoot->Hide();
    optionRoot->Hide();
    // Has to come before ClearSearchWindow, whose query uses the flags. The draw mode and the
    // stack trace option keep their last setting.
    query.queryFlag = LogQuery::IgnoreNothing;
    ClearSearchWindow();
    if (!isInitialized) StartRoutine(SetUp());
}

// The list has its size after a frame.
engine::Task<> ConsoleLogCheatView::SetUp() {
    co_await engine::NextFrame();
    // Has to be set before OnChangePage, because ShowLogs returns early without it.
    isInitialized = true;
    OnChangePage();
}

void ConsoleLogCheatView::WhenDisabled() {
    // Rows keep a raw pointer to this view as their handler, so the cells are cleared while it
    // still exists.
    tableView->ClearAllCells();
}

void ConsoleLogCheatView::Describe(engine::Fields& fields) {
    // These pointers start as null and WhenCreated uses them unchecked, so they must be filled in
    // before it runs.
    fields.Add("drawModeDropdown", drawModeDropdown)
        .Add("tableView", tableView)
        .Add("logDrawerParent", logDrawerParent)
        .Add("pageInfoText", pageInfoText)
        .Add("ignoreInfoToggle", ignoreInfoToggle)
        .Add("ignoreWarningToggle", ignoreWarningToggle)
        .Add("ignoreErrorToggle", ignoreErrorToggle)
        .Add("ignorePlatformToggle", ignorePlatformToggle)
        .Add("searchWindow", searchWindow)
        .Add("searchModeToggle", searchModeToggle)
        .Add("detailLoggerRoot", detailLoggerRoot)
        .Add("optionRoot", optionRoot)
        .Operation("ReQueryLogs", [this] { ReQueryLogs(); })
        .Operation("ShowErrorLog", [this] { ShowErrorLog(); })
        .Operation("ClearSearchWindow", [this] { ClearSearchWindow(); })
        .Operation("ShowNextInfo", [this] { ShowNextInfo(); })
        .Operation("ShowPrevInfo", [this] { ShowPrevInfo(); })
        .Operation("OpenOption", [this] { OpenOption(); })
        .Operation("ClearNormalLog", [this] { ClearNormalLog(); })
        .Operation("ClearAllLog", [this] { ClearAllLog(); });
}

void RegisterConsoleComponents() {
    using engine::RegisterComponent;
    RegisterComponent<ConsoleLogCheatView>("ConsoleLogCheatView");
    RegisterComponent<ConsoleLogDrawer>("ConsoleLogDrawer");
    RegisterComponent<LogDetailWindow>("LogDetailWindow");
    RegisterComponent<LogOptionWindow>("LogOptionWindow");
}

}  // namespace tools
