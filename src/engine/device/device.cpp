/*
 * Falls back to fixed answers while no Device is current.
 */
#include "engine/device/device.h"

namespace engine {

const DeviceFacts& Device::Facts() {
    // Fields not named here keep the defaults of DeviceFacts, such as country "US".
    static const DeviceFacts computer{
        .platform = RuntimePlatform::Linux, .operatingSystem = "Linux", .apiLevel = 0, .model = "Computer"};
    return Current() ? Current()->GetFacts() : computer;
}

NetworkReachability Device::Reachability() {
    return Current() ? Current()->GetReachability() : NetworkReachability::ViaLocalNetwork;
}

}  // namespace engine
