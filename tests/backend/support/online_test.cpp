#include "support/online_test.h"

#include "backend/link/in_process_network.h"
#include "backend/link/loopback_network.h"
#include "backend/link/loopback_server.h"
#include "backend/link/own_backend_network.h"
#include "engine/core/console.h"
#include "foundation/diagnostics/singleton.h"

namespace backend {
namespace {

class EchoService final : public Service {
public:
    explicit EchoService(const Site& site) : Service(site) {
        for (const char* method : {"GET", "POST", "PUT", "PATCH"}) {
            On(method, "/go", [](const Request& request) {
                return Reply{std::stoi(request.Query("status")), {{"Location", request.Query("to")}}};
            });
            On(method, "/", [](const Request& request) {
                return Reply::Text(request.body.empty() ? request.query : request.Content());
            });
        }
    }
};

}  // namespace

OnlineTest::OnlineTest(Link link)
    : loop(link == Link::InProcess ? engine::MakeVirtualClock() : engine::MakeRealClock(500)) {
    foundation::Singletons::Reset();
    time.SetTimeZone("UTC");
    servers.Add<EchoService>("echo");
    if (link == Link::Loopback) server = std::make_unique<LoopbackServer>(servers);
    network = Connect(link);
    listening = engine::Console::Listen([this](engine::ConsoleEntry kind, std::string_view text) {
        if (kind != engine::ConsoleEntry::Log) complaints += text;
    });
}

std::unique_ptr<engine::Network> OnlineTest::Connect(Link link) {
    switch (link) {
        case Link::InProcess:
            return std::make_unique<InProcessNetwork>(servers);
        case Link::OwnThread:
            return std::make_unique<OwnBackendNetwork>(servers);
        case Link::Loopback:
            return std::make_unique<LoopbackNetwork>(server->Port());
    }
    return nullptr;
}

OnlineTest::~OnlineTest() {
    server.reset();
    foundation::Singletons::Reset();
}

std::string OnlineTest::TakeComplaints() {
    return std::exchange(complaints, {});
}

void PrintTo(Link link, std::ostream* stream) {
    constexpr std::array names{"InProcess", "OwnThread", "Loopback"};
    *stream << names.at(static_cast<size_t>(link));
}

}  // namespace backend
