#include "backend/team/chat_service.h"

#include "backend/backend.h"
#include "backend/people/population.h"
#include "backend/services/account_service.h"
#include "backend/team/team_service.h"
#include "backend/team/teammates.h"
#include "engine/core/iso_date.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr size_t messagesKept = 100;
constexpr size_t livesPerRequest = 5;

}  // namespace

ChatService::ChatService(const Site& site) : SocketIoService(site, "/socket/") {
    SetInitialState({{"lastId", 0}, {"logs", Json::object()}, {"lives", Json::object()}});
}

ChatService::~ChatService() = default;

void ChatService::WakeTeammates(uint64_t seed) {
    teammates = std::make_unique<Teammates>(*this, seed);
}

TeamRegister ChatService::Teams() const {
    return Servers().Get<TeamService>().Register();
}

// -- connections and rooms

void ChatService::OnConnect(const ClientId& client, const Json& proof) {
    const std::string token = proof.is_object() ? proof.value("token", "") : "";
    guests[client] = {client, Servers().Get<AccountService>().AccountOfToken(token)};
    Emit(client, "requestInfo", {{"cid", client}});
}

void ChatService::OnEvent(const ClientId& client, const std::string& event, const Json& data) {
    static const std::map<std::string, EventHandler> anywhere = {
        {"enterTeamChat", &ChatService::OnEnter},
        {"leaveTeamChat", &ChatService::OnLeave},
        {"checkHeartMessage", &ChatService::OnCheckHearts},
        {"heartMessageReceive", &ChatService::OnHeartsReceived},
        {"receiveGift", &ChatService::OnReceiveGift}};
    static const std::map<std::string, EventHandler> inRoom = {
        {"chatlog", &ChatService::OnChatLog},
        {"chat", &ChatService::OnChat},
        {"deleteChat", &ChatService::OnDeleteChat},
        {"kick", &ChatService::OnKick},
        {"joinPrivateTeamResult", &ChatService::OnJoinResult},
        {"requestHeart", &ChatService::OnRequestHeart},
        {"sendHeart", &ChatService::OnSendHeart},
        {"sendGift", &ChatService::OnSendGift},
        {"requestGift", &ChatService::OnRequestGift},
        {"transferGift", &ChatService::OnTransferGift}};

    Guest& guest = guests.at(client);
    RefuseLongWriting(data);
    if (event == "responseInfo") {
        if (data.at("userId") != guest.account) throw std::runtime_error("the client names another account");
        guest = {client, guest.account, guest.account};
    } else if (guest.userId.empty()) {
        throw std::runtime_error(event + " came before responseInfo");
    } else if (anywhere.contains(event)) {
        (this->*anywhere.at(event))(guest, data);
    } else if (!inRoom.contains(event)) {
        throw std::runtime_error("the chat knows no " + event);
    } else if (guest.rooms.contains(data.at("teamId"))) {
        (this->*inRoom.at(event))(guest, data);
    }
}

void ChatService::OnTick() {
    if (!teammates) return;
    std::set<std::string> rooms;
    for (const auto& [client, guest] : guests)
        rooms.insert(guest.rooms.begin(), guest.rooms.end());
    teammates->Live(UtcNow(), rooms);
}

void ChatService::OnEnter(Guest& guest, const Json& data) {
    const std::string teamId = data.at("teamId");
    const TeamRegister teams = Teams();
    const bool mayEnter = !teamId.empty() && (teams.TeamIdOf(guest.userId) == teamId ||
                                              teams.IsWaitingFor(guest.userId, teamId));
    if (mayEnter && teammates) teammates->PrepareRoom(teamId, UtcNow());
    if (mayEnter) guest.rooms.insert(teamId);
    Emit(guest.client, "enterTeamResult", {{"result", mayEnter}});
}

void ChatService::OnLeave(Guest& guest, const Json& data) {
    Emit(guest.client, "leaveTeamResult", {{"result", guest.rooms.erase(data.at("teamId")) > 0}});
}

// It only passes on what the team service has done.
void ChatService::OnKick(Guest&, const Json& data) {
    const std::string teamId = data.at("teamId"), userId = data.at("userId");
    if (Teams().TeamIdOf(userId) != teamId) AnnounceKick(teamId, userId);
}

void ChatService::AnnounceKick(const std::string& teamId, const std::string& userId) {
    for (auto& [client, guest] : guests) {
        if (guest.rooms.contains(teamId)) Emit(client, "kick", {{"userId", userId}});
        if (guest.userId == userId) guest.rooms.erase(teamId);
    }
}

// One who was turned down stays in the room: his game believes so, and may ask again.
void ChatService::OnJoinResult(Guest&, const Json& data) {
    Withdraw(data.at("teamId"), data.at("requestUserId"), "j");
}

void ChatService::Broadcast(const std::string& teamId, const std::string& event, const Json& data) {
    for (const auto& [client, guest] : guests) {
        if (guest.rooms.contains(teamId)) Emit(client, event, data);
    }
}

// -- messages

Json& ChatService::Log(const std::string& teamId) {
    Json& log = State()["logs"][teamId];
    if (log.is_null()) log = Json::array();
    return log;
}

std::string ChatService::NewId(std::string_view kind) {
    Json& last = State().at("lastId");
    last = last.get<int>() + 1;
    return fmt::format("{}-{}", kind, last.get<int>());
}

Json ChatService::NewMessage(const std::string& teamId, const ChatAuthor& author, const std::string& type,
                             const std::string& text, const std::string& subType) {
    return {{"_id", NewId("chat")}, {"teamId", teamId},         {"type", type},
            {"subType", subType},   {"userId", author.userId},  {"userName", author.name},
            {"context", text},      {"senders", Json::array()}, {"createdAt", engine::ToIso8601(UtcNow())}};
}

void ChatService::Publish(const Json& message) {
    Json& log = Log(message.at("teamId"));
    log.push_back(message);
    if (log.size() > messagesKept) log.erase(0);
    Broadcast(message.at("teamId"), "chat", message);
    if (teammates) teammates->Hear(message, UtcNow());
}

void ChatService::Say(const std::string& teamId, const ChatAuthor& author, const std::string& type,
                      const std::string& text, const std::string& subType) {
    Publish(NewMessage(teamId, author, type, text, subType));
}

Json* ChatService::FindMessage(const std::string& teamId, const std::string& chatId) {
    for (Json& message : Log(teamId)) {
        if (message.at("_id") == chatId) return &message;
    }
    return nullptr;
}

void ChatService::Delete(const std::string& teamId, std::string chatId) {
    if (std::erase_if(Log(teamId).get_ref<Json::array_t&>(),
                      [&](const Json& message) { return message.at("_id") == chatId; }))
        Broadcast(teamId, "deleteChat", {{"chatId", chatId}});
}

void ChatService::Withdraw(const std::string& teamId, const std::string& userId, const std::string& type) {
    const Json before = Log(teamId);
    for (const Json& message : before) {
        if (message.at("type") == type && message.at("userId") == userId) Delete(teamId, message.at("_id"));
    }
}

void ChatService::OnChatLog(Guest& guest, const Json& data) {
    Json log = Log(data.at("teamId"));
    for (Json& message : log) {
        if (message.contains("receivers"))
            message["canReceiveReward"] = !Lists(message["receivers"], guest.userId);
    }
    Emit(guest.client, "chatlog", log);
}

void ChatService::OnChat(Guest& guest, const Json& data) {
    Say(data.at("teamId"), AuthorOfChat(guest, data), data.at("type"), data.at("message"),
        data.at("subType"));
}

// Who has just left a team has no name there any more.
ChatAuthor ChatService::AuthorOf(const Guest& guest, const std::string& claimedName) const {
    const Json member = Teams().Member(guest.userId);
    return {guest.userId, member.is_null() ? claimedName : member.at("name").get<std::string>()};
}

// By a message in his own name an applicant's game learns that he is in: it comes from the leader who has let
// him in.
ChatAuthor ChatService::AuthorOfChat(const Guest& guest, const Json& chat) const {
    const std::string teamId = chat.at("teamId"), named = chat.at("userId");
    const Json sender = Teams().Member(guest.userId), newcomer = Teams().Member(named);
    const bool isWelcome = chat.at("subType") == "accept" && chat.at("type") == "s" && !sender.is_null() &&
                           sender.at("teamId") == teamId && sender.at("rank") != ranks::member &&
                           !newcomer.is_null() && newcomer.at("teamId") == teamId;
    if (isWelcome) return {named, newcomer.at("name")};
    return AuthorOf(guest, chat.at("userName"));
}

void ChatService::OnDeleteChat(Guest&, const Json& data) {
    Delete(data.at("teamId"), data.at("chatId"));
}

// -- lives

void ChatService::AskForLives(const std::string& teamId, const ChatAuthor& author, const std::string& text) {
    Withdraw(teamId, author.userId, "h");
    Say(teamId, author, "h", text);
}

void ChatService::SendLife(const std::string& teamId, const ChatAuthor& sender,
                           const std::string& requestUserId) {
    Json& log = Log(teamId);
    const auto request = std::find_if(log.begin(), log.end(), [&](const Json& message) {
        return message.at("type") == "h" && message.at("userId") == requestUserId;
    });
    if (request == log.end() || sender.userId == requestUserId ||
        Lists(request->at("senders"), sender.userId))
        return;
    request->at("senders").push_back(sender.userId);
    // The clients close it by their own count.
    if (request->at("senders").size() >= livesPerRequest) log.erase(request);
    Broadcast(teamId, "raiseHeartCount",
              {{"teamId", teamId},
               {"requestUserId", requestUserId},
               {"senderUserId", sender.userId},
               {"type", "h"}});
    if (!Population::Shared().FindPlayer(requestUserId)) DeliverLife(sender, requestUserId);
}

void ChatService::DeliverLife(const ChatAuthor& sender, const std::string& userId) {
    for (const auto& [client, guest] : guests) {
        if (guest.userId == userId && !guest.rooms.empty())
            return Emit(client, "heartReceive", {{"userName", sender.name}});
    }
    const Json life{{"_id", NewId("life")}, {"userId", sender.userId}, {"senderName", sender.name}};
    State()["lives"][userId].push_back(life);
}

// Of all that a bad line swallows, only this would be missed.
void ChatService::OnUndelivered(const ClientId& client, const std::string& event, const Json& data) {
    if (event != "heartReceive") return;
    Guest& gone = guests.at(client);
    gone.rooms.clear();
    DeliverLife({"", data.at("userName")}, gone.userId);
}

void ChatService::OnRequestHeart(Guest& guest, const Json& data) {
    AskForLives(data.at("teamId"), AuthorOf(guest, data.at("requestUserName")), data.at("message"));
}

void ChatService::OnSendHeart(Guest& guest, const Json& data) {
    SendLife(data.at("teamId"), AuthorOf(guest, data.at("senderUserName")), data.at("requestUserId"));
}

void ChatService::OnCheckHearts(Guest& guest, const Json&) {
    const Json lives = State().at("lives").value(guest.userId, Json::array());
    guest.livesShown = lives.size();
    Emit(guest.client, "heartMessage", lives);
}

// Those that came after he asked stay.
void ChatService::OnHeartsReceived(Guest& guest, const Json&) {
    for (; guest.livesShown > 0; --guest.livesShown)
        State().at("lives").at(guest.userId).erase(0);
}

}  // namespace backend
