#pragma once

#include <string>
#include <string_view>

namespace foundation {

// What was put in is not searched again. `from` must not be empty.
inline void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
    for (size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
}

}  // namespace foundation
