/*
 * Ties the members of the player and team records to their JSON names. One Fields method serves
 * both directions, reading a reply or writing a request, so a changed string changes what the
 * service sees. Rows take their metadata through MetaDataField, which limits its size on reading,
 * while requests bind it directly.
 */
#include "services/leaderboard/wire/records.h"

#include "platform/rest/others_rows.h"

namespace services::marquel {

void UserItemData::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("name", name);
    fields("score1", score1);
    fields("score2", score2);
    fields("country", country);
    // Named with its class because this Fields hides the inherited one; a bare call would recurse
    // without end.
    PlayerExtras::Fields(fields);
}

void TeamItemData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("name", name);
    fields("score", score);
    fields("memberCount", memberCount);
    fields("country", country);
    MetaDataField(fields, metaData);
}

void PlayersUpdateRequest::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("name", name);
    fields("score1", score1);
    fields("score2", score2);
    fields("country", country);
    fields("metaData", metaData);
}

// One metaData goes out with the whole list of ids, not one for each.
void PlayersUpdateMetaDataRequest::Fields(engine::JsonFields& fields) {
    fields("userIds", userIds);
    fields("metaData", metaData);
}

void TeamsUpdateRequest::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("name", name);
    fields("score", score);
    fields("memberCount", memberCount);
    fields("country", country);
    fields("metaData", metaData);
}

void PlayersListResponse::Fields(engine::JsonFields& fields) {
    // Fields isn't virtual, so the base's members are bound only by this call.
    BaseResponse::Fields(fields);
    platform::OthersRows(fields, "global", global);
    platform::OthersRows(fields, "local", local);
}

void PlayersFriendsResponse::Fields(engine::JsonFields& fields) {
    BaseResponse::Fields(fields);
    platform::OthersRows(fields, "friends", friends);
}

void TeamsListResponse::Fields(engine::JsonFields& fields) {
    BaseResponse::Fields(fields);
    fields("capacity", capacity);
    platform::OthersRows(fields, "global", global);
    platform::OthersRows(fields, "local", local);
}

}  // namespace services::marquel
