#pragma once

#include "backend/link/in_process_network.h"

#include <functional>
#include <string>

namespace fuzz {

// The back end's replies pass through somebody's hands on their way to the game.
class EditedNetwork final : public backend::InProcessNetwork {
public:
    // The place is "reply SERVICE/PATH", "headers SERVICE/PATH" for those as JSON, or "packet NAME" for the
    // JSON of a Socket.IO packet.
    using Editor = std::function<std::string(const std::string& place, std::string text)>;

    EditedNetwork(backend::Backend& servers, Editor editor)
        : InProcessNetwork(servers), editor(std::move(editor)) {}

    std::unique_ptr<engine::HttpTransfer> Open(const engine::HttpRequest& request) override;

private:
    Editor editor;
};

}  // namespace fuzz
