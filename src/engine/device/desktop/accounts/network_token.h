#pragma once

#include "engine/core/secret.h"

namespace engine {

// What the made-up networks give whoever signs in, as a proof for the game's servers. Only who knows the
// networks' key can make one, or read from it whose it is.
class NetworkToken {
public:
    static void SetKey(std::string_view secret);

    // `network` is its name in capitals. A test script may choose how the token begins.
    static Secret Issue(const std::string& network, std::string_view personId);
    static Secret Issue(const std::string& network, std::string_view personId, const Secret& beginning);
};

}  // namespace engine
