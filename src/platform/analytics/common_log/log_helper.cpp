/*
 * Sends the records of the common loggers through one exchangeable target, which a singleton holds
 * and which is the AnalyticsHelper until another is set.
 */
#include "platform/analytics/common_log/log_helper.h"

#include "foundation/diagnostics/singleton.h"
#include "platform/analytics/analytics_helper.h"

namespace platform::commonlog {
namespace {

struct SendPoint : foundation::Singleton<SendPoint> {
    std::shared_ptr<IAnalyticsTemplate> analyticsTemplate = std::make_shared<AnalyticsHelper>();
};

}  // namespace

void AnalyticsHelper::LogEvent(const std::string& logName, const LogTexts& parameters) {
    // The qualifier is needed: a plain AnalyticsHelper would mean this class here.
    platform::AnalyticsHelper::LogEvent(logName, ValuesOf(parameters));
}

void LogHelper::Log(const std::string& logName, const LogTexts& parameters) {
    SendPoint::Instance().analyticsTemplate->LogEvent(logName, parameters);
}

void LogHelper::SetAnalyticsTemplate(std::shared_ptr<IAnalyticsTemplate> analyticsTemplate) {
    // Must not be null, as Log calls through it without a check.
    SendPoint::Instance().analyticsTemplate = std::move(analyticsTemplate);
}

}  // namespace platform::commonlog
