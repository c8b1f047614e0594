/*
 * Checks that config values are answered even when they were not fetched: a known key falls back
 * to its default, an unknown one to an empty text, and the log tells the two apart.
 */
#include "game/meta/economy/analytics/qorvi_remote_config_helper.h"

#include "support/economy_fixture.h"

namespace game {
namespace {

using QorviRemoteConfigHelperTest = EconomyTest;

TEST_F(QorviRemoteConfigHelperTest, EveryKeyIsAnsweredAndTheLogSaysWhichWereNotFetched) {
    Await(QorviRemoteConfigHelper::InitializeAsync());
    EXPECT_EQ(QorviRemoteConfigHelper::GetConfigValue("SkipInterstitialLevel").StringValue(), "10");
    EXPECT_EQ(QorviRemoteConfigHelper::GetConfigValue("Unknown").StringValue(), "");
    EXPECT_EQ(TimesLogged("key:SkipInterstitialLevel is not updated"), 1);
    EXPECT_EQ(TimesLogged("key:Unknown is not exist"), 1);
}

}  // namespace
}  // namespace game
