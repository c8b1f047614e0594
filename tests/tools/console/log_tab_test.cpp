/*
 * Fills the static logger with lines and then works the panel's log tab by taps, comparing its
 * page line, rows and clipboard with what was logged. Each test logs first, then stops the logger
 * and opens the tab, because a line that came later would shift the numbers. The first test is
 * about filters, search and copying, the second about paging, scrolling, clearing and the options.
 */
#include "../panel/panel_fixture.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/clipboard.h"
#include "engine/scene/drawing/text_label.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "tools/console/console_log_drawer.h"

namespace tools {
namespace {

using foundation::QorviLogger;
using testing::HasSubstr;

class LogTabTest : public testing::Test {
protected:
    // The logger outlives a test. As members are built before this body runs, what the game logged
    // at its start is cleared too.
    LogTabTest() { ConsoleLogger::ClearAll(); }

    static void Flood(int lines) {
        for (int line = 1; line <= lines; ++line)
            QorviLogger::Log("Crumb " + std::to_string(line));
    }
    // What the game logs by itself would change the counts.
    void OpenWithWhatIsLogged() {
        ConsoleLogger::Stop();
        game.OpenTab("Log");
        game.Wait(0.05);
    }
    std::string PageLine() { return game.OnPanel("PageInfo").Get<engine::TextLabel>()->Text(); }
    ConsoleLogDrawer& TopRow() {
        // The order of the search does not tell which row is on top, so the lowest index decides.
        // An empty list has no minimum and throws instead.
        const auto rows = game.OnPanel("Table").AllBelow<ConsoleLogDrawer>(engine::Search::Active);
        if (rows.empty()) throw std::runtime_error("the list is empty");
        return *std::ranges::min(rows, {}, &ConsoleLogDrawer::Index);
    }

    TestersGame game{{"--cleared", "3", "--keep-log"}};
};

TEST_F(LogTabTest, FindsEarlyErrorsAfterAFloodAndCopiesThem) {
    QorviLogger::LogError("The oven is cold");
    testing::internal::CaptureStderr();
    // With the three other lines this makes 2103, which would fill 22 pages of 100. The tab must
    // show 20, and still find the error that came first.
    Flood(2100);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    QorviLogger::LogWarning(
        "The flour is running low, and this line says so at such a length that no row of "
        "the list could ever hold all of it, not even on two lines");
    engine::Console::Write(engine::ConsoleEntry::Log, "from the engine");
    OpenWithWhatIsLogged();
    EXPECT_EQ(PageLine(), "1~100 (1/20)");
    game.SaveScreen("log_tab");

    game.TapOn("Platform");
    EXPECT_EQ(PageLine(), "1~1 (1/1)");
    game.TapOn("OnlyErrors");
    EXPECT_THAT(TopRow().GetTitleText(),
                testing::MatchesRegex(R"(\(0\) .*\(Error\).* \[12:00:0.\] .*oven is cold)"));
    game.TapOn(TopRow().Object());
    game.SaveScreen("log_detail");
    game.TapOn("Copy");
    EXPECT_THAT(engine::Clipboard::Text(), HasSubstr("Log Level: Error\n"));
    EXPECT_THAT(engine::Clipboard::Text(), HasSubstr("oven is cold\n\nStack Trace... \nat "));
    game.TapOn("Back");
    game.TapOn("Error");
    // Error switches that kind off while OnlyErrors hides the others, so nothing is left to list.
    EXPECT_EQ(PageLine(), "검색결과 없음");

    // The filters end with the visit.
    game.OpenTab("Cheat");
    game.OpenTab("Log");
    // Case does not matter. Crumb 209 and Crumb 2090 to 2099 match, which makes 11.
    game.TypeInto("Word", "CRUMB 209");
    EXPECT_EQ(PageLine(), "1~11 (1/1)");
    game.TypeInto("Word", "testing::");
    EXPECT_EQ(PageLine(), "검색결과 없음");
    // The word stands in no message but in stack traces. Two hits after a flood of 2100 show that
    // plain lines carry no trace to search.
    game.TapOn("InTraces");
    EXPECT_EQ(PageLine(), "1~2 (1/1)");
}

TEST_F(LogTabTest, PagesScrollsAndClearsWhileTheGameStandsStill) {
    // With game time at a standstill, the panel's buttons and scrolling must work all the same.
    engine::FrameLoop::Current().SetTimeScale(0);
    QorviLogger::LogError("The oven is cold");
    Flood(249);
    OpenWithWhatIsLogged();
    // The error and 249 lines make 250, so the last page holds 50. The first and last taps go
    // beyond an end and must leave the page as it is.
    for (const auto& [button, line] : {std::pair{"Newer", "1~100 (1/3)"},
                                       {"Older", "101~200 (2/3)"},
                                       {"Older", "201~250 (3/3)"},
                                       {"Older", "201~250 (3/3)"}}) {
        game.TapOn(button);
        EXPECT_EQ(PageLine(), line);
    }
    // The newest line comes first: Crumb 249 is in place 1, so place 201 holds Crumb 49.
    EXPECT_THAT(TopRow().GetTitleText(), testing::EndsWith("Crumb 49"));

    game.TapOn("Mode");
    game.Press("ScrollAll");
    game.TapOn("Older");
    EXPECT_THAT(PageLine(), testing::MatchesRegex(R"(101~11. \(Total:250\))"));
    game.TapOn("Older");
    EXPECT_EQ(TopRow().Index(), 200);
    game.SaveScreen("log_scrolled");

    game.TapOn("OpenOption");
    game.TapOn("ClearNormal");
    EXPECT_TRUE(game.Look().Shows("현재 저장된 로그: 1개 (에러 로그 1개)"));
    game.TapOn("Capture");
    // Logging was stopped when the tab was opened; Capture starts it again.
    EXPECT_TRUE(ConsoleLogger::IsRunning());
    game.TapOn("MaxLines/Slider");
    EXPECT_NEAR(ConsoleLogger::MaxSaveCount(), 5050, 50);
    game.SaveScreen("log_options");
    EXPECT_EQ(game.Running().WarningCount(), 1);
}

}  // namespace
}  // namespace tools
