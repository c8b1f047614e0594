/*
 * Runs the players' build of the game as a separate process and checks that nothing of the
 * testers' tools can be reached in it. It is tried by keys and a profile that claims cheats, by
 * the symbols in its binary, and by the testers' arguments. Two of the tests first or also try a
 * program that does have the tools, so that a check that could find nothing would fail.
 */
#include "engine/core/preferences.h"
#include "program/drive/script.h"
#include "support/command.h"
#include "support/driven_game.h"
#include "support/folders.h"

#include <cstdlib>
#include <sstream>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace tools {
namespace {

// The program that goes to the stores, as a process of its own.
class PlayersProgramTest : public testing::Test {
protected:
    // Its exit status.
    int Run(const std::string& arguments, const std::string& script = "") {
        // The process starts in the temporary folder, so files named relative to it stay there.
        // Each run replaces the output of the one before.
        const CommandResult result =
            RunCommand(folder.Path(), "game --drive --size 90x160 " + arguments, script);
        output = result.output;
        return result.status;
    }

    const std::filesystem::path file = BuildFolder() / "game";
    const TemporaryFolder folder;
    std::string output;
};

TEST_F(PlayersProgramTest, HasNoToolsWhateverItsProfileSays) {
    // The cheat that leaves five moves, the list of keys, and the panel.
    const std::string tries = "key 9\nkey F1\nhold 1\n";
    const std::vector<std::string> signs{"5 moves left!", "게임속도 증가", "Tinkerdeck"};
    {
        // The same keys must bring up each sign in a testers' game; otherwise their absence below
        // would prove nothing.
        program::DrivenGame testers({"--level", "1", "--size", "90x160"});
        std::istringstream commands("wait 3\n" + tries);
        std::ostringstream answers;
        program::FollowScript(testers.Running(), commands, answers);
        for (const std::string& sign : signs)
            ASSERT_THAT(answers.str(), testing::HasSubstr(sign));
    }

    constexpr int cheatBit = 1 << 27;
    constexpr const char* levelKey = "Profile.userLv";
    const std::filesystem::path preferences = folder.Path() / "preferences";
    {
        engine::Preferences stored(preferences);
        // The level and the flag share one number: 134217728 for bit 27, plus level 5, gives
        // 134217733.
        stored.SetInt(levelKey, cheatBit | 5);
        stored.Save();
    }
    ASSERT_EQ(Run("--data .", "wait 10\n" + tries + "call Idle\n"), 0) << output;
    EXPECT_THAT(output, testing::HasSubstr(R"("page":"PlayPage")"));
    EXPECT_THAT(output, testing::HasSubstr(R"({"error":"\"call\" is none of)"));
    for (const std::string& sign : signs)
        EXPECT_THAT(output, testing::Not(testing::HasSubstr(sign)));
    // A cleared bit also proves that the process read this file and wrote it back.
    EXPECT_EQ(engine::Preferences(preferences).GetInt(levelKey) & cheatBit, 0) << "it has used another file";
}

// A script can't find what is there but hidden. In some builds the modules are shared libraries.
TEST_F(PlayersProgramTest, HoldsNoCodeOfTheTools) {
    const auto holdsTools = [](const std::filesystem::path& program) {
        // ldd and grep list the shared libraries under the build folder, and xargs hands them to
        // nm together with the program itself. _ZN5tools is how a mangled name in the namespace
        // tools begins. The status is that of the last grep, 0 if it found one.
        const std::string command =
            fmt::format("ldd '{0}' | grep -o '{1}/[^ ]*' | xargs nm -p '{0}' | grep _ZN5tools >/dev/null",
                        program.string(), BuildFolder().string());
        return std::system(command.c_str()) == 0;
    };
    EXPECT_TRUE(holdsTools(std::filesystem::read_symlink("/proc/self/exe")));
    EXPECT_FALSE(holdsTools(file));
}

TEST_F(PlayersProgramTest, TakesNoArgumentOfTheTesters) {
    // Each argument must end the program with status 2 and be named in its answer.
    for (const std::string argument : {"RunGroup=night", "LevelEditor", "--automation", "--dev"}) {
        EXPECT_EQ(Run(argument), 2) << argument;
        EXPECT_THAT(output, testing::HasSubstr(argument));
    }
}

}  // namespace
}  // namespace tools
