// The small programs beside the game, each as a process of its own.

#include "engine/core/files.h"
#include "game/meta/economy/wallet/wallet.h"
#include "support/command.h"
#include "support/driven_game.h"
#include "support/folders.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace program {
namespace {

using testing::ContainsRegex;
using testing::HasSubstr;

// Commands run inside the test's own temporary folder, so relative names such as "backend" and
// "cut" lie there and one test finds nothing of another's.
class CommandsTest : public testing::Test {
protected:
    // For commands that must succeed. A failure is recorded with the command's output, and the
    // output is still returned, so the caller's own check runs too.
    std::string Run(const std::string& line, const std::string& input = "") const {
        const CommandResult result = RunCommand(folder.Path(), line, input);
        EXPECT_EQ(result.status, 0) << line << "\n" << result.output;
        return result.output;
    }

    const TemporaryFolder folder;
    // In single quotes because the line goes through a shell, where a space in the path would
    // split it.
    const std::string firstLevel = fmt::format("'{}'", (SourceFolder() / "assets/levels/1.txt").string());
};

TEST_F(CommandsTest, ADesignerTriesALevelAndHasItMeasured) {
    // The input allows five moves and the one tap uses one, which leaves 4.
    EXPECT_THAT(Run("board_run --seed 3 " + firstLevel, "moves 5\ntap 0 0\n"), HasSubstr(R"("moves":4)"));
    // The same three plays are measured with 99 moves, where all are won, and with a single move,
    // where none is.
    EXPECT_THAT(Run("level_stats --plays 3 --skill hint --moves 99 " + firstLevel),
                ContainsRegex("99 +100.0%"));
    EXPECT_THAT(Run("level_stats --plays 3 --skill hint --moves 1 " + firstLevel), ContainsRegex("1 +0.0%"));
}

TEST_F(CommandsTest, TheOperatorsGiftReachesThePlayer) {
    const std::vector<std::string> start{"--data", folder.Path(), "--road", "Player", "--cleared", "3"};
    // The first game creates the account. It is a temporary that ends with this statement, so no
    // game is running while the operator sends the gift.
    DrivenGame(start).Wait(3);
    Run("control_center backend gift player-1 coin 500 Sorry 'For the outage'");
    // Called directly because Run would count the expected status of 1 as a failure.
    const CommandResult toNobody =
        RunCommand(folder.Path(), "control_center backend gift player-99 coin 500");
    EXPECT_EQ(toNobody.status, 1);
    EXPECT_THAT(toNobody.output, HasSubstr("no account \"player-99\""));

    DrivenGame game(start);
    game.Wait(3);
    EXPECT_TRUE(game.Look().Shows("Sorry"));
    game.Press("OK");
    game.Wait(3);
    // The 500 of the gift come on top of 1000 the player already had.
    EXPECT_EQ(game::Wallet::GetItemCount(game::ItemId::Coin), 1500);
}

TEST_F(CommandsTest, OnlyASoundBundleIsPublished) {
    const auto bundle = BuildFolder() / "assets/AssetBundle/Android/dataset/master";
    // Keeps only the first 9999 bytes, which makes a bundle that is cut short.
    const std::string cut = fmt::format("head -c 9999 '{}' >cut", bundle.string());
    EXPECT_EQ(RunCommand(folder.Path(), cut + "; publish_bundle backend cut levels 2 1.0.0").status, 1);
    // The refusal comes before anything is written: not even the database exists.
    EXPECT_FALSE(std::filesystem::exists(folder.Path() / "backend/database.json"));

    Run(fmt::format("publish_bundle backend '{}' levels 2 1.0.0", bundle.string()));
    EXPECT_THAT(engine::ReadFile(folder.Path() / "backend/database.json").value(), HasSubstr("levels"));
}

TEST_F(CommandsTest, TheBackEndAloneAnswersUntilItIsEnded) {
    // The server picks a free port, so the script takes the port and the token from the seventh
    // words of the first two lines it prints. Reading from the pipe blocks until they are there,
    // so no sleep is needed. The Python part sends a new time with the token as proof, then asks
    // for it, going around any proxy. The last wait passes on the server's own status, so Run also
    // demands that it ends with 0 when told to stop.
    const std::string answer = Run(R"sh(
        mkfifo said; backend_server 0 kept >said & server=$!
        { read -r _ _ _ _ _ _ port; read -r _ _ _ _ _ _ token _; } <said
        /usr/bin/python3 -c "from base64 import *; from urllib.request import *
ask, proof = build_opener(ProxyHandler({})).open, 'Basic ' + b64encode(b'$token').decode()
order = lambda text=None: ask(Request('http://127.0.0.1:$port/clock', text, {'Authorization': proof}))
order(b'2031-05-06T07:08:09')
print(order().read())"
        kill $server; wait $server)sh");
    EXPECT_THAT(answer, HasSubstr("2031-05-06"));
}

TEST_F(CommandsTest, WrongWordsAreExplainedAndFail) {
    // Status 2 means the line itself is malformed and is answered with the usage; status 1 means
    // it was understood but can't be carried out. So "plenty" coins give 2, while -500, which is a
    // number, gives 1.
    const struct {
        const char *line, *said;
        int status;
    } cases[]{{"board_run", "usage: board_run", 2},
              {"board_run missing.txt", "missing.txt", 1},
              {"level_stats --plays many x", "usage: level_stats", 2},
              {"level_stats missing.txt", "missing.txt", 1},
              {"control_center backend gift player-1 coin plenty", "--operator FOLDER gift", 2},
              {"control_center backend gift player-1 premiumpassbundle 3 shop", "send two at most", 1},
              {"control_center backend message Sorry Late piggybank 1 shop", "send him coins", 1},
              {"control_center backend gift player-1 coins 500", "no item \"coins\"", 1},
              {"control_center backend gift player-1 coin -500", "Send 1 or more", 1},
              {"control_center backend message Sorry Late coin 1 shop", "no shop item \"coin\"", 1},
              {"control_center backend message Sorry Late coin 1 stop", "--operator FOLDER gift", 2},
              {"publish_bundle backend x levels 0 1.0.0", "usage: publish_bundle", 2},
              {"backend_server 99999", "--serve PORT", 2},
              {"backend_server 0 /proc/nowhere", "can't write to /proc/nowhere", 1}};
    // The checks don't stop the loop, so one run reports every case that fails.
    for (const auto& [line, said, status] : cases) {
        const CommandResult result = RunCommand(folder.Path(), line);
        EXPECT_EQ(result.status, status) << line;
        EXPECT_THAT(result.output, HasSubstr(said)) << line;
    }
}

}  // namespace
}  // namespace program
