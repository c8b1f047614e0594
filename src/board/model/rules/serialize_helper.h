#pragma once

#include "board/model/rules/editor_logger.h"
#include "foundation/settings/reporting_json.h"

namespace board {

// For the board's own settings. Level files have a form of their own, and a damaged one is an error.
using SerializeHelper = foundation::ReportingJson<EditorLogger::LogError>;

}  // namespace board
