/*
 * Declares the log tab and the creator that gives the panel its title and template name. The view
 * keeps the full query result and the part on display apart, so that paging needs no new query. It
 * is also the handler its rows call when one is opened, and passes the entry on to the detail
 * window.
 */
#pragma once

#include "engine/core/listeners.h"
#include "tools/console/console_log_drawer.h"
#include "tools/console/log_query.h"
#include "tools/panel/view_creator.h"

#include <array>

namespace engine {
class Dropdown;
class TextField;
class Toggle;
}  // namespace engine

namespace ui {
class TableView;
}

namespace tools {

class LogDetailWindow;
class LogOptionWindow;

class ConsoleLogCheatCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "Log"; }
    std::string GetTemplateName() const override { return "ConsoleLogCheatView"; }
};

// The tab that shows the captured log. Entries that come after a query appear with the next one.
class ConsoleLogCheatView final : public engine::Component, public IDetailLogHandler {
public:
    // The values double as dropdown indices, so they must start at 0 and have no gaps.
    enum class DrawMode { Page, ScrollAll };
    static constexpr int PageCount = 100;

    void ReQueryLogs();
    void OnToggleValueChanged(bool isOn, int flags);
    void ShowErrorLog();
    void OnChangeSearchWindow();
    void ClearSearchWindow();
    void OnChangeSearchMode();

    void OnChangeDrawMode(int index);
    void ShowNextInfo() { MoveBy(PageCount); }
    void ShowPrevInfo() { MoveBy(-PageCount); }
    void OnChangePage();

    void DrawDetailLog(const ConsoleLogger::LogInfo& info) override;
    void OpenOption();
    void ClearNormalLog();
    void ClearAllLog();

    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    // Ties a toggle to the LogQuery flags it switches; the toggle is on while those entries are
    // left out.
    struct Filter {
        engine::Toggle* toggle;
        int flags;
    };

    std::array<Filter, 4> Filters() const;
    engine::Task<> SetUp();
    void ShowLogs();
    void MoveBy(int entries);
    void UpdateMetaInfo();
    std::string PageLine() const;
    int ResultSize() const { return static_cast<int>(queriedLogInfo.size()); }
    // The lowest and the highest index of the rows in view; both 0 without any.
    std::pair<int, int> LiveRange() const;
    engine::SceneObject& CreateRow(int index);
    void ReleaseRow(engine::SceneObject& row);

    engine::Dropdown* drawModeDropdown = nullptr;
    ui::TableView* tableView = nullptr;
    engine::SceneObject* logDrawerParent = nullptr;
    engine::TextLabel* pageInfoText = nullptr;
    engine::Toggle *ignoreInfoToggle = nullptr, *ignoreWarningToggle = nullptr;
    engine::Toggle *ignoreErrorToggle = nullptr, *ignorePlatformToggle = nullptr;
    engine::TextField* searchWindow = nullptr;
    engine::Toggle* searchModeToggle = nullptr;
    LogDetailWindow* detailLoggerRoot = nullptr;
    LogOptionWindow* optionRoot = nullptr;

    // The rows that the table holds at the moment, in no particular order. They belong to the
    // pool, and ReleaseRow sends them back there.
    std::vector<engine::Handle<ConsoleLogDrawer>> logDrawers;
    bool isInitialized = false;
    LogQuery query;
    // The first is the whole result, the second the part that the table shows. Both share the
    // entries, which therefore outlive their removal from the logger.
    ConsoleLogger::LogInfos queriedLogInfo, showingLogInfo;
    // Where the shown part begins in queriedLogInfo: a multiple of PageCount in Page mode, and 0
    // in ScrollAll.
    int showStartIdx = 0;
    DrawMode drawMode = DrawMode::Page;
    std::vector<engine::Subscription> controls;
};

// Names and order have to match DrawMode, since the dropdown's options are made from the enum's
// names.
constexpr std::string_view EnumNames(ConsoleLogCheatView::DrawMode) {
    return "Page, ScrollAll";
}

void RegisterConsoleComponents();

}  // namespace tools
