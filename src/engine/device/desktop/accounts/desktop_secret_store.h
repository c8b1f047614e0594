#pragma once

#include "engine/core/encoding/secret_box.h"
#include "engine/device/desktop/stand_in.h"
#include "engine/device/secret_store.h"

namespace engine {

// Its key lies in a file, since not every computer has a keyring.
class DesktopSecretStore final : public SecretStore, public StandIn {
public:
    explicit DesktopSecretStore(std::filesystem::path keyFile) : box(std::move(keyFile)) {}

    std::string Seal(std::string_view name, std::string_view text) override {
        Accept("Seal " + std::string(name));
        return box.Seal(name, text);
    }
    std::optional<std::string> Open(std::string_view name, std::string_view sealed) override {
        Accept("Open " + std::string(name));
        return box.Open(name, sealed);
    }

private:
    SecretBox box;
};

}  // namespace engine
