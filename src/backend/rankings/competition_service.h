#pragma once

#include "backend/rankings/competition_group.h"
#include "backend/service.h"

namespace backend {

// The rush, the league and the race. A player is in at most one group of each. Until he confirms that he is
// done with it, its round is listed to him in place of the current one, and its claim answers the same.
class CompetitionService final : public Service {
public:
    static constexpr const char* name = "vantrell";

    explicit CompetitionService(const Site& site);

    // For tests. Both move the back end's clock: to the end of the current round, or by so much.
    void EndRound(Competition competition);
    void PassTime(engine::TimeSpan span);

private:
    // A request about one competition.
    struct Call {
        std::string userId;
        Competition competition;
        Json& player;
        const Json& body;
    };
    using CallHandler = Reply (CompetitionService::*)(const Call&);

    void OnRanking(std::string path, std::string unknownRankingReason, CallHandler handler);
    Reply Register(const Call& call);
    Reply GetMyGroup(const Call& call);
    Reply Submit(const Call& call);
    Reply ReceiveReward(const Call& call);
    Json ClaimOf(const Call& call);
    Reply Confirm(const Call& call);
    Reply GetRankings(const Request& request);
    Reply GetRankingDocuments(const Request& request);
    Reply GetReward(const Request& request);
    Reply UpdateDeviceId(const Request& request);

    std::string Authenticate(const Request& request);
    Json& Player(const std::string& userId);
    std::optional<CompetitionGroup> GroupOf(const std::string& userId, Competition competition);
    // None also when the call names another season than the group's.
    std::optional<CompetitionGroup> GroupOf(const Call& call);
    Json RankingsFor(const std::string& userId);
    Reply GroupReply(const Call& call, std::string_view tableName, std::string_view result = "success");
};

}  // namespace backend
