#include "game/board/progress/level_difficulty_helper.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class LevelDifficultyHelperTest : public testing::Test {
protected:
    LevelDifficultyHelperTest() {
        std::filesystem::create_directory(folder.Path() / "tables");
        engine::Resources::SetRoot(folder.Path());
    }
    ~LevelDifficultyHelperTest() override { engine::Resources::SetRoot({}); }

    void Ship(std::string_view table) {
        ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "tables/LevelsDifficulty.json", table));
    }

    TemporaryFolder folder;
};

TEST_F(LevelDifficultyHelperTest, HarderLevelsPayMore) {
    Ship(R"({"1": 1, "3": 2})");
    const LevelDifficultyHelper helper;

    EXPECT_EQ(helper.GetBonusCountByLevelDifficulty(0), 100);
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

        EXPECT_EQ(LevelDifficultyHelper().GetLevelDifficulty(0), Difficulty::NORMAL) << table;
        EXPECT_THAT(reported, testing::HasSubstr(named));
    }
}

}  // namespace
}  // namespace game
