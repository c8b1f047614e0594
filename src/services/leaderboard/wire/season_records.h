/*
 * Declares the season records and the requests and replies that carry them. Rows share their times
 * through Timestamps and their standing through SeasonEntry, while requests build on one another
 * by inheritance. The defaults are what remains of a member that a reply leaves out.
 */
#pragma once

#include "engine/core/clock.h"
#include "services/leaderboard/wire/records.h"

// What travels between the game and the leaderboard service about its seasons.

namespace services::marquel {

// Those that a reply leaves out stay at the moment of reading.
struct Timestamps {
    void Fields(engine::JsonFields& fields);

    engine::Moment createdAt = engine::Clock::UtcNow();
    // Copied from createdAt instead of asking the clock again, so that both start out equal.
    // Members are initialized in the order of declaration, so createdAt must stay first.
    engine::Moment updatedAt = createdAt;
};

struct Season final : IResponseItemData, Timestamps {
    void Fields(engine::JsonFields& fields);

    std::string seasonId;
    int seasonNumber = 0;
    engine::Moment startTime, endTime;  // UTC
    bool isAlive = false;
};

// What the two kinds of a season's players share.
struct SeasonEntry : IResponseItemData, Timestamps {
    std::string userId, seasonId, country, name;
    int score = 0;
    // The base is complete before this member is set, so it starts at the same moment as
    // createdAt.
    engine::Moment scoreUpdatedAt = createdAt;
    // Optional, so that a flag that wasn't sent differs from false.
    std::optional<bool> banned;

protected:
    // Each final record must call all three parts. SeasonEntry has no Fields of its own: called on
    // a plain SeasonEntry, the inherited one binds only the two timestamps.
    void IdFields(engine::JsonFields& fields);
    void StandingFields(engine::JsonFields& fields);
    void ClosingFields(engine::JsonFields& fields);
};

struct SeasonPlayer final : SeasonEntry, PlayerExtras {
    // Both bases bring a Fields; declaring one here hides them and keeps a call from being
    // ambiguous.
    void Fields(engine::JsonFields& fields);
};

struct SeasonTopPlayer final : SeasonEntry {
    void Fields(engine::JsonFields& fields);

    int seasonNumber = 0;
    MetaData metaData;
};

struct SeasonGetLeaderBoardRequest {
    void Fields(engine::JsonFields& fields);

    Text seasonId, country;
};

struct SeasonRegisterRequest : SeasonGetLeaderBoardRequest {
    void Fields(engine::JsonFields& fields);

    Text name;
    MetaData metaData;
};

struct SeasonUpdateRequest : SeasonGetLeaderBoardRequest {
    void Fields(engine::JsonFields& fields);

    Text name;
    int score = 0;
    MetaData metaData;
};

// Binds no members, but lets the call without parameters go the same way as the others.
struct SeasonGetOngoingRequest {
    void Fields(engine::JsonFields&) {}
};

struct SeasonGetTopPlayerRequest {
    void Fields(engine::JsonFields& fields) { fields("count", count); }

    int count = 0;
};

struct SeasonRegisterResponse : BaseResponse {
    void Fields(engine::JsonFields& fields);

    std::optional<SeasonPlayer> player;
};

struct SeasonGetLeaderBoardResponse : BaseResponse {
    void Fields(engine::JsonFields& fields);

    RankedList<SeasonPlayer> global, local;
    std::optional<SeasonPlayer> player;
    int globalRank = 0;
    int localRank = 0;
    bool isSeasonOver = false;
};

struct SeasonGetOngoingResponse : BaseResponse {
    void Fields(engine::JsonFields& fields);

    std::optional<Season> season;
    std::optional<SeasonPlayer> player;
    int remainingTime = 0;
};

struct SeasonGetTopPlayerResponse : BaseResponse {
    void Fields(engine::JsonFields& fields);

    RankedList<SeasonTopPlayer> topPlayers;
};

using SeasonUpdateResponse = BaseResponse;

}  // namespace services::marquel
