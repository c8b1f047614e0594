#pragma once

#include "engine/scene/component.h"
#include "platform/log_upload/log_file_upload_helper.h"

#include <functional>
#include <optional>
#include <string>

namespace game {

// Captures the log from the start of the game, and uploads the newest dumps when the player is asked to send
// them. Does nothing for a player whose profile has the remote log off.
class LogFileUploader final : public engine::Component {
public:
    // Hears nothing after a success, and else the kind of the failure.
    using DoneCallback = std::function<void(const std::optional<std::string>& failure)>;

    // Ends the capturing for this run. Calls back once for each file.
    void Dispatch(DoneCallback onDone = {});
    void ClearAllLogFiles() { helper->ClearAllLogFiles(); }

    void WhenCreated() override;
    void WhenStarted() override { helper->StartLogging(); }
    void WhenDestroyed() override { helper.reset(); }

private:
    std::optional<platform::LogFileUploadHelper> helper;
};

}  // namespace game
