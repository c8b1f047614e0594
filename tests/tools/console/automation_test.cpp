/*
 * Drives whole games by text commands through the automation bridge and judges them by their
 * answers and state. The first game signs in with 4 levels cleared and leaves the server's data in
 * its folder. The second starts from a copy of that data with only 2 levels cleared, runs the same
 * script and must end with the server's progress.
 */
#include "engine/device/desktop/desktop_phone.h"
#include "game/board/progress/player_info.h"
#include "program/drive/script.h"
#include "support/driven_game.h"
#include "support/folders.h"
#include "tools/automation/automation_bridge.h"
#include "tools/automation/datasync_test_helper.h"

#include <cstdlib>
#include <sstream>

#include <gmock/gmock.h>

namespace tools {
namespace {

using testing::HasSubstr;
using testing::Not;

std::string AnswersThroughBridge(program::DrivenGame& game, const std::string& script) {
    std::istringstream commands(script);
    std::ostringstream answers;
    program::FollowScript(game.Running(), commands, answers, CallEntryPoint);
    return answers.str();
}

TEST(Automation, AScriptSignsInAndEndsWithTheServersData) {
    const std::string signIn =
        "wait 1\ncall SetDummyDataConflictResolver\ncall SocialLoginFacebook\nwait 0.2\n"
        "call SendToken\nwait 1\nwait 1\ncall ConnectImprintaOnFacebook\nwait 1\nwait 1";
    // Set before either game signs in. The second game's latest token is checked for this
    // beginning.
    setenv(DatasyncTestHelper::tokenVariable, "token1", 1);
    const TemporaryFolder first, second;
    {
        // The block ends this game before its folder is copied.
        program::DrivenGame game({"--cleared", "4", "--data", first.Path()});
        // SendToken is a real command but comes before the sign-in. The others have an unknown
        // name, no name, and a word too many.
        for (const char* wrong : {"call SendToken", "call Jump", "call", "call Idle twice"})
            EXPECT_THAT(AnswersThroughBridge(game, wrong), testing::StartsWith(R"({"error":)")) << wrong;
        EXPECT_THAT(AnswersThroughBridge(game, "call IsSocialLoggedIn"), HasSubstr(R"("result":false)"));
        EXPECT_THAT(AnswersThroughBridge(game, signIn), Not(HasSubstr("error")));
    }
    // Only the server's side is copied, so nothing else from the first game's folder reaches the
    // second.
    std::filesystem::copy(first.Path() / "backend", second.Path() / "backend",
                          std::filesystem::copy_options::recursive);

    program::DrivenGame game({"--cleared", "2", "--data", second.Path(), "--seed", "8"});
    EXPECT_THAT(AnswersThroughBridge(game, signIn), Not(testing::ContainsRegex("error|Conflict|DataSync")));
    EXPECT_THAT(AnswersThroughBridge(game, "call IsSocialLoggedIn"), HasSubstr(R"("result":true)"));
    // The server's 4 has replaced the 2 this game began with.
    EXPECT_EQ(game::PlayerInfo::HighestClearedLevelIndex(), 4);
    EXPECT_THAT(game.Running().Phone().socialLogin.latestToken.Reveal(), testing::StartsWith("token1."));
    EXPECT_THAT(game.Look().popups, testing::IsEmpty());
}

}  // namespace
}  // namespace tools
