#include "engine/net/socket_io/packet.h"

#include <fmt/format.h>

namespace engine::socket_io {

void Placeholder::Fields(JsonFields& fields) {
    fields.Derived("_placeholder", true);
    fields("num", num);
}

void ConnectResponse::Fields(JsonFields& fields) {
    fields("sid", sid);
}

void Error::Fields(JsonFields& fields) {
    fields("code", code);
    fields("message", message);
}

std::string Error::ToString() const {
    return fmt::format("{} (code {})", message, code);
}

// A line break keeps them apart from the names that servers give their events.
std::string EventNameOf(SocketIOEvent event) {
    return fmt::format("\npacket {}", static_cast<int>(event));
}

std::string AcknowledgementName(int id) {
    return fmt::format("\nacknowledgement {}", id);
}

}  // namespace engine::socket_io
