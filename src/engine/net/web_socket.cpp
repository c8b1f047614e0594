/*
 * Hands out the arrived frames oldest first, and records the end just once, so that the first
 * reason stays.
 */
#include "engine/net/web_socket.h"

namespace engine {

std::optional<WebSocketFrame> WebSocket::Take() {
    if (arrived.empty()) return std::nullopt;
    WebSocketFrame frame = std::move(arrived.front());
    arrived.pop_front();
    return frame;
}

void WebSocket::Fail(std::string why) {
    if (state == State::Closed) return;
    state = State::Closed;
    error = std::move(why);
}

}  // namespace engine
