/*
 * Checks the fail and star counts of a level, which are views of one JSON record per level in the
 * preferences. Records are also kept in a pool, so a test that wants to see what was really stored
 * calls ClearPool before it reads again.
 */
#include "game/board/progress/level_counts.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/progress/user_level_data.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class LevelCountsTest : public testing::Test {
protected:
    // Reset on both sides, so that neither pooled records nor listeners pass from one test to the
    // next.
    LevelCountsTest() { foundation::Singletons::Reset(); }
    ~LevelCountsTest() override { foundation::Singletons::Reset(); }

    engine::Preferences preferences;
};

TEST_F(LevelCountsTest, AllThreeShareOneStoredRecord) {
    std::vector<std::pair<int, int>> told;
    const auto listening = FailCount::OnSetStraightFailCount().Add(
        [&](int level, int count) { told.emplace_back(level, count); });
    // Asking for a count must not create a record.
    EXPECT_EQ(FailCount::Get(12), 0);
    EXPECT_THAT(preferences.Keys(), testing::IsEmpty());
    FailCount::Add(12);
    BeforeClearFailCount::Add(12);
    BeforeClearFailCount::Add(12);
    StarCount::Set(12, 3);
    // Reset now has to read the record back, and must keep the stars and the FailCount of 2 when
    // it writes. That 2 comes from BeforeClearFailCount, which tells the listener nothing.
    UserLevelDataContainer::ClearPool();
    FailCount::Reset(12);
    EXPECT_EQ(preferences.GetString("USER_LEVEL_DATA_CONTEXT_KEY_12"),
              R"({"levelOneBasedIndex":12,"StarCount":3,"FailCount":2,"StraightFailCount":0})");
    EXPECT_THAT(told, testing::ElementsAre(std::pair(12, 1), std::pair(12, 0)));
}

TEST_F(LevelCountsTest, TheTotalBeginsWithTheFirstLevel) {
    PlayerInfo::SetHighestClearedLevelIndex(2);
    StarCount::Set(0, 3);
    StarCount::Set(1, 2);
    StarCount::Set(3, 1);
    // Levels 0 to 2 count: 3 + 2 + 0 = 5. The star of level 3 lies beyond the highest cleared
    // level.
    EXPECT_EQ(StarCount::CalculateTotal(), 5);
}

TEST_F(LevelCountsTest, ADamagedRecordHarmsNeitherItsLevelNorAnother) {
    StarCount::Set(0, 3);
    preferences.SetString(UserLevelData::GetKey(4), "{\"StarC");
    preferences.SetString(UserLevelData::GetKey(5), R"({"StarCount":1})");
    // The largest int: one more failure must not wrap round to a negative count.
    preferences.SetString(UserLevelData::GetKey(6), R"({"StraightFailCount":2147483647})");
    for (const int level : {4, 5, 6})
        FailCount::Add(level);
    EXPECT_GT(FailCount::Get(6), 0);
    UserLevelDataContainer::ClearPool();
    EXPECT_EQ(FailCount::Get(4), 1);
    // The unreadable text is kept under a second key before the new record takes its place.
    EXPECT_EQ(preferences.GetString(UserLevelData::GetKey(4) + "_DAMAGED"), "{\"StarC");
    EXPECT_EQ(FailCount::Get(5), 1);
    EXPECT_EQ(StarCount::Get(0), 3);
}

}  // namespace
}  // namespace game
