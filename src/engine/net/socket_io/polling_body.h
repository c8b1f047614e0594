#pragma once

#include "engine/net/web_socket.h"

#include <span>
#include <vector>

namespace engine::socket_io {

// Long-polling carries several frames in one body, binary ones as Base64.
std::string JoinPollingBody(std::span<const WebSocketFrame> frames);
// Leaves out, with a warning, a binary frame that is no Base64.
std::vector<WebSocketFrame> SplitPollingBody(std::string_view body);

}  // namespace engine::socket_io
