#pragma once

#include "backend/service.h"

#include <map>

namespace backend {

// A service that speaks Socket.IO on its root namespace, by long-polling. Its clients are forgotten when the
// back end stops; they then connect anew, as they do after a fault.
class SocketIoService : public Service {
public:
    // `path` is where its clients ask: "/socket/".
    SocketIoService(const Site& site, const std::string& path);
    ~SocketIoService() override;

    // For tests: as if the server had been killed and started again.
    void DropClients();

protected:
    using ClientId = std::string;

    // `proof` is what the client has sent along, or null. What this throws refuses the client. Events that
    // are emitted here reach it before the answer to its connect.
    virtual void OnConnect(const ClientId& client, const Json& proof) = 0;
    // `argument` is the event's first, or null. What this throws drops the event, and no more.
    virtual void OnEvent(const ClientId& client, const std::string& name, const Json& argument) = 0;
    virtual void OnDisconnect(const ClientId& client) = 0;
    // About once a second while a client is connected.
    virtual void OnTick() {}

    // Nothing happens when the client has gone.
    void Emit(const ClientId& client, const std::string& name, const Json& argument);

private:
    struct Client {
        std::vector<std::string> packets{};
        engine::TimeSpan pingDueAt;
        bool awaitsPong = false;
        bool isConnected = false;
        int polls = 0;
    };

    Reply Poll(const Request& request);
    Reply Post(const Request& request);
    Reply Handshake();
    std::optional<Reply> TakePackets(const ClientId& client);
    void Receive(const ClientId& client, std::string_view packet);
    void Admit(const ClientId& client, std::string_view proof);
    void ReceiveEvent(const ClientId& client, std::string_view packet);
    void Tick();
    void Drop(ClientId client);

    std::map<ClientId, Client> clients;
    engine::TimeSpan nextTickAt{};
};

}  // namespace backend
