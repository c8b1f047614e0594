/*
 * Blocking work and waiting are kept apart here: looking up a host blocks, so it goes to a pool
 * thread, while the ping and the datagram exchange try their socket once a frame from the frame
 * loop. HTTP and WebSockets are passed on to their own modules, together with the connections or
 * the context that this object shares among them.
 */
#include "engine/net/system_network.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/waits.h"
#include "engine/net/curl_transfer.h"
#include "engine/net/datagram_socket.h"
#include "engine/net/system_web_socket.h"

#include <chrono>
#include <stdexcept>

#include <netdb.h>

namespace engine {
namespace {

std::vector<HostAddress> FindAddresses(const std::string& hostName) {
    addrinfo wanted{};
    // Without a socket type, getaddrinfo may list one address several times, once for each type.
    // The family stays unspecified, so both IPv4 and IPv6 addresses come back.
    wanted.ai_socktype = SOCK_DGRAM;
    addrinfo* first = nullptr;
    if (const int error = getaddrinfo(hostName.c_str(), nullptr, &wanted, &first))
        throw std::runtime_error(hostName + ": " + gai_strerror(error));
    // From here on the list is freed even if storing an address throws.
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> found(first, freeaddrinfo);

    std::vector<HostAddress> addresses;
    // An entry that can't be written as a number is left out, so the result may be shorter than
    // the list, or empty.
    for (const addrinfo* entry = first; entry; entry = entry->ai_next) {
        char text[NI_MAXHOST];
        if (getnameinfo(entry->ai_addr, entry->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST) ==
            0)
            addresses.push_back(
                {entry->ai_family == AF_INET ? AddressFamily::Ipv4 : AddressFamily::Ipv6, text});
    }
    return addresses;
}

}  // namespace

SystemNetwork::SystemNetwork(std::string issuers)
    : trustedIssuers(std::move(issuers)), connections(MakeCurlConnections(trustedIssuers)) {}

std::unique_ptr<HttpTransfer> SystemNetwork::Open(const HttpRequest& request) {
    return OpenCurlTransfer(connections, request);
}

std::unique_ptr<WebSocket> SystemNetwork::OpenWebSocket(const WebSocketTarget& target) {
    // Made at the first WebSocket, so that a program without one never pays for the set-up.
    if (!webSockets) webSockets = MakeWebSocketContext(trustedIssuers);
    return OpenSystemWebSocket(webSockets, target);
}

Task<std::vector<HostAddress>> SystemNetwork::LookUp(std::string hostName) {
    // The name is captured by value, because the pool may still need it after this function has
    // returned.
    return RunOnPool([hostName] { return FindAddresses(hostName); });
}

Task<int> SystemNetwork::Ping(std::string address) {
    using namespace std::chrono;
    // ICMP's type 8, "echo, please"; the system fills in the rest.
    const std::string echoRequest("\x08\0\0\0\0\0\0\0", 8);
    DatagramSocket socket(DatagramSocket::Protocol::Icmp);
    const auto start = steady_clock::now();
    socket.Send({address, 0, echoRequest});
    // The answer is noticed only when a frame looks for it: at 16 ms a frame, one that takes 5 ms
    // is measured as about 16.
    while (!socket.Receive())
        co_await NextFrame();
    co_return static_cast<int>(duration_cast<milliseconds>(steady_clock::now() - start).count());
}

Task<std::optional<std::string>> SystemNetwork::Exchange(Datagram datagram, double timeout) {
    DatagramSocket socket(DatagramSocket::Protocol::Udp);
    socket.Send(datagram);
    const double end = FrameLoop::Current().UnscaledTime() + timeout;
    // At least one frame passes and one look is taken, even with a time-out of zero. A datagram
    // from another address or port is dropped, and the wait goes on.
    do {
        co_await NextFrame();
        const std::optional<Datagram> answer = socket.Receive();
        if (answer && answer->address == datagram.address && answer->port == datagram.port)
            co_return answer->bytes;
    } while (FrameLoop::Current().UnscaledTime() < end);
    co_return std::nullopt;
}

}  // namespace engine
