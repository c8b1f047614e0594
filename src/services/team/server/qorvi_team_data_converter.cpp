/*
 * Turns the team service's records into Team, TeamMember and TeamList, and ranks into the
 * service's words and back. The list and info conversions both build on ConvertTeamDataToTeam and
 * then put the reply's capacity over the default that it set. Only ConvertTeamInfoResponseToTeam
 * fills in Members, through ConvertTeamMemberDataToTeamMember. Nothing is kept between calls. A
 * record that can't be used gives a default-made object, which callers know by its empty UId or
 * UserId.
 */
#include "services/team/server/qorvi_team_data_converter.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <algorithm>

#include <fmt/format.h>

namespace services::team {
namespace {

// Stands until a reply's own capacity replaces it, as the list and info conversions do.
constexpr int usualCapacity = 50;

// One table serves both directions, so a rank added here is known to both at once.
// MemberRank::None has no row.
constexpr std::pair<MemberRank, std::string_view> rankTexts[] = {
    {MemberRank::Leader, QorviTeamDataConverter::RankLeaderType},
    {MemberRank::CoLeader, QorviTeamDataConverter::RankCoLeaderType},
    {MemberRank::Member, QorviTeamDataConverter::RankMemberType},
    {MemberRank::Awaiting, QorviTeamDataConverter::RankAwaitingType}};

// Gives nothing for a missing key, so that each caller can choose its own default.
std::optional<int> NumberUnder(const TextMap& metaData, std::string_view key) {
    if (!metaData.contains(key)) return std::nullopt;
    std::string_view text = engine::Trim(metaData.at(key));
    // Drops one leading plus, so " +7 " is parsed as "7". Without the second test "+-7" would lose
    // its plus and be parsed as "-7".
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return engine::ParseNumber(text);
}

}  // namespace

// The match is exact, case included: "Co-Leader" gives CoLeader, "co-leader" gives None.
MemberRank QorviTeamDataConverter::ConvertRankStringToMemberRank(std::string_view rankString) {
    for (const auto& [rank, text] : rankTexts) {
        if (text == rankString) return rank;
    }
    return MemberRank::None;
}

std::string QorviTeamDataConverter::ConvertMemberRankToRankString(MemberRank rank) {
    for (const auto& [known, text] : rankTexts) {
        if (known == rank) return std::string(text);
    }
    // Reached for None, which thus becomes an empty rank text.
    return "";
}

TeamMember QorviTeamDataConverter::ConvertTeamMemberDataToTeamMember(const TeamMemberData& memberData) {
    if (memberData.userID.empty()) {
        foundation::QorviLogger::LogWarning(fmt::format(
            "ConvertTeamMemberDataToTeamMember fail, e : {} has no userID", memberData.ToString()));
        return {};
    }
    // Any member may write his own, and the player's helps are counted on.
    constexpr int mostHelps = 1'000'000'000;
    // A help count of 2000000000 is cut to 1000000000, and a missing one is 0. A negative score1
    // becomes level 0, while score2 is taken as it is.
    return {.HelpCount = std::min(NumberUnder(memberData.metaData, helpCountKey).value_or(0), mostHelps),
            .UserId = memberData.userID,
            .UserName = memberData.name,
            .Level = std::max(memberData.score1, 0),
            .Crown = memberData.score2,
            .TeamId = memberData.teamId,
            .Rank = ConvertRankStringToMemberRank(memberData.rank),
            .PendingTeamList = memberData.waitingTeams,
            .MetaData = memberData.metaData,
            .Common = platform::common_db::CommonDBData::Create(memberData.commonInt, memberData.commonFloat,
                                                                memberData.commonString)};
}

Team QorviTeamDataConverter::ConvertTeamDataToTeam(const TeamData& teamData) {
    // An absent list is not an empty one: the empty one goes on and gives a team with 0 members.
    if (!teamData.members) {
        foundation::QorviLogger::LogWarning(
            fmt::format("ConvertTeamDataToTeam fail, e : {} has no members", teamData.ToString()));
        return {};
    }
    return {.UId = teamData._id,
            .Name = teamData.name,
            .BadgeIndex = NumberUnder(teamData.metaData, badgeIndexKey).value_or(1),
            .Description = teamData.description,
            .MinLevel = teamData.requiredLevel,
            .IsClosed = teamData.type == TeamTypeClosed,
            .MaxMemberCount = usualCapacity,
            .CurrentMemberCount = static_cast<int>(teamData.members->size()),
            .Members = {},
            .BlackList = teamData.blacklist,
            .MetaData = teamData.metaData,
            .Country = teamData.country};
}

TeamList QorviTeamDataConverter::ConvertTeamListResponseToTeamList(const TeamListResponse& response,
                                                                   int maxCount) {
    TeamList list;
    for (const TeamData& teamData : response.teams) {
        // emplace_back returns the team just added, so the capacity lands on that one.
        list.Teams.emplace_back(ConvertTeamDataToTeam(teamData)).MaxMemberCount = response.capacity;
        // Tested after adding, so a maxCount of 0 still gives one team. A team that was emptied
        // for having no members takes up a place too.
        if (std::ssize(list.Teams) >= maxCount) break;
    }
    return list;
}

Team QorviTeamDataConverter::ConvertTeamInfoResponseToTeam(const TeamReadInfoResponse& response) {
    Team team = ConvertTeamDataToTeam(response.team);
    team.MaxMemberCount = response.capacity;
    foundation::Assertion::Check(
        !response.members.empty(),
        "QorviTeamDataStructures :: ConvertTeamInfoResponseToTeam : members is null or empty");
    for (const TeamMemberData& member : response.members) {
        // Members is keyed by userID, so a second row with the same one would replace the first.
        // The whole team is given up instead.
        if (member.userID.empty() || team.Members.contains(member.userID)) {
            // Every row before this one added one entry, so the size is this row's index: after
            // two good rows it says members[2].
            foundation::QorviLogger::LogWarning(fmt::format(
                "ConvertTeamInfoResponseToTeam: members[{}] has no userID of its own", team.Members.size()));
            return {};
        }
        team.Members[member.userID] = ConvertTeamMemberDataToTeamMember(member);
    }
    return team;
}

}  // namespace services::team
