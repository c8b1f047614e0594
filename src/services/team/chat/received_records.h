#pragma once

#include "engine/core/moment.h"
#include "engine/core/ordered_map.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
class JsonValue;
}  // namespace engine

// The first argument of each event that comes from the chat server.

namespace services::team {

struct RequestGiftRequestInfo {
    void Fields(engine::JsonFields& fields);

    std::string id;
    int index = 0;
};

struct RequestGiftData {
    void Fields(engine::JsonFields& fields);

    int goalCount = 0;
    int currentCount = 0;
    RequestGiftRequestInfo requestInfo;
    std::vector<std::string> contributors;
};

// One message. A member that can't be read is skipped with a warning, and the rest counts.
struct ChatLogData {
    void Fields(engine::JsonFields& fields);

    std::string _id, teamId, type, subType, userId, userName;
    std::string context;  // its text
    std::string extra;    // may hold a ChatExtraData
    std::vector<std::string> senders;
    engine::Moment createdAt, updatedAt;
    std::string giftId;
    bool canReceiveReward = false;
    engine::OrderedMap<std::string, int> reward;
    engine::Moment expiredAt;
    RequestGiftData requestData;  // only that of an item request counts
};

// Skips likewise what is no message. Throws a JsonError when the whole is no list.
std::vector<ChatLogData> ReadChatLog(const engine::JsonValue& log);

struct ChatExtraData {
    void Fields(engine::JsonFields& fields);

    std::vector<std::string> sender;
};

struct HeartData {
    void Fields(engine::JsonFields& fields);

    std::string _id, userId, senderName;
};

struct RequestInfoResponseData {
    void Fields(engine::JsonFields& fields);

    std::string cid;
};

struct EnterTeamResultResponseData {
    void Fields(engine::JsonFields& fields);

    bool result = false;
};
using LeaveTeamResultResponseData = EnterTeamResultResponseData;

struct DeleteChatResponseData {
    void Fields(engine::JsonFields& fields);

    std::string chatId;
};

struct KickData {
    void Fields(engine::JsonFields& fields);

    std::string userId;
};

struct HeartReceivedData {
    void Fields(engine::JsonFields& fields);

    std::string userName;
};

struct RaiseHeartCountReceivedData {
    void Fields(engine::JsonFields& fields);

    std::string teamId, requestUserId, senderUserId, type;
};

struct ReceiveGiftRequestResponseData {
    void Fields(engine::JsonFields& fields);

    bool success = false;
    std::string chatId, message;
};

struct SendGiftRequestResponseData {
    void Fields(engine::JsonFields& fields);

    bool success = false;
    std::string message;
};
using RequestGiftRequestResponseData = SendGiftRequestResponseData;

struct TransferGiftRequestResponseData {
    void Fields(engine::JsonFields& fields);

    bool success = false;
    std::string message;
    ChatLogData chat;
};

}  // namespace services::team
