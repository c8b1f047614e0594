#include "game/meta/sync/converters/economy_converters.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/meta/sync/records/event_records.h"
#include "game/meta/sync/records/player_records.h"
#include "game/meta/sync/records/season_records.h"

#include <gmock/gmock.h>

namespace game {
namespace {

template <typename Record>
DataSyncHelper::DataObjects CopyOf(const char* text) {
    const Record read = SerializeHelper::Deserialize<Record>(text).value();
    // Once more through its own text.
    return {{Record::Kind,
             std::make_shared<Record>(SerializeHelper::Deserialize<Record>(read.ToJsonStr()).value())}};
}

template <typename Record>
bool Same(const char* client, const char* server) {
    return DataSyncHelper::IsEqualData(CopyOf<Record>(client), CopyOf<Record>(server));
}

TEST(SyncRecordsTest, DifferOnlyInWhatMattersToThePlayer) {
    const char* const coins = R"({"inventoryItems": {"coin": 100}})";
    EXPECT_TRUE(
        Same<UserWalletData>(coins, R"({"inventoryItems": {"heart": 3, "coin": 100}, "CoinCount": 1})"));
    EXPECT_FALSE(Same<UserWalletData>(coins, R"({"inventoryItems": {"coin": 90}})"));
    EXPECT_TRUE(Same<UserBoosterData>("{}", R"({"infinityRocketTimeStarStamp": 5})"));
    EXPECT_TRUE(Same<UserTeamData>("{}", R"({"requestHeartTime": 5})"));
    EXPECT_FALSE(Same<UserHeartData>(R"({"mailItems": {"1": {"Title": "a"}}})",
                                     R"({"mailItems": {"2": {"Title": "a"}}})"));
    EXPECT_FALSE(Same<UserHeartData>("{}", R"({"mailItems": {}})"));
    EXPECT_FALSE(Same<UserNameData>("{}", R"({"userTempName": ""})"));
    EXPECT_FALSE(
        Same<UserZedoZarizData>(R"({"receivedRewardSteps": [0, 1]})", R"({"receivedRewardSteps": [1, 0]})"));
    EXPECT_FALSE(Same<UserVuzezAriroData>("{}", R"({"progress": 5})"));
    EXPECT_TRUE(Same<UserDevadOvizuData>("{}", R"({"hasEverOpened": true})"));
    EXPECT_FALSE(Same<UserDevadOvizuData>("{}", R"({"devadOvizuUserData": {}})"));
    EXPECT_TRUE(Same<UserDevadOvizuData>(R"({"devadOvizuUserData": {"lastTableRank": 2}})",
                                         R"({"devadOvizuUserData": {}})"));
    const char* const pass = R"({"premiumPassUserData": {}})";
    EXPECT_TRUE(Same<UserPremiumPassData>(pass, R"({"premiumPassUserData": {"iconCount": 4}})"));
    EXPECT_FALSE(Same<UserPremiumPassData>(pass, R"({"premiumPassUserData": {"rewardClaimList": []}})"));
    EXPECT_FALSE(DataSyncHelper::IsEqualData({}, CopyOf<UserMetaData>("{}")));
}

template <typename Record>
std::string Played(const char* text) {
    return SerializeHelper::Deserialize<Record>(text).value().PlayedPart();
}

TEST(SyncRecordsTest, WhatChangesByItselfIsNoDoingOfThePlayers) {
    EXPECT_EQ(Played<UserTeamData>(R"({"requestHeartTime": 1700000000123, "hasShownTeamTutorial": true})"),
              Played<UserTeamData>("{}"));
    EXPECT_EQ(Played<UserWalletData>(R"({"inventoryItems": {"coin": 7, "heart": 3, "booster_bomb": 0}})"),
              Played<UserWalletData>(R"({"inventoryItems": {"coin": 7}})"));
    EXPECT_EQ(Played<UserPlayData>(R"({"highestAttemptedLevelIndex": 30})"), Played<UserPlayData>("{}"));
    EXPECT_EQ(Played<UserNameData>(R"({"userName": "Ann"})"), Played<UserNameData>("{}"));
    EXPECT_EQ(Played<UserRateData>(R"({"popUpShownDateTimeStamp": 5})"), Played<UserRateData>("{}"));
    EXPECT_EQ(Played<UserMetaData>(R"({"lastVersion": 3})"), Played<UserMetaData>("{}"));
    EXPECT_EQ(Played<UserDailyRewardData>(R"({"lastGainGiftTimeStamp": 1700000000123})"),
              Played<UserDailyRewardData>("{}"));
    EXPECT_EQ(Played<UserPremiumPassData>(R"({"premiumPassUserData": {"playingPeriodNumber": 2}})"),
              Played<UserPremiumPassData>(R"({"premiumPassUserData": {"totalCount": 90}})"));

    EXPECT_NE(Played<UserTeamData>(R"({"hasChangedName": true})"), Played<UserTeamData>("{}"));
    EXPECT_NE(Played<UserWalletData>(R"({"inventoryItems": {"coin": 7, "booster_bomb": 1}})"),
              Played<UserWalletData>(R"({"inventoryItems": {"coin": 7}})"));
    EXPECT_NE(Played<UserMetaData>(R"({"useCost": 1})"), Played<UserMetaData>("{}"));
    EXPECT_NE(Played<UserPiggyBankData>(R"({"coin": 1})"), Played<UserPiggyBankData>("{}"));
}

TEST(SyncRecordsTest, TheRacesCountsCanBeCountedOnFromWhateverWasRead) {
    const auto race = engine::FromJsonText<DevadOvizuUserData>(
        R"({"joinCountInThisSeason": 2147483647, "totalScoreSum": 2147483647})");
    EXPECT_GT(race.joinCountInThisSeason + 1, 0);
    EXPECT_GT(race.totalScoreSum + 1, 0);
}

TEST(SyncRecordsTest, AWalletThatCannotBeRestoredIsRefusedWhenItIsRead) {
    const UserWalletDataConverter converter;
    for (const char* const text :
         {"[]", R"({"inventoryItems": {"heart": 5}})", R"({"inventoryItems": {"coin": []}})",
          R"({"inventoryItems": {"coin": 1}, "lastPurchaseTime": 9000000000000000000})"})
        EXPECT_EQ(converter.LoadFromJsonStr(text), nullptr) << text;

    const auto record =
        converter.LoadFromJsonStrWithSetAdditionalInfo(R"({"inventoryItems": {"coin": 7}})", -1);
    EXPECT_EQ(engine::JsonValue::Parse(record->ToJsonStr()).ToText(),
              R"({"inventoryItems":{"coin":7},"lastPurchaseTime":0,"CoinCount":7,)"
              R"("Key":"walletdata","ConverterKey":"walletdata","Index":-1})");
}

}  // namespace
}  // namespace game
