/*
 * Builds the road from the game to its servers. Without a back end port it creates a back end in
 * this process, prepares its country and teammates, and hands it to the network; with a port it
 * connects over loopback. Clock and faults are applied before the network exists, and both users
 * of the query key receive it last.
 */
#include "program/connection.h"

#include "backend/link/in_process_network.h"
#include "backend/link/loopback_network.h"
#include "backend/link/own_backend_network.h"
#include "backend/query_key.h"
#include "backend/services/control_service.h"
#include "backend/services/country_service.h"
#include "backend/team/chat_service.h"
#include "engine/core/files.h"
#include "engine/core/random.h"
#include "engine/device/desktop/accounts/network_token.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/guard.h"
#include "platform/http/encryptor.h"

#include <stdexcept>

namespace program {

Connection::Connection(const Options& options) {
    if (!options.backendPort) {
        servers.emplace(engine::DataFolder() / "backend");
        foundation::Guard("SetCountry",
                          [&] { servers->Get<backend::CountryService>().SetCountry(options.phone.country); });
        // A driven run passes the fixed number 1, so that this input is the same from run to run.
        servers->Get<backend::ChatService>().WakeTeammates(options.isDriven ? 1 : engine::Random()());
    }
    SetUpServers(options);
    network = Connect(options);
    network->SetOnlineWhile(engine::Device::IsReachable);
    platform::Encryptor::SetKey(backend::QueryKey());
    engine::NetworkToken::SetKey(backend::QueryKey());
}

backend::Backend& Connection::Servers() {
    if (!servers)
        throw std::runtime_error("A back end that runs alone takes its own orders: docs/platform.md");
    return *servers;
}

// Both settings go through Servers(), so combining either with a back end port throws out of the
// constructor.
void Connection::SetUpServers(const Options& options) {
    if (!options.serverClock.empty())
        Servers().SetUtcNow(backend::ReadClockSetting(options.serverClock, Servers().UtcNow()));
    for (const std::string& fault : options.faults)
        backend::SetFaultFromText(Servers(), fault);
}

// The last two networks are given *servers, which must outlive them. The field is declared before
// network, and is therefore destroyed after it.
std::unique_ptr<engine::Network> Connection::Connect(const Options& options) {
    if (options.backendPort) return std::make_unique<backend::LoopbackNetwork>(*options.backendPort);
    if (options.isDriven) return std::make_unique<backend::InProcessNetwork>(*servers);
    return std::make_unique<backend::OwnBackendNetwork>(*servers);
}

}  // namespace program
