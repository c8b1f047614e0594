/*
 * Ties the members of each record from the chat server to their JSON names, so that one Fields
 * method serves both reading and writing. A chat message and its gift parts visit each member
 * through VisitLeniently, where a bad value costs that member alone. The other records call the
 * visitor directly, so a JsonError leaves their Fields and ends the reading of the whole record.
 * ReadChatLog carries the lenient manner over to the rows of a list, with the same warning in the
 * log.
 */
#include "services/team/chat/received_records.h"

#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/rest/others_rows.h"

#include <fmt/format.h>

namespace services::team {
namespace {

void LogIgnored(std::string_view member, const engine::JsonError& error) {
    // The reader's words begin with the path, unless the whole is at fault.
    const std::string_view words = error.what();
    // The first ": " parts path from reason: "reward.gold: not a number" gives the path
    // "reward.gold" and the error "not a number". Without it the path is logged empty and the
    // words stay whole.
    const size_t colon = words.find(": ");
    foundation::QorviLogger::LogWarning(fmt::format(
        "QorviChatServerConnector :: JSON Deserialization Error Ignored. Path: {}, Member: {}, Error: {}",
        colon == words.npos ? "" : words.substr(0, colon), member,
        colon == words.npos ? words : words.substr(colon + 2)));
}

template <typename T>
void VisitLeniently(engine::JsonFields& fields, std::string_view name, T& field) {
    // The try surrounds a single member, so Fields goes on to the next one after a failure.
    try {
        // The visitor works on a copy. A list that fails at its third element would otherwise
        // leave two elements behind, while so the field keeps its former value. A member that
        // isn't present changes nothing either, and in writing the copy is output only and isn't
        // moved back.
        T visited = field;
        if (fields(name, visited, engine::JsonNulls::Omit) == engine::JsonPresence::Present &&
            fields.IsReading())
            field = std::move(visited);
    } catch (const engine::JsonError& error) {
        LogIgnored(name, error);
    }
}

}  // namespace

void RequestGiftRequestInfo::Fields(engine::JsonFields& fields) {
    VisitLeniently(fields, "id", id);
    VisitLeniently(fields, "index", index);
}

void RequestGiftData::Fields(engine::JsonFields& fields) {
    VisitLeniently(fields, "goalCount", goalCount);
    VisitLeniently(fields, "currentCount", currentCount);
    // The nested record is lenient in itself, so a bad index is dropped there and its id still
    // arrives.
    VisitLeniently(fields, "requestInfo", requestInfo);
    VisitLeniently(fields, "contributors", contributors);
}

void ChatLogData::Fields(engine::JsonFields& fields) {
    VisitLeniently(fields, "_id", _id);
    VisitLeniently(fields, "teamId", teamId);
    VisitLeniently(fields, "type", type);
    VisitLeniently(fields, "subType", subType);
    VisitLeniently(fields, "userId", userId);
    VisitLeniently(fields, "userName", userName);
    VisitLeniently(fields, "context", context);
    VisitLeniently(fields, "extra", extra);
    VisitLeniently(fields, "senders", senders);
    VisitLeniently(fields, "createdAt", createdAt);
    VisitLeniently(fields, "updatedAt", updatedAt);
    VisitLeniently(fields, "giftId", giftId);
    VisitLeniently(fields, "canReceiveReward", canReceiveReward);
    VisitLeniently(fields, "reward", reward);
    VisitLeniently(fields, "expiredAt", expiredAt);
    VisitLeniently(fields, "requestData", requestData);
}

std::vector<ChatLogData> ReadChatLog(const engine::JsonValue& log) {
    return platform::ReadOthersRows<std::vector<ChatLogData>>(log, LogIgnored);
}

void ChatExtraData::Fields(engine::JsonFields& fields) {
    // An error here goes up to whoever parses the text; for a logged message TakeSendersFromExtra
    // catches it.
    fields("sender", sender);
}

void HeartData::Fields(engine::JsonFields& fields) {
    fields("_id", _id);
    fields("userId", userId);
    fields("senderName", senderName);
}

void RequestInfoResponseData::Fields(engine::JsonFields& fields) {
    fields("cid", cid);
}

void EnterTeamResultResponseData::Fields(engine::JsonFields& fields) {
    fields("result", result);
}

void DeleteChatResponseData::Fields(engine::JsonFields& fields) {
    fields("chatId", chatId);
}

void KickData::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
}

void HeartReceivedData::Fields(engine::JsonFields& fields) {
    fields("userName", userName);
}

void RaiseHeartCountReceivedData::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("requestUserId", requestUserId);
    fields("senderUserId", senderUserId);
    fields("type", type);
}

void ReceiveGiftRequestResponseData::Fields(engine::JsonFields& fields) {
    fields("success", success);
    fields("chatId", chatId);
    fields("message", message);
}

void SendGiftRequestResponseData::Fields(engine::JsonFields& fields) {
    fields("success", success);
    fields("message", message);
}

void TransferGiftRequestResponseData::Fields(engine::JsonFields& fields) {
    fields("success", success);
    fields("message", message);
    // The message inside reads its members leniently, while an error in success or message above
    // fails the whole answer.
    fields("chat", chat);
}

}  // namespace services::team
