/*
 * Runs the chat rooms of the teams over a socket and hands lives from player to player. A client
 * connects, is asked who it is, and may use the other events only once its answer matches the
 * account of its token. OnEvent calls a handler directly or through HandleInRoom, which wants an
 * entered room and enough power in the team. Publish puts a message into the log in State, sends
 * it to the room and lets the teammates hear it. Lives wait in State under their receiver until a
 * list that showed them is confirmed.
 */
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

// Half of the log is for what somebody waits for: requests for lives, items or a place in the team, and
// gifts. So neither that nor talk pushes out the other.
void DropOldest(Json& log) {
    // A log of 100 with 51 such messages loses its oldest request or gift; one with 50 loses its
    // oldest line of talk. The log mustn't be empty, for the search would then give end(), which
    // erase can't take. In any other log the kind looked for occurs at least once.
    const auto isWaitedFor = [](const Json& message) {
        return std::string_view("hrjg").find(message.at("type").get<std::string>()) != std::string_view::npos;
    };
    const bool waitTooMany = std::count_if(log.begin(), log.end(), isWaitedFor) > std::ssize(log) / 2;
    log.erase(std::find_if(log.begin(), log.end(),
                           [&](const Json& message) { return isWaitedFor(message) == waitTooMany; }));
}

}  // namespace

ChatService::ChatService(const Site& site) : SocketIoService(site, "/socket/") {
    // One lastId numbers messages, gifts and lives alike. The logs are keyed by team, the lives by
    // the player who is to get them.
    SetInitialState({{"lastId", 0}, {"logs", Json::object()}, {"lives", Json::object()}});
}

// It stands here, where Teammates is a complete type. The header only declares that class, and
// unique_ptr can't destroy an incomplete one.
ChatService::~ChatService() = default;

void ChatService::WakeTeammates(uint64_t seed) {
    teammates = std::make_unique<Teammates>(*this, seed);
}

TeamRegister ChatService::Teams() const {
    return Servers().Get<TeamService>().Register();
}

// -- connections and rooms

void ChatService::OnConnect(const ClientId& client, const Json& proof) {
    // A proof that is no object counts as an empty token. The guest starts without a userId, which
    // keeps everything but responseInfo closed to him.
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
    // The number is the least power for the event. With 0 the handler decides for itself, so
    // applicants and those who have just left get through to it; 1 takes a member.
    static const std::map<std::string, RoomEvent> inRoom = {
        {"chatlog", {&ChatService::OnChatLog, 0}},
        {"chat", {&ChatService::OnChat, 0}},
        {"deleteChat", {&ChatService::OnDeleteChat, 0}},
        {"kick", {&ChatService::OnKick, coLeadersPower}},
        {"joinPrivateTeamResult", {&ChatService::OnJoinResult, coLeadersPower}},
        {"requestHeart", {&ChatService::OnRequestHeart, 1}},
        {"sendHeart", {&ChatService::OnSendHeart, 1}},
        {"sendGift", {&ChatService::OnSendGift, 1}},
        {"requestGift", {&ChatService::OnRequestGift, 1}},
        {"transferGift", {&ChatService::OnTransferGift, 1}}};

    Guest& guest = guests.at(client);
    // It stands before the branches, so it covers responseInfo as well as the handlers.
    RefuseLongWriting(data);
    if (event == "responseInfo") {
        if (data.at("userId") != guest.account) throw std::runtime_error("the client names another account");
        // The new guest has no rooms and no lists to confirm, so a client that answers a second
        // time must enter its rooms again. With an empty account the userId stays empty too, and
        // the next branch goes on refusing.
        guest = {client, guest.account, guest.account};
    } else if (guest.userId.empty()) {
        throw std::runtime_error(event + " came before responseInfo");
    } else if (anywhere.contains(event)) {
        (this->*anywhere.at(event))(guest, data);
    } else if (!inRoom.contains(event)) {
        throw std::runtime_error("the chat knows no " + event);
    } else {
        HandleInRoom(inRoom.at(event), guest, data);
    }
}

// Power is read from the register for each event, so a promotion or a departure counts from the
// next one on. An event for a room he hasn't entered, or beyond his power, is dropped without an
// answer.
void ChatService::HandleInRoom(const RoomEvent& event, Guest& guest, const Json& data) {
    const std::string teamId = data.at("teamId");
    const auto room = guest.rooms.find(teamId);
    if (room == guest.rooms.end()) return;
    const Json sender = Teams().Member(guest.userId);
    const int power = PowerIn(teamId, sender);
    // Kept for the time after he has left, when the register no longer shows him in this team:
    // AuthorOutside signs his farewell with it. Any event in the room refreshes it, even chatlog.
    if (power > 0) room->second.memberName = sender.at("name");
    if (power >= event.leastPower) (this->*event.handler)(guest, data);
}

void ChatService::OnTick() {
    if (!teammates) return;
    // A set, so that a room with several guests is named once.
    std::set<std::string> rooms;
    for (const auto& [client, guest] : guests) {
        for (const auto& [teamId, presence] : guest.rooms)
            rooms.insert(teamId);
    }
    teammates->Live(UtcNow(), rooms);
}

void ChatService::OnEnter(Guest& guest, const Json& data) {
    const std::string teamId = data.at("teamId");
    const TeamRegister teams = Teams();
    const bool mayEnter = !teamId.empty() && (teams.TeamIdOf(guest.userId) == teamId ||
                                              teams.IsWaitingFor(guest.userId, teamId));
    // Unless he had entered before, he isn't in the room yet: a line published meanwhile goes into
    // the log but not out to him, and chatlog brings it.
    if (mayEnter && teammates) teammates->PrepareRoom(teamId, UtcNow());
    // The first entry creates the presence with its 3 farewells; entering again keeps what was
    // there.
    if (mayEnter) guest.rooms[teamId];
    Emit(guest.client, "enterTeamResult", {{"result", mayEnter}});
}

void ChatService::OnLeave(Guest& guest, const Json& data) {
    Emit(guest.client, "leaveTeamResult", {{"result", guest.rooms.erase(data.at("teamId")) > 0}});
}

// It only passes on what the team service has done.
void ChatService::OnKick(Guest&, const Json& data) {
    const std::string teamId = data.at("teamId"), userId = data.at("userId");
    // While the register still has him in the team, nothing is announced.
    if (Teams().TeamIdOf(userId) != teamId) AnnounceKick(teamId, userId);
}

void ChatService::AnnounceKick(const std::string& teamId, const std::string& userId) {
    // The broadcast must come before the rooms are erased, since it reaches only guests who are in
    // the room. He is named as the one concerned because he may no longer be a member. Then each
    // of his connections loses the room.
    Broadcast(teamId, "kick", {{"userId", userId}}, userId);
    for (auto& [client, guest] : guests) {
        if (guest.userId == userId) guest.rooms.erase(teamId);
    }
}

// One who was turned down stays in the room: his game believes so, and may ask again.
void ChatService::OnJoinResult(Guest&, const Json& data) {
    // Accepted or refused, the request is answered and leaves the log; the outcome itself isn't
    // read here.
    Withdraw(data.at("teamId"), data.at("requestUserId"), "j");
}

void ChatService::Broadcast(const std::string& teamId, const std::string& event, const Json& data,
                            const std::string& concernedId) {
    const TeamRegister teams = Teams();
    for (const auto& [client, guest] : guests) {
        // An empty concernedId would match a guest without a userId, but such a guest can't have
        // entered a room.
        const bool mayHear = guest.userId == concernedId || teams.TeamIdOf(guest.userId) == teamId;
        if (guest.rooms.contains(teamId) && mayHear) Emit(client, event, data);
    }
}

// -- messages

Json& ChatService::Log(const std::string& teamId) {
    // Indexing creates the entry, so even a look at a team without messages leaves an empty log in
    // State. The reference leads into the stored array, and changes made through it are kept.
    Json& log = State()["logs"][teamId];
    if (log.is_null()) log = Json::array();
    return log;
}

// All kinds share one counter: chat-7 may be followed by gift-8 and life-9.
std::string ChatService::NewId(std::string_view kind) {
    Json& last = State().at("lastId");
    last = last.get<int>() + 1;
    return fmt::format("{}-{}", kind, last.get<int>());
}

// Builds the message and uses up an id, but logs nothing, so gifts and requests can add their own
// fields before Publish. SendLife later fills the senders.
Json ChatService::NewMessage(const std::string& teamId, const ChatAuthor& author, const std::string& type,
                             const std::string& text, const std::string& subType) {
    return {{"_id", NewId("chat")}, {"teamId", teamId},         {"type", type},
            {"subType", subType},   {"userId", author.userId},  {"userName", author.name},
            {"context", text},      {"senders", Json::array()}, {"createdAt", engine::ToIso8601(UtcNow())}};
}

// One falls out before one is added: a log of 99 grows to 100, and a log of 100 stays there. The
// message must be the caller's own and no reference into the log, whose elements move here. It is
// logged before the teammates hear it, so an answer of theirs comes after it.
void ChatService::Publish(const Json& message) {
    Json& log = Log(message.at("teamId"));
    if (log.size() >= messagesKept) DropOldest(log);
    log.push_back(message);
    Broadcast(message.at("teamId"), "chat", message, message.at("userId"));
    if (teammates) teammates->Hear(message, UtcNow());
}

void ChatService::Say(const std::string& teamId, const ChatAuthor& author, const std::string& type,
                      const std::string& text, const std::string& subType) {
    Publish(NewMessage(teamId, author, type, text, subType));
}

// Changes through the pointer reach the stored log. It holds only until a message is added or
// erased.
Json* ChatService::FindMessage(const std::string& teamId, const std::string& chatId) {
    for (Json& message : Log(teamId)) {
        if (message.at("_id") == chatId) return &message;
    }
    return nullptr;
}

// The id is a copy and so outlives the message it was read from. Nothing is sent when no message
// had it. Only members hear of the deletion, as nobody is named as concerned.
void ChatService::Delete(const std::string& teamId, std::string chatId) {
    if (std::erase_if(Log(teamId).get_ref<Json::array_t&>(),
                      [&](const Json& message) { return message.at("_id") == chatId; }))
        Broadcast(teamId, "deleteChat", {{"chatId", chatId}});
}

void ChatService::Withdraw(const std::string& teamId, const std::string& userId, const std::string& type) {
    // A copy, since Delete erases from the log while this loop runs.
    const Json before = Log(teamId);
    for (const Json& message : before) {
        if (message.at("type") == type && message.at("userId") == userId) Delete(teamId, message.at("_id"));
    }
}

void ChatService::OnChatLog(Guest& guest, const Json& data) {
    const std::string teamId = data.at("teamId");
    // A copy for this one reader, so neither the filter nor the flag below changes the stored log.
    Json log = Log(teamId);
    if (Teams().TeamIdOf(guest.userId) != teamId)
        std::erase_if(log.get_ref<Json::array_t&>(),
                      [&](const Json& message) { return message.at("userId") != guest.userId; });
    for (Json& message : log) {
        // A gift is stored with the flag true; here it turns false for a reader who is already
        // among its receivers.
        if (message.contains("receivers"))
            message["canReceiveReward"] = !Lists(message["receivers"], guest.userId);
    }
    Emit(guest.client, "chatlog", log);
}

// Lives and gifts have events of their own. A type that the games don't know would trouble all who read it.
void ChatService::OnChat(Guest& guest, const Json& data) {
    constexpr std::array writtenTypes{"n", "s", "j", "k", "e"};
    const std::string teamId = data.at("teamId"), type = data.at("type");
    const std::optional<ChatAuthor> author = AuthorOfChat(guest, data);
    if (!author || std::ranges::count(writtenTypes, type) == 0) return;
    // Or an applicant could fill the log, from which the oldest lines fall.
    if (type == "j") Withdraw(teamId, author->userId, type);
    Say(teamId, *author, type, data.at("message"), data.at("subType"));
}

// This works for applicants too, as the register holds their names. For somebody without a record
// at() throws.
ChatAuthor ChatService::AuthorOf(const Guest& guest) const {
    return {guest.userId, Teams().Member(guest.userId).at("name")};
}

// By a message in his own name an applicant's game learns that he is in: it comes from the leader who has let
// him in.
std::optional<ChatAuthor> ChatService::AuthorOfChat(Guest& guest, const Json& chat) const {
    const std::string teamId = chat.at("teamId"), named = chat.at("userId");
    const int power = PowerIn(teamId, Teams().Member(guest.userId));
    if (power == 0) return AuthorOutside(guest, chat);
    // The userId in the chat counts only for this welcome. A member who names somebody else in an
    // ordinary line still writes under his own name.
    const Json newcomer = Teams().Member(named);
    const bool isWelcome = chat.at("subType") == "accept" && chat.at("type") == "s" &&
                           power >= coLeadersPower && PowerIn(teamId, newcomer) > 0;
    return isWelcome ? ChatAuthor{named, newcomer.at("name")} : AuthorOf(guest);
}

std::optional<ChatAuthor> ChatService::AuthorOutside(Guest& guest, const Json& chat) const {
    const std::string teamId = chat.at("teamId"), subType = chat.at("subType");
    if (chat.at("type") == "j" && Teams().IsWaitingFor(guest.userId, teamId)) return AuthorOf(guest);
    // The game tells the team of it once he has left.
    Presence& presence = guest.rooms.at(teamId);
    const bool isFarewell = chat.at("type") == "s" && (subType == "leave" || subType == "promote");
    // The count is touched last, so a line refused for another reason costs no farewell. It stands
    // at 3, 2 and 1 for the lines that pass; the fourth finds 0 and is refused.
    if (!isFarewell || presence.memberName.empty() || presence.farewells-- <= 0) return std::nullopt;
    return ChatAuthor{guest.userId, presence.memberName};
}

void ChatService::OnDeleteChat(Guest& guest, const Json& data) {
    const std::string teamId = data.at("teamId"), chatId = data.at("chatId");
    const Json* const message = FindMessage(teamId, chatId);
    if (!message) return;
    // Whoever is in the room may take back his own message, even an applicant. Another's needs at
    // least a co-leader.
    const bool isOwn = message->at("userId") == guest.userId;
    if (isOwn || PowerIn(teamId, Teams().Member(guest.userId)) >= coLeadersPower) Delete(teamId, chatId);
}

// -- lives

void ChatService::AskForLives(const std::string& teamId, const ChatAuthor& author, const std::string& text) {
    // This leaves one open request for each player, so SendLife can find it by the player alone.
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
    // He is added before the count is compared, so the fifth sender still gives his life and
    // closes the request with it. Erasing ends the iterator, so nothing further down may use it.
    request->at("senders").push_back(sender.userId);
    // The clients close it by their own count.
    if (request->at("senders").size() >= livesPerRequest) log.erase(request);
    Broadcast(teamId, "raiseHeartCount",
              {{"teamId", teamId},
               {"requestUserId", requestUserId},
               {"senderUserId", sender.userId},
               {"type", "h"}});
    // A life for a made-up player shows in the room but isn't stored.
    if (!Population::Shared().FindPlayer(requestUserId)) DeliverLife(sender, requestUserId);
}

// Of all that a bad line or a restart swallows, only a life would be missed. So it has an id, by which his
// game takes it once, and waits here until that has confirmed it. A line that is already dead may still be
// among his.
void ChatService::DeliverLife(const ChatAuthor& sender, const std::string& userId) {
    // Stored first, because ShowLives reads the list from State. If he isn't connected, the life
    // waits there until his game sends checkHeartMessage.
    State()["lives"][userId].push_back(
        {{"_id", NewId("life")}, {"userId", sender.userId}, {"senderName", sender.name}});
    for (auto& [client, guest] : guests) {
        if (guest.userId == userId) ShowLives(guest);
    }
}

void ChatService::ShowLives(Guest& guest) {
    // The whole list goes out each time, with lives that were shown before but not yet confirmed.
    const Json lives = State().at("lives").value(guest.userId, Json::array());
    std::vector<std::string> ids;
    for (const Json& life : lives)
        ids.push_back(life.at("_id"));
    // A game confirms no empty list.
    if (!ids.empty()) guest.livesShown.push_back(std::move(ids));
    Emit(guest.client, "heartMessage", lives);
}

// Lives are asked for and sent with a least power of 1, so AuthorOf finds a record, and the name
// comes from the register and not from the data.
void ChatService::OnRequestHeart(Guest& guest, const Json& data) {
    AskForLives(data.at("teamId"), AuthorOf(guest), data.at("message"));
}

void ChatService::OnSendHeart(Guest& guest, const Json& data) {
    SendLife(data.at("teamId"), AuthorOf(guest), data.at("requestUserId"));
}

void ChatService::OnCheckHearts(Guest& guest, const Json&) {
    ShowLives(guest);
}

// It names no life, and so means the oldest list that he hasn't confirmed.
void ChatService::OnHeartsReceived(Guest& guest, const Json&) {
    if (guest.livesShown.empty()) return;
    const std::vector<std::string> ids = std::move(guest.livesShown.front());
    guest.livesShown.pop_front();
    // Lives that came after that list was shown stay. If life-3 was shown, and then life-3 with
    // life-4, the first receipt removes life-3 and the second life-4; it doesn't matter that
    // life-3 is gone by then.
    std::erase_if(State().at("lives").at(guest.userId).get_ref<Json::array_t&>(), [&](const Json& life) {
        return std::ranges::count(ids, life.at("_id").get<std::string>()) > 0;
    });
}

}  // namespace backend
