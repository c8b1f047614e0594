/*
 * Keeps, for each host that has answered 503, until when it is blocked. A record turns the
 * answer's Retry-After into a length of time, measured from the answer's own Date where that can
 * be read, and stores the end as time since boot. Each lookup first drops the entries whose rest
 * is over, then looks at what is left. The UTC time in a result is worked out anew on each call.
 */
#include "platform/http/blocked_hosts.h"

#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/iso_date.h"
#include "engine/core/random.h"
#include "engine/net/url.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"

#include <algorithm>
#include <ctime>
#include <tuple>

namespace platform {
namespace {

std::string GetHost(const std::string& url) {
    const std::optional<engine::Url> parts = engine::Url::Parse(url);
    return parts ? parts->host : "";
}

// Tries the HTTP form first, then ISO 8601. The fields are taken as UTC, so only "GMT" or nothing
// may follow the seconds: "Tue, 01 Jan 2030 00:00:00 +0900" gives nothing, rather than a time nine
// hours off.
std::optional<engine::Moment> TryParseHttpDate(std::string_view value) {
    const std::string text(engine::Trim(value));
    std::tm fields{};
    const char* rest = strptime(text.c_str(), "%a, %d %b %Y %H:%M:%S", &fields);
    if (!rest) return engine::ParseIso8601(text);
    const std::string_view zone = engine::Trim(rest);
    const auto utc = engine::DateTime::FromFields(fields);
    if (!utc || (!zone.empty() && zone != "GMT")) return std::nullopt;
    return engine::Moment::FromUtc(*utc);
}

// The server's own clock counts, for the device's may be wrong.
std::optional<engine::TimeSpan> TryParseRetryAfter(std::string_view value,
                                                   std::optional<engine::Moment> serverNowUtc) {
    const std::optional<engine::Moment> announced = TryParseHttpDate(value);
    if (!announced) return std::nullopt;
    if (!serverNowUtc) return *announced - engine::Clock::UtcNow();
    // With a Date of 12:00:00 and an announced end of 12:10:00 the wait is ten minutes, whatever
    // the device's clock says. An end that isn't after the Date gives nothing, and the caller
    // falls back to its default.
    return *announced > *serverNowUtc ? std::optional(*announced - *serverNowUtc) : std::nullopt;
}

}  // namespace

std::optional<engine::Moment> DateOf(const engine::HttpHeaders& answer) {
    return TryParseHttpDate(engine::FindHeader(answer, BlockedHosts::DATE).value_or(""));
}

void BlockedHosts::RecordServiceUnavailable(const std::string& url, const WebRequestError& error) {
    if (!error.IsServiceUnavailable()) return;
    const std::string host = GetHost(url);
    // Without this, all addresses that can't be parsed would share one block under the empty host.
    if (host.empty()) return;

    const std::string retryAfter = error.TryGetResponseHeader(RETRY_AFTER).value_or("");
    const std::optional<engine::TimeSpan> announced =
        TryParseRetryAfter(retryAfter, DateOf(error.responseHeaders));
    if (!announced) {
        foundation::QorviLogger::LogWarning(
            foundation::Format("WebRequestHelper :: 503 without valid {0}({1}). block {2}s. host:{3}",
                               RETRY_AFTER, retryAfter, DEFAULT_RETRY_AFTER_SEC, host));
    }
    const engine::TimeSpan wait = announced.value_or(std::chrono::seconds(DEFAULT_RETRY_AFTER_SEC));
    const engine::TimeSpan end = engine::Clock::TimeSinceBoot() + wait;
    const std::chrono::milliseconds longer(engine::Random::Shared().Next(5'000, 60'000));
    // Recorded 100 s after boot with a wait of 1200 s, the block ends at 1300 and the rest
    // somewhere from 1305 to 1360. At 1302 TryGetLivedInfo gives nothing, while IsResting still
    // says yes.
    const Block block{end, announced.has_value(), end + longer};
    blocks[host] = block;
    const ServiceUnavailableInfo info = block.Info();
    foundation::QorviLogger::Log(foundation::Format(
        "WebRequestHelper :: service unavailable. host:{0}, untilUtc:{1:O}, hasRetryAfter:{2}", host,
        info.untilUtc.ToUtc(), info.hasRetryAfter));
}

std::optional<ServiceUnavailableInfo> BlockedHosts::TryGetLivedInfo(const std::string& url) {
    ForgetExpired();
    const auto found = blocks.find(GetHost(url));
    // An entry stays in the map until its rest is over, so finding one doesn't yet mean that the
    // block lives.
    if (found == blocks.end() || !found->second.IsLived()) return std::nullopt;
    return found->second.Info();
}

bool BlockedHosts::IsResting(const std::string& url) {
    ForgetExpired();
    return blocks.contains(GetHost(url));
}

std::optional<ServiceUnavailableInfo> BlockedHosts::TryGetLivedSummary(const std::vector<std::string>& urls) {
    ForgetExpired();
    std::optional<ServiceUnavailableInfo> last;
    for (const auto& [host, block] : blocks) {
        if (!block.IsLived()) continue;
        if (!urls.empty() && std::ranges::count(urls, host, GetHost) == 0) continue;
        const ServiceUnavailableInfo info = block.Info();
        // The flag is compared before the time: an end in one minute that the server has named
        // wins over a default end in twenty.
        if (!last ||
            std::tie(info.hasRetryAfter, info.untilUtc) > std::tie(last->hasRetryAfter, last->untilUtc))
            last = info;
    }
    return last;
}

ServiceUnavailableInfo BlockedHosts::Block::Info() const {
    return {engine::Clock::UtcNow() + (untilSinceBoot - engine::Clock::TimeSinceBoot()), hasRetryAfter};
}

bool BlockedHosts::Block::IsLived() const {
    return untilSinceBoot > engine::Clock::TimeSinceBoot();
}

void BlockedHosts::ForgetExpired() {
    const engine::TimeSpan now = engine::Clock::TimeSinceBoot();
    // The rest ends later than the block, so no living block is dropped here.
    std::erase_if(blocks, [now](const auto& entry) { return entry.second.restSinceBoot <= now; });
}

}  // namespace platform
