#pragma once

#include "foundation/settings/reporting_json.h"

#include <string_view>

namespace resources {

void ReportBundleJsonError(std::string_view message);

// JSON as the catalogues have it.
using SerializeHelper = foundation::ReportingJson<ReportBundleJsonError>;

}  // namespace resources
