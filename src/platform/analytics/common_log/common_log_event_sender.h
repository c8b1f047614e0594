#pragma once

namespace platform::commonlog {

// A logger that hears of pauses while it is registered. It leaves by itself when it goes.
class ICommonLogger {
public:
    ICommonLogger() = default;
    ICommonLogger(const ICommonLogger&) = delete;
    ICommonLogger& operator=(const ICommonLogger&) = delete;
    virtual ~ICommonLogger();

    virtual void OnApplicationPause(bool paused) = 0;
};

// Tells the loggers of pauses, in the order in which they came. Once the application quits, none comes or
// leaves any more.
class CommonLogEventSender {
public:
    // One that is registered twice is told twice.
    static void Register(ICommonLogger& logger);
    static void Unregister(ICommonLogger& logger);

    static void SendOnApplicationPause(bool paused);
    static void SendOnApplicationQuit();

private:
    static bool CheckCommonLoggerManager();
};

}  // namespace platform::commonlog
