#include "backend/link/loopback_network.h"

#include "backend/link/loopback_server.h"
#include "backend/services/time_services.h"
#include "engine/net/url.h"

#include <fmt/format.h>

namespace backend {

std::unique_ptr<engine::HttpTransfer> LoopbackNetwork::Open(const engine::HttpRequest& request) {
    const engine::Url url = engine::Url::Parse(request.url).value();
    if (!ServiceOfHost(url.host)) return SystemNetwork::Open(request);
    engine::HttpRequest local = request;
    local.url = fmt::format("http://{}:{}{}", LoopbackServer::address, serverPort, url.Target());
    engine::SetHeader(local.headers, "Host", url.host);
    return SystemNetwork::Open(local);
}

engine::Task<std::vector<engine::HostAddress>> LoopbackNetwork::LookUp(std::string hostName) {
    return SystemNetwork::LookUp(ServiceOfHost(hostName) ? LoopbackServer::address : hostName);
}

engine::Task<std::optional<std::string>> LoopbackNetwork::Exchange(engine::Datagram datagram,
                                                                   double timeout) {
    if (datagram.address == LoopbackServer::address && datagram.port == NtpService::port)
        datagram.port = serverPort;
    return SystemNetwork::Exchange(std::move(datagram), timeout);
}

}  // namespace backend
