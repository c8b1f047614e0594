#include "engine/net/network.h"

#include "engine/net/web_socket.h"

#include <stdexcept>

namespace engine {
namespace {

Network* currentNetwork = nullptr;

}  // namespace

Network::Network() : outer(currentNetwork) {
    currentNetwork = this;
}

Network::~Network() {
    currentNetwork = outer;
}

Network* Network::Current() {
    if (currentNetwork && currentNetwork->isOnline && !currentNetwork->isOnline()) return nullptr;
    return currentNetwork;
}

std::unique_ptr<WebSocket> Network::OpenWebSocket(const WebSocketTarget&) {
    return nullptr;
}

Network& RequireNetwork() {
    Network* network = Network::Current();
    if (!network) throw std::runtime_error("No internet connection");
    return *network;
}

Task<std::optional<std::string>> LookUpIpv4(std::string hostName) {
    const std::vector<HostAddress> addresses = co_await RequireNetwork().LookUp(std::move(hostName));
    for (const HostAddress& address : addresses) {
        if (address.family == AddressFamily::Ipv4) co_return address.text;
    }
    co_return std::nullopt;
}

}  // namespace engine
