#pragma once

#include "engine/core/moment.h"
#include "engine/core/ordered_map.h"

#include <optional>
#include <string>
#include <string_view>

namespace platform::remote_config {

enum class LastFetchStatus { Failure, Pending, Success };
constexpr std::string_view EnumNames(LastFetchStatus) {
    return "Failure, Pending, Success";
}

// Invalid: it didn't fail.
enum class FetchFailureReason { Invalid, Error, Throttled };
constexpr std::string_view EnumNames(FetchFailureReason) {
    return "Invalid, Error, Throttled";
}

// A key that comes without a value sets nothing.
using ConfigTexts = engine::OrderedMap<std::string, std::optional<std::string>>;

// How the last fetch went. Its times are the device's, in UTC.
struct ConfigInfo {
    std::string ToString() const;

    // What it brought, if it succeeded.
    std::optional<ConfigTexts> Data;
    engine::Moment FetchTime;
    FetchFailureReason LastFetchFailureReason = FetchFailureReason::Invalid;
    remote_config::LastFetchStatus LastFetchStatus = remote_config::LastFetchStatus::Failure;
    // No request goes out before it.
    engine::Moment ThrottledEndTime;
};

}  // namespace platform::remote_config
