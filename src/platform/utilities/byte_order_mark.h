#pragma once

#include <string>
#include <string_view>

namespace platform {

// The text of the bytes: read as UTF-8, or in the encoding that a byte-order mark names, and without the
// mark.
std::string DecodeByMark(std::string_view bytes);

}  // namespace platform
