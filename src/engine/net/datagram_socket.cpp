#include "engine/net/datagram_socket.h"

#include <cerrno>
#include <stdexcept>
#include <system_error>

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {
namespace {

sockaddr_in EndPoint(const std::string& address, int port) {
    sockaddr_in point{};
    point.sin_family = AF_INET;
    point.sin_port = htons(static_cast<uint16_t>(port));
    if (inet_pton(AF_INET, address.c_str(), &point.sin_addr) != 1)
        throw std::invalid_argument(address + " is no IPv4 address");
    return point;
}

}  // namespace

DatagramSocket::DatagramSocket(Protocol protocol)
    : descriptor(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC,
                        protocol == Protocol::Udp ? IPPROTO_UDP : IPPROTO_ICMP)) {
    if (descriptor < 0) throw std::system_error(errno, std::generic_category(), "opening a socket");
}

DatagramSocket::~DatagramSocket() {
    close(descriptor);
}

bool DatagramSocket::Bind(const std::string& address, int port) {
    const sockaddr_in point = EndPoint(address, port);
    return bind(descriptor, reinterpret_cast<const sockaddr*>(&point), sizeof point) == 0;
}

int DatagramSocket::Port() const {
    sockaddr_in point{};
    socklen_t size = sizeof point;
    getsockname(descriptor, reinterpret_cast<sockaddr*>(&point), &size);
    return ntohs(point.sin_port);
}

void DatagramSocket::Send(const Datagram& datagram) {
    const sockaddr_in point = EndPoint(datagram.address, datagram.port);
    if (sendto(descriptor, datagram.bytes.data(), datagram.bytes.size(), 0,
               reinterpret_cast<const sockaddr*>(&point), sizeof point) < 0) {
        throw std::system_error(errno, std::generic_category(), "sending to " + datagram.address);
    }
}

std::optional<Datagram> DatagramSocket::Receive(std::chrono::milliseconds patience) {
    pollfd watched{descriptor, POLLIN, 0};
    if (poll(&watched, 1, static_cast<int>(patience.count())) <= 0) return std::nullopt;

    char bytes[2048];
    sockaddr_in sender{};
    socklen_t senderSize = sizeof sender;
    const ssize_t count =
        recvfrom(descriptor, bytes, sizeof bytes, 0, reinterpret_cast<sockaddr*>(&sender), &senderSize);
    if (count < 0) return std::nullopt;
    char address[INET_ADDRSTRLEN];
    inet_ntop(AF_INET, &sender.sin_addr, address, sizeof address);
    return Datagram{address, ntohs(sender.sin_port), std::string(bytes, static_cast<size_t>(count))};
}

}  // namespace engine
