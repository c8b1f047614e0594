/*
 * Passes the level records in the build folder through both level formats and compares the results
 * byte for byte. A record is loaded into one board, written as JSON, loaded into a second board
 * and written as a record again. The same records are held against the difficulty table, and a
 * one-tile level written here goes from JSON to a record and back onto a board.
 */
#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/level/model/global_settings.h"
#include "engine/core/files.h"
#include "game/board/progress/level_difficulty_helper.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/folders.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {

using namespace board;

namespace {

class LevelFilesTest : public testing::Test {
protected:
    // The numbers of the levels that the build has made, with their records.
    static std::map<int, std::string> Shipped() {
        std::map<int, std::string> records;
        // The file's stem is the level number, and std::stoi throws on a stem that does not begin
        // with one.
        for (const auto& file : std::filesystem::directory_iterator(BuildFolder() / "assets/levels"))
            records[std::stoi(file.path().stem())] = engine::ReadFile(file.path()).value_or("");
        // Without this, an empty folder would let the loops over the levels pass with nothing
        // checked.
        EXPECT_FALSE(records.empty());
        return records;
    }

    std::shared_ptr<const CustomGameInitializer> game = std::make_shared<CustomGameInitializer>();
};

}  // namespace

TEST_F(LevelFilesTest, ShippedLevelsComeBackByteForByte) {
    for (const auto& [number, record] : Shipped()) {
        SCOPED_TRACE(number);
        StillBoard fromRecord(game);
        ASSERT_EQ(RecordSerializationManager::Load(fromRecord, record).message, "");
        EXPECT_TRUE(RecordSerializationManager::Save(fromRecord) == record);

        const std::string text = JsonSerializationManager::Save(fromRecord);
        StillBoard fromText(game);
        ASSERT_EQ(JsonSerializationManager::Load(fromText, text).message, "");
        EXPECT_TRUE(JsonSerializationManager::Save(fromText) == text);
        // Closes the circle: a value that JSON leaves out would be missing from both texts above,
        // and only this comparison with the first record would show it.
        EXPECT_TRUE(RecordSerializationManager::Save(fromText) == record);
    }
}

// The game reads the table, to know how hard a level is without loading it; designers mark the level.
TEST_F(LevelFilesTest, TheDifficultyTableAgreesWithTheLevels) {
    for (const auto& [number, record] : Shipped()) {
        StillBoard level(game);
        ASSERT_EQ(RecordSerializationManager::Load(level, record).message, "");
        const auto& marks = *static_cast<const DifficultyParameter*>(
            level.FindGlobalSetting(GlobalSettingIndex::DIFFICULTY)->GetParameter());
        // The higher mark wins, so a level marked both hard and veryHard counts as SUPER_HARD.
        const Difficulty marked = marks.veryHard ? Difficulty::SUPER_HARD
                                  : marks.hard   ? Difficulty::HARD
                                                 : Difficulty::NORMAL;
        // Files count from 1 and the table from 0, so level 1 is looked up at 0.
        EXPECT_EQ(LevelDifficultyHelper::Instance().GetLevelDifficulty(number - 1), marked) << number;
    }
}

TEST_F(LevelFilesTest, StarsOfAHugeGoalStillLoad) {
    StillBoard edited(game);
    const auto loaded = JsonSerializationManager::Load(edited, R"({
        "width": 1, "height": 1, "tiles": [{"entities": []}], "allowedMove": 5,
        "missions": [{"missionIndex": 1, "entityData": {"index": 1}, "extraParameter": "{\"Goal\": 10000000}"}],
        "globalSettings": [{"index": 3, "extraParameter": "{\"isAuto\": true}"}]})");
    ASSERT_EQ(loaded.message, "");

    StillBoard shipped(game);
    EXPECT_EQ(RecordSerializationManager::Load(shipped, RecordSerializationManager::Save(edited)).message,
              "");
}

}  // namespace game
