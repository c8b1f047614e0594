#pragma once

#include "platform/update/store_update_checker.h"

namespace platform {

// Starts the store's own flow: the immediate one for an update that must be made, otherwise the flexible one.
class GoogleSystemUpdatePopupHandler final : public ISystemUpdatePopupHandler {
public:
    bool IsAvailable() const override;
    engine::Task<> Show() override;
    // Only when an update is needed, too.
    static engine::Task<> ShowManually(UpdatePriority priority);
};

}  // namespace platform
