#include "services/ranking/team_info.h"

#include <gmock/gmock.h>

namespace services {
namespace {

TeamInfo TeamOf(const std::string& json) {
    return TeamInfo(engine::JsonValue::Parse(json).Members(), "Test");
}

TEST(TeamInfoTest, ABadgeIsWhateverCanBeReadAsAWholeNumber) {
    const std::pair<std::string, std::optional<int>> cases[] = {
        {"[]", -1},
        {"{}", -1},
        {R"({"badgeIndex":2.5})", 2},
        {R"({"badgeIndex":3.5})", 4},
        {R"({"badgeIndex":"7"})", 7},
        {R"({"badgeIndex":"x"})", std::nullopt},
        {R"({"badgeIndex":3000000000})", std::nullopt}};
    for (const auto& [metaData, badge] : cases)
        EXPECT_EQ(TeamOf(R"({"metaData":)" + metaData + "}").ReadTeamBadge(), badge) << metaData;
}

TEST(TeamInfoTest, AnIdMayBeANumberButNotBlank) {
    EXPECT_EQ(TeamOf(R"({"teamId":12,"teamName":null})").teamId, "12");
    EXPECT_FALSE(TeamOf(R"({"teamId":" "})").NamesATeam());
}

}  // namespace
}  // namespace services
