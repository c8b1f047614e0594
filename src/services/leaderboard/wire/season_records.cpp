/*
 * Ties the season records to their JSON names, for reading and writing alike. The two kinds of
 * season player are put together from three shared parts of SeasonEntry, between which each adds
 * its own members. The register and update requests likewise start with the members of the
 * leaderboard request.
 */
#include "services/leaderboard/wire/season_records.h"

#include "platform/rest/others_rows.h"

namespace services::marquel {

void Timestamps::Fields(engine::JsonFields& fields) {
    // These times are given the Local kind, unlike a season's start and end, which are bound
    // without a kind and held in UTC.
    fields("createdAt", createdAt, engine::DateKind::Local);
    fields("updatedAt", updatedAt, engine::DateKind::Local);
}

void Season::Fields(engine::JsonFields& fields) {
    fields("seasonId", seasonId);
    fields("seasonNumber", seasonNumber);
    fields("startTime", startTime);
    fields("endTime", endTime);
    fields("isAlive", isAlive);
    Timestamps::Fields(fields);
}

// Split from the other parts so that SeasonTopPlayer can put its season number straight after the
// ids.
void SeasonEntry::IdFields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("seasonId", seasonId);
}

void SeasonEntry::StandingFields(engine::JsonFields& fields) {
    fields("country", country);
    fields("name", name);
    fields("score", score);
    fields("scoreUpdatedAt", scoreUpdatedAt, engine::DateKind::Local);
}

// Reaches Timestamps for both kinds of player, so neither may call it again itself.
void SeasonEntry::ClosingFields(engine::JsonFields& fields) {
    Timestamps::Fields(fields);
    fields("banned", banned);
}

void SeasonPlayer::Fields(engine::JsonFields& fields) {
    IdFields(fields);
    StandingFields(fields);
    PlayerExtras::Fields(fields);
    ClosingFields(fields);
}

void SeasonTopPlayer::Fields(engine::JsonFields& fields) {
    IdFields(fields);
    fields("seasonNumber", seasonNumber);
    StandingFields(fields);
    // This record has no common maps, so it binds the metadata alone, with the same size limit
    // that PlayerExtras applies.
    MetaDataField(fields, metaData);
    ClosingFields(fields);
}

void SeasonGetLeaderBoardRequest::Fields(engine::JsonFields& fields) {
    fields("seasonId", seasonId);
    fields("country", country);
}

void SeasonRegisterRequest::Fields(engine::JsonFields& fields) {
    SeasonGetLeaderBoardRequest::Fields(fields);
    fields("name", name);
    fields("metaData", metaData);
}

// Carries no user id, unlike PlayersUpdateRequest.
void SeasonUpdateRequest::Fields(engine::JsonFields& fields) {
    SeasonGetLeaderBoardRequest::Fields(fields);
    fields("name", name);
    fields("score", score);
    fields("metaData", metaData);
}

void SeasonRegisterResponse::Fields(engine::JsonFields& fields) {
    BaseResponse::Fields(fields);
    fields("player", player);
}

void SeasonGetLeaderBoardResponse::Fields(engine::JsonFields& fields) {
    BaseResponse::Fields(fields);
    platform::OthersRows(fields, "global", global);
    platform::OthersRows(fields, "local", local);
    // A single record rather than a list, so it is bound directly. Its metadata still passes the
    // size limit, since SeasonPlayer::Fields goes through PlayerExtras.
    fields("player", player);
    fields("globalRank", globalRank);
    fields("localRank", localRank);
    fields("isSeasonOver", isSeasonOver);
}

void SeasonGetOngoingResponse::Fields(engine::JsonFields& fields) {
    BaseResponse::Fields(fields);
    fields("season", season);
    fields("player", player);
    fields("remainingTime", remainingTime);
}

void SeasonGetTopPlayerResponse::Fields(engine::JsonFields& fields) {
    BaseResponse::Fields(fields);
    platform::OthersRows(fields, "topPlayers", topPlayers);
}

}  // namespace services::marquel
