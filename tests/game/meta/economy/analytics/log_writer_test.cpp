/*
 * Checks that LogWriter gathers the Debugger's log event and the engine console between start and
 * stop, and that reading hands the entries over newest first and empties it. The storages' choice
 * of file names is checked on its own.
 */
#include "game/meta/economy/analytics/log_writer.h"

#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/analytics/log_storages.h"
#include "support/platform_fixture.h"

#include <thread>

namespace game {
namespace {

using foundation::Debugger;
using foundation::LogLevel;
using testing::ElementsAre;
using testing::IsEmpty;

using LogWriterTest = platform::PlatformTest;

TEST_F(LogWriterTest, ItKeepsBothSourcesOnceNewestFirstWhileItIsStarted) {
    LogWriter writer;
    writer.StartToWrite();
    writer.StartToWrite();
    Debugger::OnSendAllowedLog().Call(LogLevel::Warning, "w");
    // The join lets this entry arrive before writing stops, which also fixes the order.
    std::thread([] { engine::Console::Write(engine::ConsoleEntry::Warning, "from afar"); }).join();
    writer.StopWriting();
    Debugger::OnSendAllowedLog().Call(LogLevel::Error, "too late");

    EXPECT_THAT(writer.ReadToArrayAndFlush(), ElementsAre("Warning | from afar\n", "Warning | w"));
    EXPECT_THAT(writer.ReadToArrayAndFlush(), IsEmpty());
}

TEST_F(LogWriterTest, AFullStoreLosesItsOldestEntry) {
    LogWriter writer;
    writer.StartToWrite();
    // The bound is inclusive, so 100,001 entries go in, "0" to "100000"; "0" falls out and "1" is
    // the oldest left.
    for (size_t i = 0; i <= LogWriter::maxEntries; ++i)
        Debugger::OnSendAllowedLog().Call(LogLevel::Error, std::to_string(i));
    const std::vector<std::string> entries = writer.ReadToArrayAndFlush();
    ASSERT_EQ(entries.size(), 100'000u);
    EXPECT_EQ(entries.back(), "Error | 1");
}

TEST_F(LogWriterTest, TheStoragesChooseTheGreatestNames) {
    // In byte order "A_4" would come last, so case must not count.
    const LogStorage::Paths names{"a_2", "A_4", "a_1", "a_3"};
    EXPECT_THAT(LogStorage().SelectLogFiles(names), ElementsAre("A_4", "a_3"));
    EXPECT_THAT(UploadTestStorage().SelectLogFiles(names), ElementsAre("a_3", "a_2", "a_1"));
    EXPECT_THAT(UploadTestStorage().SelectLogFiles({"a"}), ElementsAre("a"));
    EXPECT_THAT(LogStorage().SelectLogFiles({}), IsEmpty());
}

}  // namespace
}  // namespace game
