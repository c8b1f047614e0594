#include "support/online_test.h"

#include "backend/link/in_process_network.h"
#include "backend/link/loopback_network.h"
#include "backend/link/loopback_server.h"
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
    if (link == Link::InProcess) {
        network = std::make_unique<InProcessNetwork>(servers);
    } else {
        server = std::make_unique<LoopbackServer>(servers);
        network = std::make_unique<LoopbackNetwork>(server->Port());
    }
    listening = engine::Console::Listen([this](engine::ConsoleEntry kind, std::string_view text) {
        if (kind != engine::ConsoleEntry::Log) complaints += text;
    });
}

OnlineTest::~OnlineTest() {
    server.reset();
    foundation::Singletons::Reset();
}

std::string OnlineTest::TakeComplaints() {
    return std::exchange(complaints, {});
}

void PrintTo(Link link, std::ostream* stream) {
    *stream << (link == Link::InProcess ? "InProcess" : "Loopback");
}

}  // namespace backend
