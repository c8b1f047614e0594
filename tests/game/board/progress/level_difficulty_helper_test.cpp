/*
 * Checks how the difficulty of a level is looked up in the table of the player's data set, with
 * the master table behind it, and what bonus follows from it. The asset loader reads from a map,
 * so a test ships a table by filling in an entry. Table keys count levels from one while the
 * methods count from zero: the key "1" is level 0.
 */
#include "game/board/progress/level_difficulty_helper.h"

#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_download_helper.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class LevelDifficultyHelperTest : public testing::Test {
protected:
    LevelDifficultyHelperTest() {
        // The map is searched when a bundle is asked for, so a table may still be changed after
        // this. An absent entry reads as a missing asset.
        LevelDownloadHelper::SetAssetLoader([this](const std::string& bundle, const std::string&) {
            return tables.contains(bundle) ? std::optional(tables[bundle]) : std::nullopt;
        });
    }

    void Ship(std::string_view table) { tables["dataset/master"] = table; }

    std::map<std::string, std::string> tables;
    foundation::SingletonsEnd singletonsEnd;
};

TEST_F(LevelDifficultyHelperTest, MasterSpeaksWhereTheSetIsSilentOrDamaged) {
    const engine::Preferences preferences;
    DataSetManager::SetPlayer({});
    DataSetManager::SetManualPostfix("B2");
    Ship(R"({"1": 1, "2": 1})");
    tables["dataset/b2"] = R"({"2": 2})";
    // The set's table has no "1", so master's answer holds. For "2" both speak, and the set's 2
    // wins over master's 1.
    EXPECT_EQ(LevelDifficultyHelper().GetLevelDifficulty(0), Difficulty::HARD);
    EXPECT_EQ(LevelDifficultyHelper().GetLevelDifficulty(1), Difficulty::SUPER_HARD);

    // With the table damaged, "2" falls back to master's 1. A new helper is made for each
    // question, so that it meets the table as it is now.
    tables["dataset/b2"] = "{";
    EXPECT_EQ(LevelDifficultyHelper().GetLevelDifficulty(1), Difficulty::HARD);
}

TEST_F(LevelDifficultyHelperTest, HarderLevelsPayMore) {
    Ship(R"({"1": 1, "3": 2})");
    LevelDifficultyHelper helper;

    EXPECT_EQ(helper.GetBonusCountByLevelDifficulty(0), 100);
    // Level 1 has the key "2", which the table leaves out, so it pays as a normal level.
    EXPECT_EQ(helper.GetBonusCountByLevelDifficulty(1), 20);
    EXPECT_EQ(helper.GetBonusCountByLevelDifficulty(2), 200);
}

TEST_F(LevelDifficultyHelperTest, WrongTableIsReportedAndLeavesAllLevelsNormal) {
    const std::vector<std::pair<std::string, std::string>> cases{{R"({"1": 1, "2": 3})", R"("2": 3)"},
                                                                 {R"({"1": 1.5})", R"("1": 1.5)"},
                                                                 {R"({"1": "hard"})", R"("1": "hard")"},
                                                                 {R"({"1": 1, "two": 1})", R"("two": 1)"},
                                                                 {"[1, 1]", "by level"}};
    for (const auto& [table, named] : cases) {
        std::string reported;
        const engine::Subscription console =
            engine::Console::Listen([&](engine::ConsoleEntry, std::string_view text) { reported += text; });
        Ship(table);

        // In the first and the fourth case the entry for "1" is sound, and still level 0 is
        // normal: one wrong entry discards the whole table.
        EXPECT_EQ(LevelDifficultyHelper().GetLevelDifficulty(0), Difficulty::NORMAL) << table;
        EXPECT_THAT(reported, testing::HasSubstr(named));
    }
}

}  // namespace
}  // namespace game
