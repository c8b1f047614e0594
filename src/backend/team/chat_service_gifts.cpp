/*
 * Handles the two kinds of giving in a team's chat: a gift that each member may take once, and a
 * request for items that others fill bit by bit. Both are ordinary messages with extra fields,
 * published into the team's log. Taking or contributing finds the message there and changes it in
 * place, so the log is the only record of who took or gave what.
 */
#include "backend/team/chat_service.h"
#include "engine/core/iso_date.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace backend {

void ChatService::OnSendGift(Guest& guest, const Json& data) {
    Json gift = NewMessage(data.at("teamId"), AuthorOf(guest), "g", data.at("eventId"), data.at("subType"));
    // The gift has an id besides that of its message, and a taker must name both. The receivers
    // also mark the message as a gift for OnReceiveGift and OnChatLog.
    gift.update({{"giftId", NewId("gift")},
                 {"canReceiveReward", true},
                 {"reward", {{"coin", 10}}},
                 {"receivers", Json::array()}});
    Publish(gift);
    Emit(guest.client, "sendGift", {{"success", true}, {"message", ""}});
}

void ChatService::OnReceiveGift(Guest& guest, const Json& data) {
    // It searches the team he is in now, so the event needs no teamId and no entered room. Without
    // a team the id is empty and nothing is found.
    Json* const gift = FindMessage(Teams().TeamIdOf(guest.userId), data.at("chatId"));
    const bool isThere = gift && gift->contains("receivers") && gift->at("giftId") == data.at("giftId") &&
                         !Lists(gift->at("receivers"), guest.userId);
    if (isThere) gift->at("receivers").push_back(guest.userId);
    Emit(guest.client, "receiveGift",
         {{"success", isThere},
          {"chatId", data.at("chatId")},
          {"message", isThere ? "" : "No such gift waits"}});
}

void ChatService::OnRequestGift(Guest& guest, const Json& data) {
    // A count that can't be read becomes 0 and is refused like a goal of nothing.
    const int goalCount = ReadCount(data.at("goalCount")).value_or(0);
    const Json& wanted = data.at("requestInfo");
    if (goalCount > 0) {
        Json request =
            NewMessage(data.at("teamId"), AuthorOf(guest), "r", data.at("eventId"), data.at("subType"));
        request["expiredAt"] = engine::ToIso8601(UtcNow() + std::chrono::days(1));
        // Only the id and index are copied from the client's requestInfo, so whatever else it
        // holds stays out of the log.
        request["requestData"] = {{"goalCount", goalCount},
                                  {"currentCount", 0},
                                  {"requestInfo",
                                   {{"id", wanted.at("id").get<std::string>()},
                                    {"index", ReadCount(wanted.at("index")).value_or(0)}}},
                                  {"contributors", Json::array()}};
        Publish(request);
    }
    Emit(guest.client, "requestGift",
         {{"success", goalCount > 0}, {"message", goalCount > 0 ? "" : "It asks for nothing"}});
}

void ChatService::OnTransferGift(Guest& guest, const Json& data) {
    Json* const request = FindMessage(data.at("teamId"), data.at("chatId"));
    const auto refuse = [&](const char* why) {
        Emit(guest.client, "transferGift", {{"success", false}, {"message", why}});
    };
    if (!request || !request->contains("requestData")) return refuse("No such request");
    // An expiry that can't be parsed counts as past, for an empty optional is less than any
    // moment.
    if (engine::ParseIso8601(request->at("expiredAt").get<std::string>()) < UtcNow())
        return refuse("The request has expired");
    Json& progress = request->at("requestData");
    const int count = ReadCount(data.at("count")).value_or(0), given = progress.at("currentCount");
    // With a goal of 10 and 7 given, 3 are taken and 4 refused, so currentCount can't pass the
    // goal. Subtracting, instead of adding the client's number, keeps a huge count from
    // overflowing.
    if (count <= 0 || count > progress.at("goalCount").get<int>() - given)
        return refuse("That many aren't needed");

    progress["currentCount"] = given + count;
    // One who gives twice is listed twice.
    progress["contributors"].push_back(guest.userId);
    // The same message goes out again under its old id. Publish would log it a second time.
    Broadcast(data.at("teamId"), "chat", *request);
    Emit(guest.client, "transferGift", {{"success", true}, {"message", ""}, {"chat", *request}});
}

}  // namespace backend
