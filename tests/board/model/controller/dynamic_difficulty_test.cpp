/*
 * Checks how difficulty text is read and how failures make a level easier, the latter by taking a
 * controller through its load steps by hand.
 */
#include "board/model/controller/dynamic_difficulty.h"

#include "board/model/rules/configuration.h"
#include "support/plain_game.h"

#include <gtest/gtest.h>

namespace board {
namespace {

TEST(DynamicDifficultyTest, ReadsTextWithinItsBounds) {
    EXPECT_EQ(DynamicDifficulty::Parse("2"), DynamicDifficulty::NORMAL);
    EXPECT_EQ(DynamicDifficulty::Parse("-4"), DynamicDifficulty::MIN);
    EXPECT_EQ(DynamicDifficulty::Parse("5"), DynamicDifficulty::MAX);
    // Text counts only if the whole of it is an integer that fits; the last one is too large for
    // 32 bits.
    for (const char* text : {"", "easy", "2.5", "2 ", "99999999999"})
        EXPECT_EQ(DynamicDifficulty::Parse(text), std::nullopt) << text;
}

TEST(DynamicDifficultyTest, LevelGetsEasierAfterManyFailures) {
    const auto load = [](std::optional<int> failCount) {
        Configuration configuration = Configuration::CreateDefault();
        PlayGameController controller(std::make_shared<PlainGame>(), {.configuration = &configuration});
        controller.InitializeBeforeLoad();
        // Comes between the two steps of loading. Seven failures change nothing, eight make the
        // level easier.
        if (failCount) controller.CalculateDynamicDifficulty(*failCount, 0);
        controller.InitializeAfterLoad();
        return controller.CurrentDynamicDifficulty();
    };
    EXPECT_EQ(load(std::nullopt), DynamicDifficulty::NORMAL);
    EXPECT_EQ(load(7), DynamicDifficulty::NORMAL);
    EXPECT_EQ(load(8), DynamicDifficulty::EASY);
}

}  // namespace
}  // namespace board
