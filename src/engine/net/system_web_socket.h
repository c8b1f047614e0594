#pragma once

#include "engine/net/web_socket.h"

#include <memory>

namespace engine {

// What all WebSockets of a network share. Setting up TLS takes longer than a frame, so it is done once.
class WebSocketContext;

// `trustedIssuers` is a file of certificates; empty stands for the system's.
std::shared_ptr<WebSocketContext> MakeWebSocketContext(const std::string& trustedIssuers);
std::unique_ptr<WebSocket> OpenSystemWebSocket(std::shared_ptr<WebSocketContext> context,
                                               const WebSocketTarget& target);

}  // namespace engine
