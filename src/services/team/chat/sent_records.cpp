/*
 * Gives the members of each outgoing record their JSON names, which ToJson asks for through
 * Fields. The quoted names are what the server sees, so a C++ member can be renamed freely but a
 * quoted name can't. The visits here are direct, so an error in one of them isn't caught within
 * Fields.
 */
#include "services/team/chat/sent_records.h"

#include "engine/core/json/json_record.h"

namespace services::team {

void SendInfo::Fields(engine::JsonFields& fields) {
    // Serves both the question for waiting lives and their confirmation, which differ only in the
    // event name.
    fields("userId", userId);
}

void EnterTeamChatRequestData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("userId", userId);
    fields("userName", userName);
}

void ChatLogRequestData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    // In a log request this is the player who asks, and in a kick it is the member to be removed.
    fields("userId", userId);
}

void JoinPrivateTeamResultRequest::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("result", result);
    fields("requestUserId", requestUserId);
}

void RequestHeartData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("type", type);
    // The author is named requestUserId here, while an ordinary chat line calls the same person
    // userId.
    fields("requestUserId", requestUserId);
    fields("requestUserName", requestUserName);
    fields("message", message);
}

void ChatRequestData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("type", type);
    fields("subType", subType);
    fields("userId", userId);
    fields("userName", userName);
    fields("message", message);
}

void DeleteChatRequestData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("chatId", chatId);
}

void HeartSendData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("requestUserId", requestUserId);
    fields("senderUserId", senderUserId);
    fields("senderUserName", senderUserName);
    // The one optional member; SendHeartAsync leaves it without a value.
    fields("chatId", chatId);
}

void SendGiftRequestData::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("teamId", teamId);
    fields("name", name);
    fields("eventId", eventId);
    fields("subType", subType);
}

void ReceiveGiftRequestData::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("chatId", chatId);
    fields("giftId", giftId);
}

void RequestGiftRequestData::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("teamId", teamId);
    fields("name", name);
    // This nested record is shared with the received ones and visits its members leniently. In
    // writing, that works on copies and leaves the record unchanged.
    fields("requestInfo", requestInfo);
    fields("goalCount", goalCount);
    fields("eventId", eventId);
    fields("subType", subType);
}

void TransferGiftRequestData::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("teamId", teamId);
    fields("chatId", chatId);
    fields("senderName", senderName);
    fields("count", count);
}

}  // namespace services::team
