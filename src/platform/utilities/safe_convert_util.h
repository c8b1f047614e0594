#pragma once

#include "engine/core/date_time.h"
#include "foundation/extensions/date_text.h"

#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Dates as texts in one exact form, with failures logged instead of thrown. The reading is kept as it is, be
// it UTC or local.
class SafeConvertUtil {
public:
    static constexpr std::string_view DATETIME_FORMAT = foundation::exactDateForm;

    static std::string DateTimeToString(engine::DateTime dateTime, std::string_view format = DATETIME_FORMAT);
    // A text of another form is an error and gives the zero date.
    static engine::DateTime StringToDateTime(std::string_view text,
                                             std::string_view format = DATETIME_FORMAT);
    // A text of another form is a warning and gives nothing.
    static std::optional<engine::DateTime> TryStringToDateTime(std::string_view text,
                                                               std::string_view format = DATETIME_FORMAT);
};

}  // namespace platform
