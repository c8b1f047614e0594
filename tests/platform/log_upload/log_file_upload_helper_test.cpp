/*
 * Writes log dumps into a temporary data folder and uploads them to the test log server. One
 * TestLog object acts as address data, storage and writer, so a test steers the helper by changing
 * its fields. Starting and stopping the log leaves a dump on disk; DispatchLog then sends the
 * dumps and reports through two callbacks, whose calls the fixture collects. Clock steps matter
 * because a dump's name holds its time to the second.
 */
#include "platform/log_upload/log_file_upload_helper.h"

#include "backend/services/log_dump_service.h"
#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"
#include "platform/http/service_address.h"
#include "support/platform_fixture.h"

#include <nlohmann/json.hpp>

namespace platform {
namespace {

using namespace std::chrono_literals;
using engine::HttpResult;
using testing::ElementsAre;
using testing::IsEmpty;

struct TestLog final : IAddressData, LogStorageBase, LogWriterBase {
    std::string GetURL() const override { return ServiceUrl("logdumps", "/upload"); }
    std::string GetRepoId() const override { return "com.example.blast"; }
    std::string GetOstraneId() const override { return userId; }
    Paths SelectLogFiles(Paths all) override { return all; }
    bool IsValid() const override { return isAllowed; }
    void StartToWrite() override { ++starts; }
    void StopWriting() override {}
    // Hands the lines over once and leaves the list empty, so a second request for data doesn't
    // repeat them.
    std::optional<std::vector<std::string>> GetTargetLogData() override { return std::exchange(lines, {}); }

    std::string userId = "u7";
    bool isAllowed = true;
    int starts = 0;
    std::vector<std::string> lines;
};

class LogFileUploadHelperTest : public PlatformTest {
protected:
    // `folderBefore` is initialised before this body runs, so it still holds the real data folder,
    // which the destructor puts back.
    LogFileUploadHelperTest() { engine::SetDataFolder(folder.Path()); }
    ~LogFileUploadHelperTest() override { engine::SetDataFolder(folderBefore); }

    void WriteDump() {
        helper.StartLogging();
        helper.StopLogging();
    }
    // Returns names in the order the helper lists them, oldest first, as the tests on trimming
    // rely on.
    std::vector<std::string> DumpNames() const {
        std::vector<std::string> names;
        for (const auto& dump : helper.GetAllLogFilePaths())
            names.push_back(dump.path().filename());
        return names;
    }
    // The second of running lets a normal upload finish. Results add up over several calls within
    // a test.
    void Upload() {
        helper.DispatchLog([this](HttpResult result) { results.push_back(result); },
                           [this](const std::string& error) { errors.push_back(error); });
        loop.RunFor(1);
    }

    std::filesystem::path folderBefore = engine::DataFolder();
    engine::TemporaryFolder folder;
    std::shared_ptr<TestLog> log = std::make_shared<TestLog>();
    LogFileUploadHelper helper{log, log, log};
    std::vector<HttpResult> results;
    std::vector<std::string> errors;
};

TEST_F(LogFileUploadHelperTest, ItWaitsUntilItIsAllowedAndDoesNothingBefore) {
    log->isAllowed = false;
    // StopLogging also ends a start that is still waiting for permission. Otherwise the log would
    // begin by itself during the 6 s below.
    WriteDump();
    Upload();
    log->isAllowed = true;
    loop.RunFor(6);
    EXPECT_FALSE(helper.IsLogging());
    EXPECT_THAT(DumpNames(), IsEmpty());
    EXPECT_THAT(results, IsEmpty());

    log->isAllowed = false;
    helper.StartLogging();
    log->isAllowed = true;
    // A start is already waiting, so this call neither begins at once nor adds a second wait:
    // nothing runs after 4.9 s, and by 10.9 s StartToWrite has been called exactly once.
    helper.StartLogging();
    loop.RunFor(4.9);
    EXPECT_FALSE(helper.IsLogging());
    loop.RunFor(6);
    EXPECT_EQ(log->starts, 1);
}

TEST_F(LogFileUploadHelperTest, TheNewestThirtyStayAndOtherFilesAreLeftAlone) {
    time.SetTimeZone("Asia/Seoul");
    const auto notes = LogStorageBase::LogDirPath() / "a.txt";
    ASSERT_FALSE(engine::ReplaceFile(notes, "mine"));
    time.Advance(12h);
    // In Seoul the dumps run from 09:00 to 19:00 in 31 steps of 20 min. The limit of 30 drops the
    // 09:00 one, so 09:20 is the oldest left. No upload takes part, so writing a dump trims too.
    for (int i = 0; i < 31; ++i) {
        WriteDump();
        time.Advance(20min);
    }
    ASSERT_EQ(DumpNames().size(), 30);
    EXPECT_EQ(DumpNames().front(), "com.example.blast_u7_20250302092000+09.zip");
    EXPECT_EQ(DumpNames().back(), "com.example.blast_u7_20250302190000+09.zip");
    helper.ClearAllLogFiles();
    EXPECT_THAT(DumpNames(), IsEmpty());
    // Clearing goes by what is a dump, not by folder, so a foreign file in the same folder
    // survives.
    EXPECT_TRUE(std::filesystem::exists(notes));
}

TEST_F(LogFileUploadHelperTest, TheServerGetsTheLinesWhateverTheUserIdHolds) {
    // Lines that could get lost or confused on the way: an empty one, one ending in a carriage
    // return, and one shaped like the end mark of a multipart body.
    const std::vector<std::string> lines{"first", "", "둘째 🎁\r", "--last--"};
    log->userId = "/../\"a_b\r\n";
    helper.StartLogging();
    log->lines = lines;
    // Dispatching while the log runs takes in the pending lines and keeps logging on afterwards.
    Upload();
    EXPECT_THAT(results, ElementsAre(HttpResult::Success));
    EXPECT_THAT(errors, IsEmpty());
    EXPECT_TRUE(helper.IsLogging());
    const backend::Json dump = servers.Get<backend::LogDumpService>().State().at("dumps").at(0);
    EXPECT_EQ(dump.at("lines"), lines);
    // Slashes, quotes, line ends and the underscore become hyphens, while dots stay. The
    // underscore has to go because it separates the parts of a dump's name.
    EXPECT_EQ(dump.at("username"), "-..--a-b--");
    EXPECT_THAT(DumpNames(), ElementsAre(dump.at("name").get<std::string>()));
}

TEST_F(LogFileUploadHelperTest, OnlyAnUploadThatSucceedsTrims) {
    WriteDump();
    // Without this second both dumps would get the same name.
    time.Advance(1s);
    WriteDump();
    // The limit is lowered only after both dumps exist, as writing would already have trimmed
    // them.
    helper.SetMaxFileCount(1);
    servers.SetFault("logdumps", {.status = 500});
    Upload();
    // A failed dump doesn't stop the next one: both are tried, and each reports a result and an
    // error. Both also stay on disk for a later attempt.
    EXPECT_THAT(results, ElementsAre(HttpResult::ProtocolError, HttpResult::ProtocolError));
    EXPECT_EQ(errors.size(), 2);
    EXPECT_EQ(DumpNames().size(), 2);
    servers.ClearFaults();
    Upload();
    EXPECT_EQ(DumpNames().size(), 1);
}

TEST_F(LogFileUploadHelperTest, ASlowLineIsGivenItsTime) {
    WriteDump();
    servers.SetFault("logdumps", {.delay = 120});
    Upload();
    // Together with the second inside Upload this makes 121 s, just past the delay of 120 s, so
    // the upload's limit must be longer than that.
    loop.RunFor(120);
    EXPECT_THAT(results, ElementsAre(HttpResult::Success));
}

}  // namespace
}  // namespace platform
