#pragma once

#include "platform/cloud_save/data_converter.h"

namespace platform::imprinta {

// For each kind of record, the fields that matter to the player.
using TargetKeys = engine::OrderedMap<std::string, std::vector<std::string>>;

// Whether the two copies agree in those, so that nobody needs to be asked. In doubt they don't.
bool IsEqual(const TargetKeys& target, const DataObjects& clientData, const DataObjects& serverData);

}  // namespace platform::imprinta
