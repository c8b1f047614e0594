#pragma once

#include "engine/core/listeners.h"
#include "platform/log_upload/log_writer_base.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

// Keeps the latest entries of the console, and the modules' warnings and errors, for a dump: for players
// whose profile asks for the remote log. Entries may come from any thread.
class LogWriter final : public platform::LogWriterBase {
public:
    static constexpr size_t maxEntries = 100'000;

    LogWriter();

    bool IsValid() const override;
    void StartToWrite() override;
    void StopWriting() override { subscriptions.clear(); }
    // The newest first.
    std::vector<std::string> ReadToArrayAndFlush();

private:
    struct LogStack;

    std::optional<std::vector<std::string>> GetTargetLogData() override { return ReadToArrayAndFlush(); }

    // Shared with the listeners: another thread may be in one when the writer goes.
    std::shared_ptr<LogStack> logStack;
    std::vector<engine::Subscription> subscriptions;
};

}  // namespace game
