#pragma once

#include <memory>
#include <string>

namespace backend {

class Backend;

// Serves a back end to this machine alone, on threads of its own, for as long as it lives: HTTP, where the
// header "Host" names the service, and SNTP on the UDP port of the same number. Every user and every web page
// of the machine can knock here, so a tester's order, which names no service, needs a token.
class LoopbackServer {
public:
    static constexpr const char* address = "127.0.0.1";
    static constexpr int anyPort = 0;

    // Throws when the port is taken.
    explicit LoopbackServer(Backend& servers, int port = anyPort);
    ~LoopbackServer();

    int Port() const;
    // Made anew by each server: curl -u :TOKEN ...
    const std::string& OrderToken() const;

private:
    class Running;

    std::unique_ptr<Running> running;
};

}  // namespace backend
