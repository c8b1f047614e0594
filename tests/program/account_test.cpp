/*
 * Drives the account page through sign-ins, restarts, a ban and an outage. Each start and each
 * press also collects the passwords and tokens in force, while a listener gathers the whole log.
 * One test looks for the account's id where it should appear; the other searches the log and the
 * files for the collected secrets, where they must not.
 */
#include "backend/backend.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"
#include "engine/device/desktop/desktop_phone.h"
#include "foundation/diagnostics/tallyfern_light.h"
#include "platform/account/ostrane_helper.h"
#include "platform/common_db/common_db_prefs.h"
#include "platform/help/help.h"
#include "support/driven_game.h"

#include <set>

#include <gmock/gmock.h>

namespace program {
namespace {

using platform::OstraneHelper;

// The phone and the back end stay from one start to the next; all logs are on, and kept.
class AccountGameTest : public testing::Test {
protected:
    // Ends the running game, if there is one, and starts another on the same data folder, so the
    // new game meets what the old one left there.
    void Start() {
        game.reset();
        game.emplace(std::vector<std::string>{"--gallery", "Account", "--log", "--data", folder.Path()});
        game->Wait(1);
        NoteSecrets();
    }
    // Secrets are noted after every single press, because the next press may replace a token that
    // has already been in use.
    void Press(std::initializer_list<const char*> labels) {
        for (const char* label : labels) {
            game->Press(label);
            game->Wait(1);
            NoteSecrets();
        }
    }
    // Needs a game that is running and an account that is present. The set keeps old values beside
    // new ones. The empty string is taken out because it is found in every text and would fail
    // every search.
    void NoteSecrets() {
        secrets.insert({OstraneHelper::AccessToken().Reveal(),
                        OstraneHelper::Info().value().password.Reveal(),
                        game->Running().Phone().socialLogin.latestToken.Reveal()});
        secrets.erase("");
    }

    engine::TemporaryFolder folder;
    std::string log;
    std::mutex logMutex;
    // Declared after the log and its mutex, so it is destroyed before them and its callback can't
    // outlive what it writes to. The game comes last and goes first, so its closing lines are
    // still heard.
    engine::Subscription listening =
        engine::Console::Listen([this](engine::ConsoleEntry, std::string_view text) {
            const std::lock_guard lock(logMutex);
            log += text;
        });
    std::set<std::string> secrets;
    std::optional<DrivenGame> game;
};

TEST_F(AccountGameTest, TheLogsAndTheHelpDeskNameThePlayerByHisAccount) {
    Start();
    EXPECT_TRUE(game->Look().Shows("player-1: Connected"));
    foundation::TallyfernLight::SendCriticalLog({"the oven is cold"});
    game->Wait(1);
    const auto events = game->Running().Servers().Requests("eventlog");
    const auto critical =
        std::ranges::find(events, "critical", [](const auto& event) { return event.Query("event"); });
    // Stops the test here, since the end iterator must not be dereferenced below.
    ASSERT_NE(critical, events.end());
    EXPECT_EQ(critical->Query("ostrane_id"), "player-1");

    platform::Help::ShowHelp();
    game->Wait(1);
    EXPECT_THAT(game->Running().Phone().helpDesk.Metadata(),
                testing::Contains(testing::Pair("ostrane_user_id", "player-1")));
}

TEST_F(AccountGameTest, NoFlowLeavesASecretInALogOrAFile) {
    Start();
    Press({"Facebook"});
    game->SaveScreen("account_sign_in");
    Press({"Anna Baker", "Friends"});
    game->SaveScreen("account_page");
    platform::common_db::CommonDBPrefs::SetInt("cakes", 1);
    platform::common_db::CommonDBPrefs::Save();
    Start();
    Press({"Sign out"});

    // A new install meets the first one's account, and first some replies that hold its password.
    const std::string leak =
        R"({"userId":"player-1","password":)" + OstraneHelper::Info()->password.Reveal() + "}";
    // Must come after the leak is composed, which reads the password of the account that this
    // wipes from the phone.
    engine::Preferences::Current().DeleteAll();
    Start();
    Press({"Facebook", "Anna Baker"});
    // The gallery has no page on which to choose between the two, so the sign-in gives up.
    game->Wait(16);
    Press({"Sign out"});
    Press({"Google", "Ben Miller", "Unlink", "Google", "Ben Miller"});
    // Both a status of 0 and one of 500 carry the password in their body. Each fault holds for one
    // request, so each press meets its own.
    for (const int status : {0, 500}) {
        game->Running().Servers().SetFault("ostrane", {.status = status, .body = leak, .times = 1});
        Press({"Google"});
    }
    Press({"Ban", "Expire token", "Unlink"});
    Start();
    game->SaveScreen("account_banned");
    Press({"Quit Game"});
    Start();
    Press({"Delete"});
    Start();
    Press({"Quit Game"});
    Start();
    Press({"Outage", "Delete", "Connect"});
    game->SaveScreen("account_outage");
    // The game ends before the search, so that what it writes on closing is searched too.
    game.reset();

    // These three keep the search from passing for want of anything to find: enough secrets, a log
    // with account lines in it, and crash reports on disk.
    ASSERT_GE(secrets.size(), 10u);
    ASSERT_THAT(log, testing::HasSubstr("OstraneHelper :: social linked userId : player-1"));
    ASSERT_FALSE(is_empty(folder.Path() / "crash_reports"));
    for (const std::string& secret : secrets) {
        // Positions are compared, not texts, so a failure doesn't print the secret.
        EXPECT_EQ(log.find(secret), log.npos);
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder.Path())) {
            if (file.is_regular_file())
                EXPECT_EQ(engine::ReadFile(file).value().find(secret), log.npos) << file;
        }
    }
}

}  // namespace
}  // namespace program
