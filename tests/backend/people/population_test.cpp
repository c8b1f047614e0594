#include "backend/people/population.h"

#include "backend/people/homelands.h"

#include <algorithm>
#include <set>

#include <gtest/gtest.h>

namespace backend {
namespace {

TEST(PopulationTest, TeamsAndPlayersAgreeAndKeepTheRules) {
    const Population& people = Population::Shared();
    ASSERT_EQ(people.Players().size(), Population::playerCount);
    ASSERT_EQ(people.Teams().size(), Population::teamCount);

    std::set<std::string> names, countries;
    size_t members = 0;
    for (const MadeUpTeam& team : people.Teams()) {
        names.insert(team.name);
        countries.insert(team.country);
        members += team.memberIds.size();
        for (const std::string& id : team.memberIds) {
            const MadeUpPlayer* member = people.FindPlayer(id);
            ASSERT_TRUE(member);
            EXPECT_EQ(people.FindTeam(member->teamId), &team);
            EXPECT_GE(member->level, team.minLevel);
            EXPECT_LE(member->LevelAfter(10'000), Population::lastLevel);
            EXPECT_NE(member->name, "");
        }
    }
    EXPECT_EQ(names.size(), people.Teams().size());
    EXPECT_EQ(countries.size(), Homelands().size());
    EXPECT_LT(members, people.Players().size()) << "some have no team";
    EXPECT_TRUE(std::ranges::any_of(people.Teams(), &MadeUpTeam::isClosed));
    EXPECT_TRUE(
        std::ranges::any_of(people.Players(), [](const auto& player) { return player.name.empty(); }));
    for (const char* id : {"player-1", "guest-0", "guest-01", "guest-1501", "guest-"})
        EXPECT_FALSE(people.FindPlayer(id)) << id;
}

}  // namespace
}  // namespace backend
