/*
 * Answers questions about tracking according to the platform. On iOS the system's status and
 * advertising id are passed on; elsewhere the status is AUTHORIZED and there is no id. A caller
 * must therefore accept a missing id together with AUTHORIZED, and can't take the status as proof
 * that an id exists.
 */
#include "platform/account/bridges/att_checker.h"

#include "engine/core/console.h"
#include "engine/core/enum_names.h"
#include "engine/device/device.h"
#include "platform/configuration/application_util.h"

namespace platform {

ATTrackingAuthorizationStatus ATTChecker::GetAuthorizationStatus() {
    return ApplicationUtil::IsIOS() ? engine::AppTracking::Required().Status()
                                    : ATTrackingAuthorizationStatus::AUTHORIZED;
}

std::optional<std::string> ATTChecker::GetIdentifierForAdvertising() {
    if (ApplicationUtil::IsIOS()) return engine::Device::Facts().advertisingId;
    engine::Console::Write(engine::ConsoleEntry::Log, "OstraneFacebook :: Platform '" +
                                                          engine::EnumName(engine::Device::Facts().platform) +
                                                          "' not supported");
    return std::nullopt;
}

}  // namespace platform
