#pragma once

#include "backend/socket_io/socket_io_service.h"
#include "backend/team/team_register.h"

#include <deque>
#include <map>
#include <memory>
#include <optional>

namespace backend {

class Teammates;

struct ChatAuthor {
    std::string userId;
    std::string name;
};

// The teams' chat. It keeps the last hundred messages of each, and every life until its player has
// acknowledged it. A client proves by its access token whose it is. Members and applicants may enter a team's
// room. What anybody may do there follows from what he is at that moment: who is no member hears only what is
// said in his own name, and posts no more than his request to join or that he has left.
class ChatService final : public SocketIoService {
public:
    static constexpr const char* name = "troupel-chat";

    explicit ChatService(const Site& site);
    ~ChatService() override;

    // Until then the made-up players do nothing. Call it before the first request.
    void WakeTeammates(uint64_t seed);

    // For the made-up players, and for tests while no request is under way.
    void Say(const std::string& teamId, const ChatAuthor& author, const std::string& type,
             const std::string& text, const std::string& subType = "");
    void AskForLives(const std::string& teamId, const ChatAuthor& author, const std::string& text);
    // Nothing happens without an open request, or when he has answered it already.
    void SendLife(const std::string& teamId, const ChatAuthor& sender, const std::string& requestUserId);
    // All of that type by that player.
    void Withdraw(const std::string& teamId, const std::string& userId, const std::string& type);
    // And puts him out of the room.
    void AnnounceKick(const std::string& teamId, const std::string& userId);
    // The oldest first.
    Json& Log(const std::string& teamId);
    TeamRegister Teams() const;

private:
    struct Presence {
        std::string memberName{};  // the last; empty unless he has been one since he entered
        int farewells = 3;         // as many lines as a leader needs who leaves
    };
    struct Guest {
        ClientId client;
        std::string account;
        std::string userId{};  // the same, once the client has said so too
        std::map<std::string, Presence> rooms{};
        std::deque<std::vector<std::string>> livesShown{};  // the ids in each list that he has yet to confirm
    };
    using EventHandler = void (ChatService::*)(Guest& guest, const Json& data);
    struct RoomEvent {
        EventHandler handler;
        int leastPower;
    };

    void OnConnect(const ClientId& client, const Json& proof) override;
    void OnEvent(const ClientId& client, const std::string& event, const Json& data) override;
    void OnDisconnect(const ClientId& client) override { guests.erase(client); }
    void OnTick() override;

    void HandleInRoom(const RoomEvent& event, Guest& guest, const Json& data);
    void OnEnter(Guest& guest, const Json& data);
    void OnLeave(Guest& guest, const Json& data);
    void OnChatLog(Guest& guest, const Json& data);
    void OnChat(Guest& guest, const Json& data);
    void OnDeleteChat(Guest& guest, const Json& data);
    void OnKick(Guest& guest, const Json& data);
    void OnJoinResult(Guest& guest, const Json& data);
    void OnRequestHeart(Guest& guest, const Json& data);
    void OnSendHeart(Guest& guest, const Json& data);
    void OnCheckHearts(Guest& guest, const Json& data);
    void OnHeartsReceived(Guest& guest, const Json& data);
    void OnSendGift(Guest& guest, const Json& data);
    void OnReceiveGift(Guest& guest, const Json& data);
    void OnRequestGift(Guest& guest, const Json& data);
    void OnTransferGift(Guest& guest, const Json& data);

    // A member's.
    ChatAuthor AuthorOf(const Guest& guest) const;
    // None when he may not write that.
    std::optional<ChatAuthor> AuthorOfChat(Guest& guest, const Json& chat) const;
    std::optional<ChatAuthor> AuthorOutside(Guest& guest, const Json& chat) const;
    Json NewMessage(const std::string& teamId, const ChatAuthor& author, const std::string& type,
                    const std::string& text, const std::string& subType = "");
    void Publish(const Json& message);
    void Delete(const std::string& teamId, std::string chatId);
    // Null when there is none.
    Json* FindMessage(const std::string& teamId, const std::string& chatId);
    // To the members, and to him whom it concerns.
    void Broadcast(const std::string& teamId, const std::string& event, const Json& data,
                   const std::string& concernedId = "");
    void DeliverLife(const ChatAuthor& sender, const std::string& userId);
    void ShowLives(Guest& guest);
    std::string NewId(std::string_view kind);

    std::map<ClientId, Guest> guests;
    std::unique_ptr<Teammates> teammates;
};

}  // namespace backend
