#pragma once

#include "engine/core/date_time.h"

#include <optional>
#include <string>

namespace foundation {

// "05/17/2024 14:03:09", the form in which date preferences are stored.
std::string ToGeneralText(engine::DateTime time);

// Reads that form, year-first dates ("2024-05-17 14:03:09") too, each with or without a time of day.
std::optional<engine::DateTime> ParseDateTime(const std::string& text);

}  // namespace foundation
