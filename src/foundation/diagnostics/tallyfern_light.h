#pragma once

#include <string>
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
};

// Sends the critical entries of the loggers to the makers' event log: one request each, nothing stored, no
// answer awaited. An entry that repeats within five seconds is only counted; the next repeat after that tells
// the count. Belongs to the main thread.
class TallyfernLight {
public:
    // Called at start-up.
    static void SetFacts(TallyfernFacts facts);
    static void SendCriticalLog(const std::vector<std::string>& details);
};

}  // namespace foundation
