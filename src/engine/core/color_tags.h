#pragma once

#include <string>
#include <string_view>

namespace engine {

// The text without <color=...> and </color>, for where no colours are shown.
std::string WithoutColorTags(std::string_view text);

}  // namespace engine
