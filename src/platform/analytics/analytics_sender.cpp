/*
 * Keeps the one table of user properties that the holders share, and lets the mock sender turn an
 * event into a log line.
 */
#include "platform/analytics/analytics_sender.h"

#include "foundation/diagnostics/constants.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

namespace platform {
namespace {

struct SharedUserProperties : foundation::Singleton<SharedUserProperties> {
    TextMap table;
};

}  // namespace

TextMap& IUserPropertyHolder::UserProperty() {
    return SharedUserProperties::Instance().table;
}

int AnalyticsMockSender::SendLog(const std::string& eventName, EventParameters eventParameters,
                                 ANALYTICS_TYPE) {
    // Adds the mock's own member, not the shared table. The parameters came by value, so the
    // caller's stay unchanged.
    eventParameters.AddUserProperties(userProperty);
    foundation::QorviLogger::Log("AnalyticsMockSender.SendLog::eventName:" + eventName +
                                 ", data:" + eventParameters.ToJson());
    return foundation::QorviConstants::Success;
}

}  // namespace platform
