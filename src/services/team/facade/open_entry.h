#pragma once

#include "engine/core/json/json_record.h"

#include <optional>
#include <string>

namespace services::team {

// The player's attempt to found or to join a team, until the service has said what became of it. It is noted
// before it is sent, so that a team is paid for and greeted also when the answer comes late, or in a later
// run.
struct OpenEntry {
    void Fields(engine::JsonFields& fields);

    static std::optional<OpenEntry> Load();
    static void Store(const OpenEntry& entry);
    static void Forget();

    std::string teamId;  // empty for a new team
    std::string enteredFrom;
};

}  // namespace services::team
