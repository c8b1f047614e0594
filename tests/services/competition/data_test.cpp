#include "services/competition/data/leaderboard_prefs.h"
#include "services/competition/data/results.h"
#include "services/competition/data/vantrell_my_data_storage.h"
#include "support/platform_fixture.h"

namespace services::vantrell {
namespace {

using engine::FromJsonText;
using platform::Environment;
using CompetitionDataTest = platform::PlatformTest;

SharedMyData RecordOfSeason(int season) {
    RankingDocument ranking;
    ranking.rankingId = "rush";
    ranking.seasonNumber = season;
    return VantrellMyData::Create(ranking);
}

TEST_F(CompetitionDataTest, OnlyTheExactWordsOfAReplyCount) {
    using Join = JoinResultType;
    using Claim = ReceiveRewardResultType;
    const std::tuple<const char*, Join, Claim> cases[] = {
        {R"({"result":"success","reason":"not ranked"})", Join::Success, Claim::SuccessButNotRanked},
        {R"({"result":"Success"})", Join::FailUnknownResultCase, Claim::FailUnknownResultCase},
        {R"({"result":"In a group"})", Join::AlreadyJoined, Claim::FailUnknownResultCase},
        {R"({"result":"failure"})", Join::FailUnknownReasonCase, Claim::FailUnknowReasonCase},
        {R"({"result":"failure","reason":""})", Join::FailServerException, Claim::FailServerException},
        {R"({"result":"failure","reason":"invalid input"})", Join::FailInvalidInput,
         Claim::FailInvalidInput}};
    for (const auto& [reply, join, claim] : cases) {
        EXPECT_EQ(JoinResult(FromJsonText<RegisterResult>(reply), nullptr).result, join) << reply;
        EXPECT_EQ(ReceiveRewardResult(FromJsonText<ReceiveRewardResponse>(reply)).result, claim) << reply;
    }
}

TEST_F(CompetitionDataTest, AReplacedRecordTakesItsRankingWithIt) {
    VantrellMyDataStorage storage(Environment::Staging);
    storage.Add("user", RecordOfSeason(1));
    storage.Add("user", RecordOfSeason(2));
    storage.Save();
    EXPECT_THAT(storage.GetAllRankingUniqueIds(), testing::ElementsAre("rush-2"));
    storage.Load();
    EXPECT_EQ(storage.GetKeyByRankingUniqueId("rush-2"), "user");
    EXPECT_TRUE(storage.GetMyData("user")->localEndTime.IsZero());

    VantrellMyDataStorage elsewhere(Environment::Production);
    elsewhere.Load();
    EXPECT_TRUE(elsewhere.IsEmpty());
}

TEST_F(CompetitionDataTest, ADamagedMemberOfARecordLosesNoScore) {
    VantrellMyDataStorage storage(Environment::Staging);
    preferences.SetString(storage.SaveKey(),
                          R"({"myDatas":{"a":7,"b":{"rankingUniqueId":"rush-1","rank":[],"score":12}}})");
    storage.Load();
    EXPECT_EQ(storage.GetMyData("b")->score, 12);
    EXPECT_EQ(TimesLogged("myDatas.b : engine::JsonError: rank: expected"), 1);
    EXPECT_EQ(TimesLogged("myDatas.a names no ranking"), 1);

    preferences.SetString(storage.SaveKey(), "[]");
    storage.Load();
    EXPECT_TRUE(storage.IsEmpty());
}

TEST_F(CompetitionDataTest, AStoredTableComesBackWithItsRows) {
    const auto table = std::make_shared<LeaderboardData>();
    table->SetEndTime(60);
    const auto value =
        FromJsonText<LeaderboardValue>(R"({"score":7,"metaData":{"teamInfo":{"teamId":"t"}}})");
    table->itemDatas.emplace_back(std::make_shared<PlainItemData>())->SetData("Ada", &value, 1);
    LeaderboardPrefs(Environment::Staging).Set("key", table);

    const SharedLeaderboard read = LeaderboardPrefs(Environment::Staging).Get("key");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->localEndTime, table->localEndTime);
    EXPECT_EQ(read->itemDatas.at(0)->Score(), 7);
    EXPECT_EQ(read->itemDatas.at(0)->TeamInfo()->teamId, "t");
    EXPECT_FALSE(LeaderboardPrefs(Environment::Production).Get("key"));
}

}  // namespace
}  // namespace services::vantrell
