// The back end alone, so that several devices can share it: ./play --backend PORT joins it.

#include "backend/backend.h"
#include "backend/link/loopback_server.h"
#include "backend/services/control_service.h"
#include "backend/team/chat_service.h"
#include "engine/core/files.h"
#include "engine/core/parse_number.h"
#include "engine/core/random.h"

#include <csignal>
#include <cstdio>

#include <fmt/format.h>

namespace {

// It would only fail at the first request.
void RefuseUnwritable(const std::filesystem::path& folder) {
    const std::filesystem::path trial = folder / "trial";
    // A trial file is written and then removed; a failure becomes an exception, which main prints
    // before it ends with 1.
    if (const std::error_code error = engine::ReplaceFile(trial, ""))
        throw std::runtime_error(
            fmt::format("The back end can't write to {}: {}", folder.string(), error.message()));
    std::filesystem::remove(trial);
}

// Returns normally on SIGINT or SIGTERM, so that the destructors run instead of the process being
// cut off.
void ServeUntilInterrupted(int port, const std::filesystem::path& folder) {
    if (!folder.empty()) RefuseUnwritable(folder);
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    // Before the server's threads begin, for they inherit it.
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    backend::Backend servers(folder);
    servers.Get<backend::ControlService>().RestoreClock();
    servers.Get<backend::ChatService>().WakeTeammates(engine::Random()());
    // Declared after the back end that it refers to, and so destroyed before it.
    const backend::LoopbackServer server(servers, port);
    fmt::print("The back end listens on port {0}\nIts token for orders: curl -u :{1} localhost:{0}/clock\n",
               server.Port(), server.OrderToken());
    // Into a pipe or a file the lines would otherwise stay in the buffer while sigwait blocks.
    std::fflush(stdout);
    int received = 0;
    // A signal that came after the mask was set is still pending and ends the wait at once.
    sigwait(&endings, &received);
}

}  // namespace

int main(int count, char** arguments) {
    // A wrong count of arguments and a port that doesn't parse both leave this empty and lead to
    // the usage text.
    const std::optional<uint16_t> port =
        count == 2 || count == 3 ? engine::ParseNumber<uint16_t>(arguments[1]) : std::nullopt;
    if (!port) {
        fmt::print(stderr, "./play --serve PORT [FOLDER]\nWithout a folder nothing is kept.\n");
        return 2;
    }
    try {
        ServeUntilInterrupted(*port, count == 3 ? arguments[2] : "");
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
