// The back end alone, so that several devices can share it: ./play --backend PORT joins it.

#include "backend/backend.h"
#include "backend/link/loopback_server.h"

#include <charconv>
#include <csignal>
#include <cstdio>
#include <string_view>

#include <fmt/format.h>

namespace {

std::optional<int> ReadPort(std::string_view text) {
    uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    return error == std::errc() && end == text.data() + text.size() ? std::optional<int>(port) : std::nullopt;
}

void ServeUntilInterrupted(int port, const std::filesystem::path& folder) {
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    // Before the server's threads begin, for they inherit it.
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    backend::Backend servers(folder);
    const backend::LoopbackServer server(servers, port);
    fmt::print("The back end listens on port {}\n", server.Port());
    std::fflush(stdout);
    int received = 0;
    sigwait(&endings, &received);
}

}  // namespace

int main(int count, char** arguments) {
    const std::optional<int> port = count == 2 || count == 3 ? ReadPort(arguments[1]) : std::nullopt;
    if (!port) {
        fmt::print(stderr, "Usage: backend_server PORT [FOLDER]\nWithout a folder nothing is kept.\n");
        return 2;
    }
    try {
        ServeUntilInterrupted(*port, count == 3 ? arguments[2] : "");
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
