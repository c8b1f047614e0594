#pragma once

#include "engine/core/date_time.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace tools {

// Keeps the console's latest entries in memory, for the panel's log tab. When it is full, errors are the last
// to go. Entries come from any thread; the rest is for the main one.
class ConsoleLogger {
public:
    enum class CustomLogType { None = -1, Log = 1, Warning, Error, Assert, Exception };

    struct LogInfo {
        bool IsFromPlatform() const { return Title.starts_with(PlatformDebuggerPrefix); }
        bool IsError() const { return Type > CustomLogType::Warning; }

        CustomLogType Type;
        std::string Title;
        std::string StackTrace;
        engine::DateTime LogTime;
        // Both are 0 for an entry of another thread.
        float ElapsedSecondSinceStartUp = 0;
        int FrameCount = 0;
    };
    using SharedInfo = std::shared_ptr<const LogInfo>;
    // Newest first.
    using LogInfos = std::vector<SharedInfo>;

    static constexpr std::string_view PlatformDebuggerPrefix = "M|";

    static void Activate();
    static void Stop();
    static bool IsRunning();
    static void SaveLogInfo(std::string message, std::string stackTrace, CustomLogType type);

    static int MaxSaveCount();
    static void SetMaxCount(int count);
    // So many of the oldest errors are spared when room is needed.
    static int MaxSaveCountForErrorLog();
    static void SetMaxErrorCount(int count);
    static void ClearExceptError();
    static void ClearAll();

    static int CurrentLogCount();
    static int CurrentErrorLogCount();
    static LogInfos GetAllLogInfos();
    // The predicate may log.
    static LogInfos QueryLogInfos(const std::function<bool(const LogInfo&)>& predicate);
};

constexpr std::string_view EnumNames(ConsoleLogger::CustomLogType) {
    return "None = -1, Log = 1, Warning, Error, Assert, Exception";
}

}  // namespace tools
