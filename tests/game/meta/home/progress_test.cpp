/*
 * Checks what the home derives from the number of cleared levels: the level on offer, whether a
 * rating is asked for, and which features are open. Each test sets that number, asks the helper
 * and compares. The answers also depend on what earlier calls have stored, so the order of the
 * calls within a test matters.
 */
#include "engine/core/preferences.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/home/progress/rate_data.h"
#include "game/play/level_data_loader.h"
#include "support/driven_game.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(HomeProgressTest, OffersALevelThatExistsWhateverIsStored) {
    const program::DrivenGame game;
    const int count = LevelDataLoader::MaxLevel();
    const struct {
        int cleared, offered;
        // The number of cleared levels is also the index of the next one, held at count - 1. With
        // 100 levels, 99 cleared offers index 99, and 100 or 130 cleared still offer 99 but count
        // as all clear.
        bool isAllClear;
    } cases[] = {{0, 0, false},
                 {count - 1, count - 1, false},
                 {count, count - 1, true},
                 {count + 30, count - 1, true}};
    for (const auto& [cleared, offered, isAllClear] : cases) {
        PlayerInfo::SetHighestClearedLevelIndex(cleared);
        EXPECT_EQ(LevelInformer::LevelIndexToPlayThisTime(), offered) << cleared;
        EXPECT_EQ(LevelInformer::IsClearAllLevel(), isAllClear) << cleared;
    }
}

TEST(HomeProgressTest, AsksForARatingOnceInTwentyLevelsAndInAWeek) {
    program::DrivenGame game;
    const auto isDueWith = [](int cleared) {
        PlayerInfo::SetHighestClearedLevelIndex(cleared);
        return RateData::CanShowRatePopup();
    };
    // This call is not idle: it sets the plan that makes 40 the first due level, twenty further
    // on.
    EXPECT_FALSE(isDueWith(20)) << "it is only planned";
    EXPECT_FALSE(isDueWith(39));
    EXPECT_TRUE(isDueWith(40));

    RateData::SetShowRate();
    EXPECT_FALSE(isDueWith(60)) << "too soon";
    // One second more than a week. Now only the level count decides, so 59 is refused and 60
    // accepted, twenty after the request at 40.
    game.Away(7 * 24 * 3600 + 1);
    EXPECT_FALSE(isDueWith(59));
    EXPECT_TRUE(isDueWith(60));

    RateData::SetDidRateOrFeedback(true);
    EXPECT_FALSE(isDueWith(60));
}

TEST(HomeProgressTest, AFeatureThatWasOpenOnceStaysOpened) {
    const program::DrivenGame game;
    const auto isOpenedWith = [](int cleared) {
        PlayerInfo::SetHighestClearedLevelIndex(cleared);
        ContentsOpenHelper::CheckContentsOpened();
        return ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::PiggyBank);
    };
    EXPECT_FALSE(isOpenedWith(11));
    EXPECT_TRUE(isOpenedWith(12));
    // Falling back to three cleared levels does not close the feature, because its opening was
    // written to the preferences when twelve were reached.
    EXPECT_TRUE(isOpenedWith(3));
    EXPECT_EQ(engine::Preferences::Current().GetInt("HasContentsOpened_PiggyBank"), 1);
}

}  // namespace
}  // namespace game
