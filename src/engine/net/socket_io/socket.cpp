/*
 * Connects one namespace of the manager's connection with its handlers. isAsked says that a
 * connect has been sent, isOpen that the server has answered it; events emitted between the two
 * are held until the answer. The manager calls Connect, Receive and End as its sessions come and
 * go. Handlers are run through CallHandler, which logs a std::exception so that the remaining
 * handlers still get their turn.
 */
#include "engine/net/socket_io/socket.h"

#include "engine/core/console.h"
#include "engine/net/socket_io/socket_manager.h"

#include <stdexcept>

namespace engine::socket_io {
namespace {

void CallHandler(const Handler& handler, std::span<const std::any> arguments) {
    try {
        if (!handler.call(arguments))
            Console::Write(ConsoleEntry::Warning, "Socket :: an event without its arguments was dropped");
    } catch (const std::exception& error) {
        Console::Write(ConsoleEntry::Warning, std::string("Socket :: a handler failed: ") + error.what());
    }
}

}  // namespace

void Socket::Emit(std::string_view eventName, std::vector<OutgoingArgument> arguments, int id) {
    if (!isAsked) throw std::runtime_error("The socket is not connected");
    OutgoingPacket packet =
        manager.Parser().CreateOutgoing(*this, SocketIOEvent::Event, id, eventName, std::move(arguments));
    isOpen ? manager.Send(packet) : held.push_back(std::move(packet));
}

void Socket::EmitAck(std::vector<OutgoingArgument> arguments) {
    // Taking the id out lets a handler acknowledge its event once; a second call does nothing, nor
    // does one outside a handler.
    if (idBeingHandled != noId)
        Send(SocketIOEvent::Ack, std::exchange(idBeingHandled, noId), std::move(arguments));
}

const Handler* Socket::FirstHandler(const std::string& eventName) const {
    if (const auto found = handlers.find(eventName); found != handlers.end()) return &found->second.front();
    const auto awaited = awaitedAcknowledgements.find(eventName);
    return awaited == awaitedAcknowledgements.end() ? nullptr : &awaited->second;
}

void Socket::Send(SocketIOEvent event, int id, std::vector<OutgoingArgument> arguments) {
    manager.Send(manager.Parser().CreateOutgoing(*this, event, id, "", std::move(arguments)));
}

void Socket::Connect() {
    isAsked = true;
    std::vector<OutgoingArgument> proof;
    // Without authentication the list stays empty, and the connect packet has no payload.
    if (manager.options.authentication) proof.emplace_back(manager.options.authentication());
    Send(SocketIOEvent::Connect, noId, std::move(proof));
}

void Socket::Receive(const IncomingPacket& packet) {
    // Whatever still arrives after End is dropped.
    if (!isAsked) return;
    switch (packet.socketIOEvent) {
        case SocketIOEvent::Disconnect:
            return End();
        case SocketIOEvent::Connect:
            isOpen = true;
            // Held events go out before the handlers of Connect run, so they precede anything
            // those handlers emit.
            for (const OutgoingPacket& waiting : std::exchange(held, {}))
                manager.Send(waiting);
            return Raise(packet.eventName, packet.arguments);
        case SocketIOEvent::Ack:
        case SocketIOEvent::BinaryAck:
            // The entry is removed before the call, so a repeated acknowledgement finds nothing.
            if (const auto awaited = awaitedAcknowledgements.extract(packet.eventName))
                CallHandler(awaited.mapped(), packet.arguments);
            return;
        default:
            idBeingHandled = packet.id;
            Raise(packet.eventName, packet.arguments);
            idBeingHandled = noId;
    }
}

void Socket::End() {
    // Only the first call for a connection gets through, which is why Disconnect is raised once.
    // The state is cleared before that, so a handler of Disconnect already sees a closed socket,
    // and an Emit from it throws unless a new connection has been asked for.
    if (!std::exchange(isAsked, false)) return;
    isOpen = false;
    held.clear();
    awaitedAcknowledgements.clear();
    Raise(EventNameOf(SocketIOEvent::Disconnect), {});
}

void Socket::Raise(const std::string& eventName, std::span<const std::any> arguments) {
    const auto found = handlers.find(eventName);
    if (found == handlers.end()) return;
    // A copy, since a handler may add one.
    for (const Handler& handler : std::vector(found->second))
        CallHandler(handler, arguments);
}

}  // namespace engine::socket_io
