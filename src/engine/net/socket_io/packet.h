#pragma once

#include "engine/core/json/json_record.h"

#include <any>
#include <cstdint>
#include <string>
#include <variant>
#include <vector>

// Socket.IO, protocol 5, over Engine.IO 4.
namespace engine::socket_io {

// The numbers are those of the wire.
enum class TransportEvent { Unknown = -1, Open, Close, Ping, Pong, Message, Upgrade, Noop };
enum class SocketIOEvent { Unknown = -1, Connect, Disconnect, Event, Ack, Error, BinaryEvent, BinaryAck };

using Bytes = std::vector<uint8_t>;

inline constexpr int noId = -1;
inline constexpr std::string_view rootNamespace = "/";

// Stands in the JSON of a packet for one of its binary attachments.
struct Placeholder {
    int num = 0;

    void Fields(JsonFields& fields);
};

// What the server answers a connect with.
struct ConnectResponse {
    std::string sid;

    void Fields(JsonFields& fields);
};

// The server's refusal, or a failure of the connection itself, which has the code 0.
struct Error {
    int code = 0;
    std::string message;

    void Fields(JsonFields& fields);
    std::string ToString() const;
};

struct IncomingPacket {
    TransportEvent transportEvent = TransportEvent::Unknown;
    SocketIOEvent socketIOEvent = SocketIOEvent::Unknown;
    int id = noId;
    std::string nameSpace{};
    int attachmentCount = 0;
    std::vector<std::string> attachments{};
    std::string eventName{};
    // One for each parameter of the event's first handler; empty where there is no value for it.
    std::vector<std::any> arguments{};
    // The unread payload: that of a packet of the transport's own, or of one that waits for attachments.
    std::string payload{};

    bool IsEmpty() const { return transportEvent == TransportEvent::Unknown; }
};

using OutgoingArgument = std::variant<JsonValue, Bytes>;

// Without a text when it could not be written.
struct OutgoingPacket {
    std::string text;
    std::vector<Bytes> attachments{};
};

// The names under which a socket keeps the handlers of packets that bring no name.
std::string EventNameOf(SocketIOEvent event);
std::string AcknowledgementName(int id);

}  // namespace engine::socket_io
