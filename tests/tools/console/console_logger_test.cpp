/*
 * Checks which lines the console logger keeps once its store is full, and what it records of lines
 * from other threads, from its own queries and in a player's build. Each line is a single letter
 * whose case tells errors from plain lines, so a whole store compares as a short string.
 */
#include "tools/console/console_logger.h"

#include "engine/core/build_kind.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/quiet_log.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

#include <thread>

#include <gmock/gmock.h>

namespace tools {
namespace {

using engine::Console, engine::ConsoleEntry;

class ConsoleLoggerTest : public testing::Test {
protected:
    ConsoleLoggerTest() {
        engine::SetBuildKind(engine::BuildKind::Tester);
        foundation::QorviLogger::OnRuntimeMethodLoad();
        foundation::QorviLogger::SetEnableLocalLog(false);
        ConsoleLogger::Activate();
    }
    // The build kind is global and would otherwise stay at Tester after the fixture.
    ~ConsoleLoggerTest() override { engine::SetBuildKind(engine::BuildKind::Player); }

    // A line for each letter; capitals are errors.
    static void Write(std::string_view letters) {
        for (const char letter : letters)
            Console::Write(std::isupper(letter) ? ConsoleEntry::Error : ConsoleEntry::Log, {&letter, 1});
    }
    // The logger lists the newest first, so putting each title in front turns the order round.
    static std::string OldestFirst() {
        std::string titles;
        for (const auto& info : ConsoleLogger::GetAllLogInfos())
            titles.insert(0, info->Title);
        return titles;
    }

    // Members exist before the constructor's body runs, so the loop is there when the logger is
    // activated.
    engine::FrameLoop loop{engine::MakeVirtualClock()};
    foundation::SingletonsEnd singletonsEnd;
    engine::QuietLog quietLog;
};

TEST_F(ConsoleLoggerTest, AFullStoreSparesItsOldestErrors) {
    // The error limit is how many of the oldest errors are spared. With 4 lines and 2 errors,
    // "ABCDe" spares A and B and drops C. With 2 lines and 5 errors, A and B fill the store and
    // the new C itself goes.
    const struct {
        int lines, errors;
        const char *written, *kept;
    } cases[]{{3, 2, "abcd", "bcd"}, {4, 3, "ABcdef", "ABef"}, {4, 2, "ABCDe", "ABDe"},
              {2, 5, "ABC", "AB"},   {2, 0, "Abc", "bc"},      {0, 2, "Ab", ""}};
    for (const auto& [lines, errors, written, kept] : cases) {
        ConsoleLogger::ClearAll();
        ConsoleLogger::SetMaxCount(lines);
        ConsoleLogger::SetMaxErrorCount(errors);
        Write(written);
        EXPECT_EQ(OldestFirst(), kept) << written;
    }

    // The last case left the store empty and the error limit at 2. A count of -1 drops nothing,
    // while 3 keeps both errors, B and E, and the newest plain line.
    ConsoleLogger::SetMaxCount(9);
    Write("aBcdEf");
    ConsoleLogger::SetMaxCount(-1);
    EXPECT_EQ(OldestFirst(), "aBcdEf");
    ConsoleLogger::SetMaxCount(3);
    EXPECT_EQ(OldestFirst(), "BEf");
}

TEST_F(ConsoleLoggerTest, TakesLinesOfOtherThreadsAndOfItsOwnQueriesButNoneOfAPlayer) {
    // Moves the frame count on, so that the 0 expected for the other thread's line differs from
    // the loop's own count.
    loop.RunFor(1);
    Write("a");
    std::jthread([] { Write("b"); }).join();
    // The filter writes a line for each of the two entries it sees. They don't join this result
    // but are in the store afterwards, hence "abcc" below.
    const auto infos = ConsoleLogger::QueryLogInfos([](const auto&) {
        Write("c");
        return true;
    });
    ASSERT_EQ(infos.size(), 2u);
    EXPECT_EQ(infos[0]->FrameCount, 0);
    EXPECT_THAT(infos[0]->StackTrace, testing::HasSubstr("Additional Exception On Read Elapsed Time"));
    EXPECT_EQ(infos[1]->FrameCount, loop.FrameCount());

    engine::SetBuildKind(engine::BuildKind::Player);
    Write("d");
    EXPECT_EQ(OldestFirst(), "abcc");
}

}  // namespace
}  // namespace tools
