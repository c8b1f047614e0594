#pragma once

#include "platform/cloud_save/sync_state.h"

namespace platform::imprinta {

// The one set of rules between the phone's copy and its account's in the cloud, whoever asks. None: only the
// player can tell. Error: the cloud's can't be read. `givenUp` is what he had done in the phone's copy when
// he gave it up.
ResolveDataConflictResult Choose(const DataObjects& phone, const ServerCopy& cloud,
                                 const std::optional<std::string>& givenUp = {});

}  // namespace platform::imprinta
