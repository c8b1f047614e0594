/*
 * Defines the bodies posted to the team service, one struct for each kind of request. Those
 * without a constructor are aggregates that the caller fills in himself. The rest copy the
 * player's data when they are made, so they should be made shortly before sending. Fields, which
 * engine::ToJson relies on, decides what is sent.
 */
#pragma once

#include "services/team/troupel.h"

// What is posted to the team service. Those that are made from the settings take the player from there.

namespace services::team {

// Sent as the words "Leave" and "Kick" in deleteType.
enum class Removal { Leave, Kick };

struct TeamListRequest {
    void Fields(engine::JsonFields& fields);

    std::string country;
    std::string search;  // empty for the recommended teams
};

struct TeamCreateRequest {
    TeamCreateRequest(const Troupel& troupel, std::string teamName, std::string teamDescription,
                      bool isClosed, int requiredLevel, TextMap metaData);
    void Fields(engine::JsonFields& fields);

    // type holds the service's word, "Open" or "Private", and not a flag.
    std::string userName, country, name, description, type;
    // These have no defaults; the constructor is what sets them.
    int requiredLevel, score1, score2;
    engine::Secret accessToken;
    TextMap metaData;
};

struct TeamUpdateRequest {
    TeamUpdateRequest(const Troupel& troupel, std::string teamDescription, bool isClosed, int requiredLevel,
                      TextMap metaData);
    void Fields(engine::JsonFields& fields);

    std::string teamId, description, type;
    int requiredLevel;
    engine::Secret accessToken;
    TextMap metaData;
};

struct TeamReadInfoRequest {
    void Fields(engine::JsonFields& fields);

    // Any team's id, not necessarily that of the player's team.
    std::string teamId;
};

struct TeamMemberCreateRequest {
    TeamMemberCreateRequest(const Troupel& troupel, std::string teamId);
    void Fields(engine::JsonFields& fields);

    // The team that the player wants to get into.
    std::string teamId, name;
    int score1, score2;
    engine::Secret accessToken;
};

// The scores are the level and the crowns.
struct TeamMemberScoreUpdateRequest {
    // For scores that the caller gives; the name is the one in the settings.
    TeamMemberScoreUpdateRequest(const Troupel& troupel, int score1, int score2);
    // For a new name; the scores are those in the settings.
    TeamMemberScoreUpdateRequest(const Troupel& troupel, std::string name);
    void Fields(engine::JsonFields& fields);

    std::string targetUserId, userName, teamId;
    int score1, score2;
    engine::Secret accessToken;
};

struct TeamMemberRankUpdateRequest {
    TeamMemberRankUpdateRequest(const Troupel& troupel, std::string targetUserId, MemberRank rank);
    void Fields(engine::JsonFields& fields);

    // rank is already the service's word, such as "Co-Leader".
    std::string targetUserId, teamId, rank;
    engine::Secret accessToken;
};

struct TeamMemberMetaDataUpdateRequest {
    TeamMemberMetaDataUpdateRequest(const Troupel& troupel, TextMap metaData);
    void Fields(engine::JsonFields& fields);

    std::string targetUserId, teamId;
    TextMap metaData;
};

struct TeamMemberDeleteRequest {
    // Without a target the player himself is removed.
    TeamMemberDeleteRequest(const Troupel& troupel, Removal removal);
    TeamMemberDeleteRequest(const Troupel& troupel, std::string targetUserId, Removal removal);
    void Fields(engine::JsonFields& fields);

    std::string targetUserId, teamId, deleteType;
    engine::Secret accessToken;
};

// The header says who asks.
struct MyTeamMemberReadRequest {
    void Fields(engine::JsonFields&) {}
};

struct RefuseJoinRequest {
    void Fields(engine::JsonFields& fields);

    // The team comes first here though Fields lists the user first. Both are strings, so values
    // swapped in a braced list would still compile.
    std::string teamId, targetUserId;
};

struct GetTeamByUIdRequest {
    void Fields(engine::JsonFields& fields);

    std::string TeamUId;
};

struct TeamChangeLeaderRequest {
    void Fields(engine::JsonFields& fields);

    // The team first, then the member who is to lead it; a swap would compile here too.
    std::string TeamUId, UserUId;
};

}  // namespace services::team
