#pragma once

#include "backend/backend.h"
#include "engine/net/network.h"
#include "program/options.h"

#include <memory>
#include <optional>

namespace program {

// The game's way to its servers, as the options want it. Unless it joins a back end that runs alone, it has
// one of its own, in this process: nobody else can reach it.
class Connection {
public:
    explicit Connection(const Options& options);

    // Throws when the back end runs elsewhere.
    backend::Backend& Servers();

private:
    void SetUpServers(const Options& options);
    std::unique_ptr<engine::Network> Connect(const Options& options);

    std::optional<backend::Backend> servers;
    std::unique_ptr<engine::Network> network;
};

}  // namespace program
