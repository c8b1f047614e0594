#pragma once

#include "foundation/settings/reporting_json.h"

#include <string_view>

namespace game {

void ReportRecordJsonError(std::string_view message);

// Records as the game stores and syncs them. The caller alone says which type is built: a type name in the
// text is an unknown member like any other, since these texts also come from the cloud.
using SerializeHelper = foundation::ReportingJson<ReportRecordJsonError>;

}  // namespace game
