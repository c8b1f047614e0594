#pragma once

#include "platform/core/handlers.h"

#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace platform {

struct ActionEventConfig {
    std::string key;
    // Of a boundary event, in the units of the event that it watches.
    int cv30BoundaryValue = 0;

    void Fields(engine::JsonFields& fields);
};

// Where the action events' configuration comes from.
class ActionEventConfigHelper {
public:
    virtual ~ActionEventConfigHelper() = default;

    // Begins to load; OnFetchComplete tells when there is a list.
    virtual void Init() = 0;
    virtual const std::vector<ActionEventConfig>& Configs() const = 0;
    Handlers<void(const ActionEventConfigHelper&)>& OnFetchComplete() { return onFetchComplete; }

private:
    Handlers<void(const ActionEventConfigHelper&)> onFetchComplete;
};

}  // namespace platform
