#pragma once

#include "engine/core/moment.h"
#include "platform/http/web_request_error.h"

#include <map>
#include <vector>

namespace platform {

struct ServiceUnavailableInfo {
    engine::Moment untilUtc;  // by the device's clock
    bool hasRetryAfter = false;
};

// When a server has sent its answer, by its own clock.
std::optional<engine::Moment> DateOf(const engine::HttpHeaders& answer);

// The hosts that have answered 503, and until when they are left alone.
class BlockedHosts {
public:
    static constexpr const char* RETRY_AFTER = "Retry-After";
    static constexpr const char* DATE = "Date";
    static constexpr int DEFAULT_RETRY_AFTER_SEC = 1200;

    // Does nothing for another status. Replaces an earlier block, even a longer one.
    void RecordServiceUnavailable(const std::string& url, const WebRequestError& error);

    // Nothing when the host isn't blocked.
    std::optional<ServiceUnavailableInfo> TryGetLivedInfo(const std::string& url);
    // Of the blocks of these addresses' hosts the one that ends last; one whose end a server has named goes
    // before any other. Without an address: of all blocks.
    std::optional<ServiceUnavailableInfo> TryGetLivedSummary(const std::vector<std::string>& urls = {});

    // For what asks by itself, with no player who waits: a block lasts 5 to 60 seconds longer then, at
    // random. Else all phones would ask in the very second that a server has named, and one that comes back a
    // second late would cost them twenty minutes more.
    bool IsResting(const std::string& url);

private:
    // For so long, whatever the player does to the device's clock.
    struct Block {
        ServiceUnavailableInfo Info() const;
        bool IsLived() const;

        engine::TimeSpan untilSinceBoot;
        bool hasRetryAfter;
        engine::TimeSpan restSinceBoot;  // until then for what asks by itself
    };

    void ForgetExpired();

    std::map<std::string, Block> blocks;
};

}  // namespace platform
