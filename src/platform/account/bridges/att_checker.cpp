#include "platform/account/bridges/att_checker.h"

#include "engine/core/console.h"
#include "engine/device/device.h"
#include "platform/configuration/application_util.h"

namespace platform {

ATTrackingAuthorizationStatus ATTChecker::GetAuthorizationStatus() {
    using enum ATTrackingAuthorizationStatus;
    if (!ApplicationUtil::IsIOS()) return AUTHORIZED;
    // Without the player's leave the system gives zeros.
    return engine::Device::Facts().advertisingId.find_first_not_of("0-") == std::string::npos ? DENIED : AUTHORIZED;
}

std::optional<std::string> ATTChecker::GetIdentifierForAdvertising() {
    if (ApplicationUtil::IsIOS()) return engine::Device::Facts().advertisingId;
    engine::Console::Write(engine::ConsoleEntry::Log, "OstraneFacebook :: Platform '" + engine::EnumName(engine::Device::Facts().platform) + "' not supported");
    return std::nullopt;
}

}  // namespace platform
