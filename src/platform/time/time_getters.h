#pragma once

#include "engine/core/moment.h"
#include "engine/core/tasks/task.h"

#include <optional>
#include <string>

namespace platform {

struct FetchedTime {
    engine::Moment utc;
    float jumpSec = 0;  // what the server wants testers' devices to add
};

class ITimeGetter {
public:
    virtual ~ITimeGetter() = default;
    // An answer that lay unread while the game was in the background would set the clock back. Asked at a
    // reading of Clock::TimeSinceBoot.
    static bool IsFresh(engine::TimeSpan askedAt);

    // Nothing when it fails. The task may outlive the getter.
    virtual engine::Task<std::optional<FetchedTime>> GetTime() = 0;
};

class BaseTimeGetter : public ITimeGetter {
public:
    // Cancels the request that is under way.
    virtual void Dispose() { InvokeCancelTokenSource(); }

protected:
    // The reply's text, unless the network fails. Cancels the request before it.
    engine::Task<std::optional<std::string>> Download(std::string url);

private:
    void InvokeCancelTokenSource();

    std::optional<engine::CancellationSource> cancelTokenSrc;
};

// Asks our own time service.
class VostrelTimeGetter final : public BaseTimeGetter {
public:
    static std::string Url();
    // Nothing unless it is exactly the service's fourteen digits.
    static std::optional<engine::Moment> ParseUtc(std::string_view body);

    engine::Task<std::optional<FetchedTime>> GetTime() override;
};

// Asks an address that answers {"now": milliseconds, "diff": milliseconds}. Throws when it answers otherwise.
class CustomTimeGetter final : public BaseTimeGetter {
public:
    explicit CustomTimeGetter(std::string url) : url(std::move(url)) {}

    engine::Task<std::optional<FetchedTime>> GetTime() override;

private:
    std::string url;
};

// Asks a public time server by SNTP (RFC 4330).
class GoogleNTPTimeGetter final : public BaseTimeGetter {
public:
    engine::Task<std::optional<FetchedTime>> GetTime() override;
};

}  // namespace platform
