#pragma once

#include "engine/net/network.h"

#include <chrono>
#include <optional>

namespace engine {

// A socket for single packets over IPv4. What the system refuses throws.
class DatagramSocket {
public:
    enum class Protocol { Udp, Icmp };

    explicit DatagramSocket(Protocol protocol);
    DatagramSocket(const DatagramSocket&) = delete;
    DatagramSocket& operator=(const DatagramSocket&) = delete;
    ~DatagramSocket();

    // False when the port is taken. Port 0 asks for any free one.
    bool Bind(const std::string& address, int port);
    int Port() const;
    void Send(const Datagram& datagram);
    // The next one that has arrived, with its sender's address.
    std::optional<Datagram> Receive(std::chrono::milliseconds patience = {});

private:
    int descriptor;
};

}  // namespace engine
