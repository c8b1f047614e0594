/*
 * Sends a running game to the background and then reads what each analytics service received: the
 * event log from the back end's requests and its file, the other two from text files in the data
 * folder.
 */
#include "backend/backend.h"
#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "engine/device/desktop/desktop_phone.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace program {
namespace {

TEST(GameAnalyticsTest, ATesterReadsWhatEachOfTheThreeServicesReceived) {
    DrivenGame game({"--campaign", "spring", "--device-clock", "-1d"});
    Program& running = game.Running();
    running.Loop().RunFor(3);
    running.Phone().ToggleBackground();
    // Gives the session event time to go out; it is then the last request in the list.
    running.Loop().RunFor(1);

    const backend::Request session = running.Servers().Requests("eventlog").back();
    EXPECT_EQ(session.Query("event"), "session");
    EXPECT_EQ(session.Query("c"), "spring");
    EXPECT_EQ(session.Query("logdate").substr(0, 10), "2026-12-26");
    // A missing file reads as empty text, so the matchers below fail with a message.
    const auto received = [](const char* file) {
        return engine::ReadFile(engine::DataFolder() / file).value_or("");
    };
    EXPECT_THAT(received("backend/eventlog.json"), testing::HasSubstr("devicetoken"));
    EXPECT_THAT(received("analytics.txt"), testing::HasSubstr("\nAEO_SESS {\"v1\":\"1\"}\n"));
    EXPECT_THAT(received("attribution.txt"), testing::StartsWith("AEO_SESS_1 {\"v1\":\"1\","));
    EXPECT_EQ(running.WarningCount(), 0);
}

}  // namespace
}  // namespace program
