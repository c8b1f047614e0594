/*
 * Turns an event, its id and its arguments into the text of one Socket.IO packet plus the binary
 * attachments that go with it. The arguments are sorted first, in the constructor, because an
 * attachment changes the packet's type, and type and attachment count stand at the front of the
 * text. The Append methods then extend the same text to the right, so they must run once each and
 * in the order CreateOutgoing uses.
 */
#include "engine/core/encoding/crypto.h"
#include "engine/net/socket_io/packet_parser.h"
#include "engine/net/socket_io/socket.h"

#include <fmt/format.h>

namespace engine::socket_io {
namespace {

// Writes one packet from the left.
class OutgoingPacketState {
public:
    OutgoingPacketState(SocketIOEvent event, std::vector<OutgoingArgument> arguments) : event(event) {
        ProcessBinaryAttachments(std::move(arguments));
    }

    void AppendTransportAndSocketIOEvent() {
        packet.text = fmt::format("{}{}", static_cast<int>(TransportEvent::Message), static_cast<int>(event));
        // An Event "a" with id 7 and one Bytes argument in the namespace /chat becomes
        // 451-/chat,7["a",…], with a placeholder where the bytes were.
        if (event == SocketIOEvent::BinaryEvent || event == SocketIOEvent::BinaryAck)
            packet.text += fmt::format("{}-", packet.attachments.size());
    }

    void AppendNamespace(std::string_view nameSpace) {
        isCommaDue = nameSpace != rootNamespace;
        if (isCommaDue) packet.text += nameSpace;
    }

    void AppendId(int id) {
        // A negative id means that there is none, but 0 is a real one: a socket's ids start there.
        if (id >= 0) Append(std::to_string(id));
    }

    void AppendPayload(std::string_view name) {
        switch (event) {
            case SocketIOEvent::Disconnect:
                return;
            case SocketIOEvent::Connect:
            case SocketIOEvent::Error:
                if (!values.empty()) Append(values[0].ToText());
                return;
            case SocketIOEvent::Ack:
            case SocketIOEvent::BinaryAck:
                return Append(values.empty() ? "[]" : values[0].ToText());
            default:
                if (!name.empty()) values.insert(values.begin(), name);
                Append(JsonValue(std::move(values)).ToText());
        }
    }

    OutgoingPacket CreateFinalPacket() { return std::move(packet); }

private:
    void ProcessBinaryAttachments(std::vector<OutgoingArgument> arguments) {
        // Only these two types have a binary counterpart. Bytes for another one travel inside the
        // JSON as Base64 text.
        const bool takesAttachments = event == SocketIOEvent::Event || event == SocketIOEvent::Ack;
        for (OutgoingArgument& argument : arguments) {
            Bytes* bytes = std::get_if<Bytes>(&argument);
            if (!bytes) {
                values.push_back(std::get<JsonValue>(std::move(argument)));
            } else if (takesAttachments) {
                // The placeholder takes the index its bytes are about to get, 0 for the first, so
                // it must be made before they are added.
                values.push_back(ToJson(Placeholder{static_cast<int>(packet.attachments.size())}));
                packet.attachments.push_back(std::move(*bytes));
            } else {
                values.push_back(ToBase64(std::string(bytes->begin(), bytes->end())));
            }
        }
        if (!packet.attachments.empty())
            event = event == SocketIOEvent::Event ? SocketIOEvent::BinaryEvent : SocketIOEvent::BinaryAck;
    }

    void Append(std::string_view text) {
        // The comma after a namespace waits for the next part, so a packet that ends with its
        // namespace gets none.
        if (std::exchange(isCommaDue, false)) packet.text += ',';
        packet.text += text;
    }

    SocketIOEvent event;
    JsonArray values;
    OutgoingPacket packet;
    bool isCommaDue = false;
};

}  // namespace

OutgoingPacket JsonPacketParser::CreateOutgoing(TransportEvent event, std::string_view payload) {
    return {fmt::format("{}{}", static_cast<int>(event), payload)};
}

OutgoingPacket JsonPacketParser::CreateOutgoing(const Socket& socket, SocketIOEvent event, int id,
                                                std::string_view name,
                                                std::vector<OutgoingArgument> arguments) {
    OutgoingPacketState state(event, std::move(arguments));
    state.AppendTransportAndSocketIOEvent();
    state.AppendNamespace(socket.Namespace());
    state.AppendId(id);
    state.AppendPayload(name);
    return state.CreateFinalPacket();
}

}  // namespace engine::socket_io
