/*
 * Passes pauses of the application on to the registered loggers. A single registry holds the
 * loggers, the one listener that hears the application, and a flag for having quit. Registering
 * and unregistering first go through CheckCommonLoggerManager, which attaches the listener and
 * refuses once the flag is set.
 */
#include "platform/analytics/common_log/common_log_event_sender.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/core/application_event_helper.h"

#include <algorithm>
#include <vector>

namespace platform::commonlog {
namespace {

class CommonLoggerManager final : public IApplicationEventListener {
public:
    void OnApplicationPause(bool paused) override {
        foundation::Debugger::Verbose(
            foundation::Format("OnApplicationPause : CustomLoggerManager : {0}", paused));
        CommonLogEventSender::SendOnApplicationPause(paused);
    }
    void OnApplicationQuit() override { CommonLogEventSender::SendOnApplicationQuit(); }
};

struct PauseRegistry : foundation::Singleton<PauseRegistry> {
    // Plain pointers that own nothing; the destructor of ICommonLogger takes them out before they
    // dangle.
    std::vector<ICommonLogger*> chanceLoggers;
    CommonLoggerManager commonLoggerManager;
    bool isQuit = false;
};

}  // namespace

ICommonLogger::~ICommonLogger() {
    // Erases all entries of this logger, even after quitting, when Unregister would return early.
    std::erase(PauseRegistry::Instance().chanceLoggers, this);
}

bool CommonLogEventSender::CheckCommonLoggerManager() {
    PauseRegistry& registry = PauseRegistry::Instance();
    if (!registry.isQuit) ApplicationEventHelper::AddListener(registry.commonLoggerManager);
    return !registry.isQuit;
}

void CommonLogEventSender::Register(ICommonLogger& logger) {
    if (CheckCommonLoggerManager()) PauseRegistry::Instance().chanceLoggers.push_back(&logger);
}

void CommonLogEventSender::Unregister(ICommonLogger& logger) {
    if (!CheckCommonLoggerManager()) return;
    auto& loggers = PauseRegistry::Instance().chanceLoggers;
    // Takes out one entry only, so a logger that is registered twice must be unregistered twice.
    if (const auto first = std::ranges::find(loggers, &logger); first != loggers.end()) loggers.erase(first);
}

void CommonLogEventSender::SendOnApplicationPause(bool paused) {
    const auto& loggers = PauseRegistry::Instance().chanceLoggers;
    // Goes by index and reads the size anew each time, because a logger may register another while
    // it is told. That can reallocate the vector, which would invalidate iterators.
    for (size_t i = 0; i < loggers.size(); ++i)
        loggers[i]->OnApplicationPause(paused);
}

void CommonLogEventSender::SendOnApplicationQuit() {
    PauseRegistry& registry = PauseRegistry::Instance();
    registry.isQuit = true;
    ApplicationEventHelper::RemoveListener(registry.commonLoggerManager);
}

}  // namespace platform::commonlog
