/*
 * Declares plain aggregates that the sending methods fill with brace lists, so the order of the
 * members is part of their use and not just a matter of layout. Where two events carry the same
 * members, one struct has a second name. The gift request borrows RequestGiftRequestInfo from the
 * received records, so the item has the same form in both directions.
 */
#pragma once

#include "services/team/chat/received_records.h"

// The one argument of each event that goes to the chat server.

namespace services::team {

struct SendInfo {
    void Fields(engine::JsonFields& fields);

    std::string userId;
};
using HeartListRequestData = SendInfo;
using HeartMessageReceivedData = SendInfo;

struct EnterTeamChatRequestData {
    void Fields(engine::JsonFields& fields);

    std::string teamId, userId, userName;
};
using LeaveTeamChatRequestData = EnterTeamChatRequestData;

// As KickRequestData, userId holds the member to be kicked and not the sender.
struct ChatLogRequestData {
    void Fields(engine::JsonFields& fields);

    std::string teamId, userId;
};
using KickRequestData = ChatLogRequestData;

struct JoinPrivateTeamResultRequest {
    void Fields(engine::JsonFields& fields);

    std::string teamId;
    bool result = false;
    std::string requestUserId;
};

struct RequestHeartData {
    void Fields(engine::JsonFields& fields);

    // All five are strings, so values given in the wrong order still compile.
    std::string teamId, type, requestUserId, requestUserName, message;
};

struct ChatRequestData {
    void Fields(engine::JsonFields& fields);

    std::string teamId, type, subType, userId, userName, message;
};

struct DeleteChatRequestData {
    void Fields(engine::JsonFields& fields);

    std::string teamId, chatId;
};

struct HeartSendData {
    void Fields(engine::JsonFields& fields);

    std::string teamId, requestUserId, senderUserId, senderUserName;
    // The braces give it an empty default, so a list that ends with senderUserName is complete.
    std::optional<std::string> chatId{};
};

struct SendGiftRequestData {
    void Fields(engine::JsonFields& fields);

    std::string userId, teamId, name, eventId, subType;
};

struct ReceiveGiftRequestData {
    void Fields(engine::JsonFields& fields);

    std::string userId, chatId, giftId;
};

struct RequestGiftRequestData {
    void Fields(engine::JsonFields& fields);

    // The user comes before the team here, the reverse of ChatRequestData; take care when copying
    // a brace list from one to the other.
    std::string userId, teamId, name;
    RequestGiftRequestInfo requestInfo;
    int goalCount = 0;
    std::string eventId, subType;
};

struct TransferGiftRequestData {
    void Fields(engine::JsonFields& fields);

    std::string userId, teamId, chatId, senderName;
    int count = 0;
};

}  // namespace services::team
