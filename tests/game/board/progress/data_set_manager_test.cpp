/*
 * Checks which data set a player gets from the shipped list, and what of that outlives a restart.
 * Ship writes the list into a temporary folder and Restart then makes the manager start anew, so a
 * list has to be shipped before the restart that should see it. The preferences live as long as
 * the test, which makes them the memory between two restarts.
 */
#include "game/board/progress/data_set_manager.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton.h"
#include "support/folders.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

class DataSetManagerTest : public testing::Test {
protected:
    enum Player { Fresh, Updated };

    DataSetManagerTest() {
        std::filesystem::create_directory(folder.Path() / "tables");
        engine::Resources::SetRoot(folder.Path());
    }
    // The root is global. It is cleared here, before the members and with them the folder are
    // destroyed.
    ~DataSetManagerTest() override { engine::Resources::SetRoot({}); }

    void Ship(std::string_view list) {
        // The call returns an error, so false means that the file was written.
        ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "tables/datasetmanager.json", list));
    }
    // B alone is no level set. The flags are pasted in behind the array, so they must begin with a
    // comma.
    void Ship(int a, int b, int master, std::string_view flags = "") {
        Ship(fmt::format(R"({{"dataSets": [{{"postfix": "A", "portion": {}, "isLevelSet": true}},
            {{"postfix": "B", "portion": {}}}, {{"postfix": "MASTER", "portion": {}, "isLevelSet": true}}]{}}})",
                         a, b, master, flags));
    }
    // Dropping the singletons stands for the end of the program: nothing but the files and the
    // preferences carries over to the next GetPostfix.
    std::string Restart(Player player = Fresh, const std::string& device = "phone") {
        foundation::Singletons::Reset();
        DataSetManager::SetPlayer({device, player == Updated, [this](std::string given) { prefix = given; }});
        return DataSetManager::GetPostfix();
    }

    TemporaryFolder folder;
    engine::Preferences preferences;
    std::string prefix;
    // Declared last and so destroyed first, while the preferences, the folder and the prefix still
    // exist.
    foundation::SingletonsEnd singletonsEnd;
};

TEST_F(DataSetManagerTest, DevicesShareOutByPortionAndKeepTheirSet) {
    Ship(75, 0, 25);
    std::map<std::string, int> players;
    for (int device = 0; device < 200; ++device) {
        // All 200 devices use the same preferences, so the set has to follow from the device. If
        // the stored set decided, they would all land where the first one did.
        const std::string set = Restart(Fresh, std::to_string(device));
        ASSERT_EQ(Restart(Fresh, std::to_string(device)), set);
        ASSERT_EQ(prefix, "." + set);
        ++players[set];
    }
    // 75 of 100 parts of 200 devices are 150; the 20 leaves room for an uneven spread.
    EXPECT_NEAR(players["A"], 150, 20);
    EXPECT_EQ(players["B"], 0);
}

TEST_F(DataSetManagerTest, WithoutPortionsItIsMasterAndNothingIsStored) {
    Ship(0, 0, 0);
    EXPECT_EQ(Restart(), "MASTER");
    EXPECT_FALSE(preferences.HasKey("DataSet_PreviousSet"));
}

TEST_F(DataSetManagerTest, TheListSaysWhatAnUpdateDoes) {
    const std::pair<const char*, const char*> cases[]{
        {"", "A"}, {R"(, "isNewUserOnly": true)", "B"}, {R"(, "willUpdateUserGoMaster": true)", "MASTER"}};
    for (const auto& [flags, set] : cases) {
        // The player begins in A, and then the whole portion goes to B. Without a flag an update
        // stays in A, the first flag lets it move to B and the second sends it to MASTER.
        Ship(1, 0, 0);
        ASSERT_EQ(Restart(), "A");
        Ship(0, 1, 0, flags);
        EXPECT_EQ(Restart(Updated), set);
        EXPECT_EQ(DataSetManager::GetPostfix(), set);
        // A second update must not move the player again.
        EXPECT_EQ(Restart(Updated), set);
    }
}

TEST_F(DataSetManagerTest, ATestersChoiceHoldsAsLongAsItIsListed) {
    struct Changes : IDataSetChanged {
        void OnDataSetChanged(const DataSet& set) override { heard.push_back(set.postfix); }
        std::vector<std::string> heard;
    } changes;
    Ship(0, 0, 1);
    Restart();
    DataSetManager::Subject().SubscribeSubjects(changes);
    // From MASTER the step wraps round to A. The next one passes over B, which is no level set,
    // and ends at MASTER.
    DataSetManager::ChangeToNextDataSet();
    DataSetManager::ChangeToNextDataSet(DataSetManager::Among::LevelSets);
    // A manual choice is not announced, and takes hold with the next restart.
    DataSetManager::SetManualPostfix("B");
    EXPECT_THAT(changes.heard, testing::ElementsAre("A", "MASTER"));
    EXPECT_EQ(Restart(), "B");

    Ship(R"({"dataSets": [{"postfix": "MASTER", "portion": 1}]})");
    EXPECT_EQ(Restart(), "MASTER");
    // The new list does not call MASTER a level set, yet it counts as one.
    EXPECT_TRUE(DataSetManager::GetCurrentSetInfo().isLevelSet);
    DataSetManager::SetManualPostfix("B");
    EXPECT_EQ(DataSetManager::ManualPostfix(), "");
}

TEST_F(DataSetManagerTest, AMissingOrDamagedListIsReportedAndLeavesMaster) {
    const std::pair<const char*, const char*> cases[]{
        {nullptr, "datasetmanager.json"},
        {"{", "parse error"},
        {R"({"dataSets": [{"postfix": "A", "portion": 1}]})", "no set MASTER"},
        {R"({"dataSets": [{"postfix": "MASTER"}, {"postfix": "MASTER"}]})", "listed twice"},
        {R"({"dataSets": [{"postfix": "A", "portion": -1}]})", "portion of A"}};
    for (const auto& [list, named] : cases) {
        std::string reported;
        const engine::Subscription console =
            engine::Console::Listen([&](engine::ConsoleEntry, std::string_view text) { reported += text; });
        // The case without a list must come first, since a later one would find the file of the
        // case before it.
        if (list) Ship(list);

        EXPECT_EQ(Restart(), "MASTER");
        EXPECT_THAT(reported, testing::HasSubstr(named));
    }
}

}  // namespace
}  // namespace game
