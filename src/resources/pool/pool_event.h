#pragma once

#include "foundation/core/subject_manager.h"

#include <string>

namespace resources {

enum class InstantiateReason {
    GetItem,  // none was idle
    WarmUp,   // made ahead of use
};

// What happens in the pools, told while it happens.
class IPoolEvent : public foundation::SubjectEvent<IPoolEvent> {
public:
    virtual void OnInstantiate(const std::string& itemName, InstantiateReason reason) = 0;
    virtual void OnGetItem(const std::string& itemName) = 0;
    virtual void OnAbandon(const std::string& itemName) = 0;
    virtual void OnClearPool() = 0;
};

// Gathers how the pools are used, for tuning the warm-up.
class IPoolRecorder {
public:
    virtual ~IPoolRecorder() = default;
    virtual void WriteProfile() = 0;
};

}  // namespace resources
