#pragma once

#include <memory>
#include <string>
#include <vector>

// The common loggers describe offers, attempts at a level, transactions and speed, each record as a fixed
// list of texts. They belong to the main thread and catch nothing: the game calls them from its guarded code.

namespace platform::commonlog {

struct Constants {
    static constexpr const char* ChanceInfoEventName = "Chanceinfo";
    static constexpr const char* ClearInfoEventName = "Clearinfo";
    static constexpr const char* ClearInfoNarrownessEventName = "Clearinfo_Narrowness";
    static constexpr const char* TillwardInfoEventName = "Tillward";
    static constexpr const char* PerformanceInfoEventName = "Performanceinfo";
    static constexpr const char* LoadingTimeEventName = "Loadingtime";
    static constexpr const char* BootTimeEventName = "BootTime";
};

using LogTexts = std::vector<std::string>;

class IAnalyticsTemplate {
public:
    virtual ~IAnalyticsTemplate() = default;
    virtual void LogEvent(const std::string& logName, const LogTexts& parameters) = 0;
};

// The way of the common loggers into the hub, which is platform::AnalyticsHelper: for the own event log and
// the analytics service.
class AnalyticsHelper final : public IAnalyticsTemplate {
public:
    void LogEvent(const std::string& logName, const LogTexts& parameters) override;
};

// Sends nothing.
class MockAnalytics final : public IAnalyticsTemplate {
public:
    struct LastLog {
        std::string logName;
        LogTexts parameters;
    };

    void LogEvent(const std::string& logName, const LogTexts& parameters) override {
        lastLog = {logName, parameters};
    }

    LastLog lastLog;
};

// Where the records of the common loggers leave. What the game logs begins in game::LogHelper.
class LogHelper {
public:
    static void Log(const std::string& logName, const LogTexts& parameters);
    // In place of the AnalyticsHelper.
    static void SetAnalyticsTemplate(std::shared_ptr<IAnalyticsTemplate> analyticsTemplate);
};

}  // namespace platform::commonlog
