#pragma once

#include "backend/socket_io/socket_io_service.h"
#include "backend/team/team_register.h"

#include <memory>
#include <set>

namespace backend {

class Teammates;

struct ChatAuthor {
    std::string userId;
    std::string name;
};

// The teams' chat. It keeps the last hundred messages of each, and the lives that were sent to absent players
// until those have acknowledged them. A client proves by its access token whose it is. Members and applicants
// may enter a team's room, and whoever is in it may post, in his own name.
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
    struct Guest {
        ClientId client;
        std::string account;
        std::string userId{};  // the same, once the client has said so too
        std::set<std::string> rooms{};
        size_t livesShown = 0;
    };
    using EventHandler = void (ChatService::*)(Guest& guest, const Json& data);

    void OnConnect(const ClientId& client, const Json& proof) override;
    void OnEvent(const ClientId& client, const std::string& event, const Json& data) override;
    void OnDisconnect(const ClientId& client) override { guests.erase(client); }
    void OnUndelivered(const ClientId& client, const std::string& event, const Json& data) override;
    void OnTick() override;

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

    ChatAuthor AuthorOf(const Guest& guest, const std::string& claimedName) const;
    ChatAuthor AuthorOfChat(const Guest& guest, const Json& chat) const;
    Json NewMessage(const std::string& teamId, const ChatAuthor& author, const std::string& type,
                    const std::string& text, const std::string& subType = "");
    void Publish(const Json& message);
    void Delete(const std::string& teamId, std::string chatId);
    // Null when there is none.
    Json* FindMessage(const std::string& teamId, const std::string& chatId);
    void Broadcast(const std::string& teamId, const std::string& event, const Json& data);
    void DeliverLife(const ChatAuthor& sender, const std::string& userId);
    std::string NewId(std::string_view kind);

    std::map<ClientId, Guest> guests;
    std::unique_ptr<Teammates> teammates;
};

}  // namespace backend
