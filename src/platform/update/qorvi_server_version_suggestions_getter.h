#pragma once

#include "platform/update/store_update_checker.h"

namespace platform {

// Fetches our server's suggestions, until it has sent some. When that fails there are none; only a reply that
// is no JSON at all throws.
class QorviServerVersionSuggestionsGetter final : public IVersionSuggestionsGetter {
public:
    static constexpr const char* UseTestServerKey = "UseStoreUpdateTestServer";
    static std::string ApiUrl();
    static std::string TestServerUrl();

    engine::Task<std::vector<VersionSuggestion>> Get(engine::CancellationToken token) override;

private:
    void Read(const std::string& body);

    std::vector<VersionSuggestion> cache;
};

}  // namespace platform
