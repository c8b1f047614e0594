#pragma once

#include "engine/core/ordered_map.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

// What every remote entry tells of the program and the device.
struct TallyfernFacts {
    std::string url;  // of the event log, https; none: entries stay on the device
    std::string applicationId;
    std::string version;
    std::string platform;  // "ANDROID", "IOS" or the platform's own name
    std::string operatingSystem;
    std::string deviceModel;
    std::string advertisingId{};
    // For the login record, which the platform seals. None: it is read as it stands.
    std::function<std::optional<std::string>(const std::string& key)> openPreference{};
};

// Sends the critical entries of the loggers to the makers' event log: one request each, nothing stored, no
// answer awaited. An entry that repeats within five seconds is only counted; the next repeat after that tells
// the count. Belongs to the main thread.
class TallyfernLight {
public:
    using Parameters = engine::OrderedMap<std::string, std::string>;

    // Called at start-up.
    static void SetFacts(TallyfernFacts facts);
    static void SendCriticalLog(const std::vector<std::string>& details);
    // False when the entry is dropped: it has no name, one of its keys is one that every entry has, or nobody
    // has signed in.
    static bool DispatchLog(const std::string& eventName, const Parameters& parameters);

    // These neither encode nor decode. A parameter replaces one of its key in the address.
    static std::string AddDict2Uri(std::string_view uri, const Parameters& parameters);
    static Parameters ConvertUriQuery2Dict(std::string_view query);
    static std::string ConvertDict2UriQuery(const Parameters& parameters);
};

}  // namespace foundation
