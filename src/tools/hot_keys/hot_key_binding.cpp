/*
 * Formats a binding for display; modifier "Left Alt" with key "]" reads "Left Alt + ]", followed
 * by the comment.
 */
#include "tools/hot_keys/hot_key_binding.h"

#include <fmt/format.h>

namespace tools {

std::string HotKeyBinding::ToString() const {
    if (subKeyCodes.empty()) return fmt::format("<color=#FAD656>{0}</color>: {1}", keyCode, comment);
    return fmt::format("<color=#FAD656>{0} + {1}</color>: {2}", fmt::join(subKeyCodes, " + "), keyCode,
                       comment);
}

}  // namespace tools
