#pragma once

#include "engine/net/socket_io/packet.h"

namespace engine::socket_io {

class Socket;
class SocketManager;

// Turns frames into packets and back, for one client. Nothing throws: what can't be read or written is
// logged as a warning and comes out as an empty packet.
class IParser {
public:
    virtual ~IParser() = default;

    // Empty too while the packet waits for its attachments.
    virtual IncomingPacket Parse(SocketManager& manager, std::string_view text) = 0;
    virtual IncomingPacket ParseBinary(SocketManager& manager, std::string bytes) = 0;
    virtual IncomingPacket MergeAttachements(SocketManager& manager, IncomingPacket packet) = 0;

    virtual OutgoingPacket CreateOutgoing(TransportEvent event, std::string_view payload) = 0;
    virtual OutgoingPacket CreateOutgoing(const Socket& socket, SocketIOEvent event, int id,
                                          std::string_view name, std::vector<OutgoingArgument> arguments) = 0;
};

// The packets of the published protocol, but for two things: an attachment reaches its handler through the
// JSON, as Base64, and an acknowledgement is written as its first argument alone.
class JsonPacketParser final : public IParser {
public:
    // A packet that announces more is dropped.
    static constexpr int mostAttachments = 64;

    JsonPacketParser() = default;
    explicit JsonPacketParser(const JsonStyle& settings) : settings(settings) {}

    IncomingPacket Parse(SocketManager& manager, std::string_view text) override;
    IncomingPacket ParseBinary(SocketManager& manager, std::string bytes) override;
    IncomingPacket MergeAttachements(SocketManager& manager, IncomingPacket packet) override;

    OutgoingPacket CreateOutgoing(TransportEvent event, std::string_view payload) override;
    OutgoingPacket CreateOutgoing(const Socket& socket, SocketIOEvent event, int id, std::string_view name,
                                  std::vector<OutgoingArgument> arguments) override;

private:
    void ReadData(SocketManager& manager, IncomingPacket& packet, std::string_view payload) const;

    IncomingPacket packetWithAttachment;
    JsonStyle settings;
};

}  // namespace engine::socket_io
