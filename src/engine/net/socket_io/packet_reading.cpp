#include "engine/core/console.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/parse_number.h"
#include "engine/net/socket_io/packet_parser.h"
#include "engine/net/socket_io/socket_manager.h"

#include <algorithm>

namespace engine::socket_io {
namespace {

// A payload that repeats a placeholder would otherwise grow with the square of what was sent.
constexpr size_t largestMergedPayload = 16 * 1024 * 1024;

void WarnOfPacket(const std::string& problem) {
    Console::Write(ConsoleEntry::Warning, "JsonPacketParser :: " + problem);
}

int ToInt(char digit) {
    return digit >= '0' && digit <= '9' ? digit - '0' : -1;
}

bool IsBinary(SocketIOEvent event) {
    return event == SocketIOEvent::BinaryEvent || event == SocketIOEvent::BinaryAck;
}

// Reads a frame's header from the left; what remains is its payload.
class ParseState {
public:
    explicit ParseState(std::string_view text) : rest(text) {}

    void ParseTransportAndSocketIOEvents(IncomingPacket& packet) {
        packet.transportEvent = static_cast<TransportEvent>(ToInt(Take(1)[0]));
        if (IsAtDigit()) packet.socketIOEvent = static_cast<SocketIOEvent>(ToInt(Take(1)[0]));
    }
    int ParseAttachments() { return ParseNumber(TakeUpTo('-')).value_or(0); }
    std::string_view ParseNamespace() { return rest.starts_with('/') ? TakeUpTo(',') : rootNamespace; }
    int ParseId() {
        return IsAtDigit() ? ParseNumber(Take(rest.find_first_not_of("0123456789"))).value_or(0) : noId;
    }
    std::string_view ParsePayload() const { return rest; }

private:
    bool IsAtDigit() const { return !rest.empty() && ToInt(rest[0]) >= 0; }

    std::string_view Take(size_t count) {
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(taken.size());
        return taken;
    }

    std::string_view TakeUpTo(char separator) {
        const std::string_view taken = Take(rest.find(separator));
        Take(1);
        return taken;
    }

    std::string_view rest;
};

std::any ConvertTo(const Parameter& parameter, const JsonValue& value, const JsonStyle& settings) {
    if (value.IsNull()) return {};
    try {
        return parameter.convert(value, settings);
    } catch (const std::exception& error) {
        WarnOfPacket(std::string("an argument doesn't fit its parameter: ") + error.what());
        return {};
    }
}

// Where the values are a payload of their own and no list, a placeholder is read like any other record.
enum class ValueSource { List, Payload };

std::vector<std::any> ReadParameters(Socket* socket, const std::string& name,
                                     std::span<const JsonValue> values, ValueSource source,
                                     const JsonStyle& settings) {
    const Handler* handler = socket ? socket->FirstHandler(name) : nullptr;
    if (!handler || values.empty()) return {};
    std::vector<std::any> arguments;
    size_t next = 0;
    for (const Parameter& parameter : handler->parameters) {
        if (parameter.kind == Parameter::Kind::Socket) {
            arguments.emplace_back(socket);
        } else if (parameter.kind == Parameter::Kind::Manager) {
            arguments.emplace_back(&socket->Manager());
        } else if (parameter.kind == Parameter::Kind::Placeholder && source == ValueSource::List) {
            arguments.emplace_back(Placeholder());
        } else if (next < values.size()) {
            arguments.push_back(ConvertTo(parameter, values[next++], settings));
        } else {
            WarnOfPacket("a packet has fewer arguments than its handler has parameters");
            return {};
        }
    }
    return arguments;
}

// Nothing unless the text is a list or an object.
std::optional<JsonValue> ParseStructure(std::string_view text) {
    try {
        JsonValue value = JsonValue::Parse(text);
        if (value.IsArray() || value.IsObject()) return value;
    } catch (const JsonError&) {
    }
    return std::nullopt;
}

bool ReplacePlaceholder(std::string& payload, int index, std::string_view attachment) {
    const std::string placeholder = ToJsonText(Placeholder{index});
    const std::string replacement = '"' + ToBase64(attachment) + '"';
    std::string merged;
    size_t from = 0;
    for (size_t at; (at = payload.find(placeholder, from)) != std::string::npos;
         from = at + placeholder.size()) {
        merged.append(payload, from, at - from).append(replacement);
        if (merged.size() > largestMergedPayload) return false;
    }
    payload = merged.append(payload, from);
    return true;
}

}  // namespace

IncomingPacket JsonPacketParser::Parse(SocketManager& manager, std::string_view text) {
    if (text.empty()) {
        WarnOfPacket("a frame is empty");
        return {};
    }
    IncomingPacket packet;
    ParseState state(text);
    state.ParseTransportAndSocketIOEvents(packet);
    if (IsBinary(packet.socketIOEvent)) packet.attachmentCount = state.ParseAttachments();
    packet.nameSpace = state.ParseNamespace();
    packet.id = state.ParseId();
    packet.eventName = EventNameOf(packet.socketIOEvent);
    const std::string_view payload = state.ParsePayload();

    if (packet.attachmentCount > 0) {
        packet.payload = payload;
        const bool isTooMany = packet.attachmentCount > mostAttachments;
        if (isTooMany) WarnOfPacket("a packet announces too many attachments");
        packetWithAttachment = isTooMany ? IncomingPacket() : std::move(packet);
        return {};
    }
    switch (packet.socketIOEvent) {
        case SocketIOEvent::Unknown:
            packet.payload = payload;
            break;
        case SocketIOEvent::Disconnect:
        case SocketIOEvent::BinaryAck:
            break;
        default:
            if (packet.socketIOEvent != SocketIOEvent::Connect || !payload.empty())
                ReadData(manager, packet, payload);
    }
    return packet;
}

IncomingPacket JsonPacketParser::ParseBinary(SocketManager& manager, std::string bytes) {
    if (packetWithAttachment.attachmentCount == 0) return {};
    packetWithAttachment.attachments.push_back(std::move(bytes));
    if (std::ssize(packetWithAttachment.attachments) < packetWithAttachment.attachmentCount) return {};
    return manager.Parser().MergeAttachements(manager, std::exchange(packetWithAttachment, {}));
}

IncomingPacket JsonPacketParser::MergeAttachements(SocketManager& manager, IncomingPacket packet) {
    std::string payload = std::exchange(packet.payload, {});
    for (int index = 0; const std::string& attachment : packet.attachments) {
        if (ReplacePlaceholder(payload, index++, attachment)) continue;
        WarnOfPacket("a packet is too large with its attachments");
        return {};
    }
    ReadData(manager, packet, payload);
    return packet;
}

void JsonPacketParser::ReadData(SocketManager& manager, IncomingPacket& packet,
                                std::string_view payload) const {
    const auto read = [&](std::span<const JsonValue> values, ValueSource source) {
        packet.arguments =
            ReadParameters(manager.FindSocket(packet.nameSpace), packet.eventName, values, source, settings);
    };
    try {
        switch (packet.socketIOEvent) {
            case SocketIOEvent::Error:
                if (!payload.starts_with('{')) {
                    packet.arguments = {Error{.message = std::string(payload)}};
                    return;
                }
                [[fallthrough]];
            case SocketIOEvent::Connect:
                return read(std::array{JsonValue::Parse(payload)}, ValueSource::Payload);
            case SocketIOEvent::Ack:
            case SocketIOEvent::BinaryAck:
                packet.eventName = AcknowledgementName(packet.id);
                if (const std::optional<JsonValue> values = ParseStructure(payload))
                    read(values->Items(), ValueSource::List);
                return;
            default:
                const JsonValue values = JsonValue::Parse(payload);
                if (values.Items().empty()) return;
                packet.eventName = conversion::ToText(values.Items()[0]);
                read(std::span(values.Items()).subspan(1), ValueSource::List);
        }
    } catch (const JsonError& error) {
        WarnOfPacket(std::string("a payload can't be read: ") + error.what());
        packet.eventName.clear();
    }
}

}  // namespace engine::socket_io
