#pragma once

#include "resources/bundles/back_ends.h"

namespace platform {

// The catalogues of published bundles, in the database of the mobile back-end SDK.
class FirebaseDatabase final : public resources::IDatabase {
public:
    static constexpr const char* dbRootKey = "storage_metadata";

    // For tools that run without the game's start. False when nobody could be signed in.
    static engine::Task<bool> InitializeIfNotInitialized();

private:
    engine::Task<std::optional<std::string>> GetJsonAsync(std::string key,
                                                          engine::CancellationToken token) override;
    engine::Task<bool> SetJsonAsync(std::string key, std::string json) override;
};

}  // namespace platform
