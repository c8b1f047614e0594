#pragma once

#include "engine/net/socket_io/handler.h"

#include <map>

namespace engine::socket_io {

// One namespace of a SocketManager's connection. It lives as long as its manager, across reconnections.
//
//     socket.On<KickData>("kick", [](KickData data) { ... });
//     socket.Emit("enterTeamChat", {ToJson(request)});
class Socket {
public:
    Socket(SocketManager& manager, std::string nameSpace)
        : manager(manager), nameSpace(std::move(nameSpace)) {}

    SocketManager& Manager() const { return manager; }
    const std::string& Namespace() const { return nameSpace; }
    // Whether the server has answered the connect, and nothing has been lost since.
    bool IsOpen() const { return isOpen; }

    // The first handler of a name decides what the arguments are read into: see MakeHandler. What a handler
    // throws is logged.
    template <typename... Parameters, typename Function>
    void On(const std::string& eventName, Function function) {
        handlers[eventName].push_back(MakeHandler<Parameters...>(std::move(function)));
    }
    // Connect brings a ConnectResponse, Error an Error. Disconnect brings nothing; it is raised once for
    // each connection that ends, however it does, and before the next one begins.
    template <typename... Parameters, typename Function>
    void On(SocketIOEvent event, Function function) {
        On<Parameters...>(EventNameOf(event), std::move(function));
    }

    // Throws without a connection: nothing is kept for a later one. What is emitted while the server has
    // yet to answer the connect goes out after that answer.
    void Emit(std::string_view eventName, std::vector<OutgoingArgument> arguments = {}) {
        Emit(eventName, std::move(arguments), noId);
    }
    // The function is called when the server acknowledges it, and never if the connection ends first.
    template <typename... Parameters, typename Function>
    void EmitExpectingAcknowledgement(std::string_view eventName, std::vector<OutgoingArgument> arguments,
                                      Function function) {
        const int id = nextId++;
        Emit(eventName, std::move(arguments), id);
        awaitedAcknowledgements.emplace(AcknowledgementName(id),
                                        MakeHandler<Parameters...>(std::move(function)));
    }
    // In a handler: acknowledges its event, if the server has asked for that.
    void EmitAck(std::vector<OutgoingArgument> arguments = {});

    const Handler* FirstHandler(const std::string& eventName) const;

private:
    friend class SocketManager;

    void Emit(std::string_view eventName, std::vector<OutgoingArgument> arguments, int id);
    void Send(SocketIOEvent event, int id = noId, std::vector<OutgoingArgument> arguments = {});

    void Connect();
    void Receive(const IncomingPacket& packet);
    void End();
    void Raise(const std::string& eventName, std::span<const std::any> arguments);

    SocketManager& manager;
    std::string nameSpace;
    std::map<std::string, std::vector<Handler>> handlers;
    std::map<std::string, Handler> awaitedAcknowledgements;
    std::vector<OutgoingPacket> held;
    bool isAsked = false;
    bool isOpen = false;
    int nextId = 0;
    int idBeingHandled = noId;
};

}  // namespace engine::socket_io
