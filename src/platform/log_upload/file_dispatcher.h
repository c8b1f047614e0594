#pragma once

#include "engine/net/http_message.h"
#include "engine/scene/component.h"

#include <filesystem>
#include <functional>
#include <vector>

namespace platform {

// Uploads dumps side by side, each as a form of its own. The uploads end with the holder.
class FileDispatcher {
public:
    // The error is empty after a success.
    using Callback = std::function<void(engine::HttpResult result, const std::string& error)>;

    explicit FileDispatcher(engine::Component& holder) : holder(holder) {}

    // Calls back once for each file, also for one that can't be read. Throws when the holder is gone.
    void Dispatch(const std::string& url, const std::vector<std::filesystem::path>& files,
                  const Callback& callback);

private:
    engine::Handle<engine::Component> holder;
};

}  // namespace platform
