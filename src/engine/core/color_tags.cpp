/*
 * Copies a text byte by byte and skips each colour tag up to its ">".
 */
#include "engine/core/color_tags.h"

namespace engine {

std::string WithoutColorTags(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const bool opensTag = text.starts_with("<color=") || text.starts_with("</color>");
        // A tag that is never closed stays as plain text: "<color=red>Hi</color>" gives "Hi", but
        // "<color=red" stays whole.
        if (const size_t end = opensTag ? text.find('>') : text.npos; end != text.npos) {
            text.remove_prefix(end + 1);
        } else {
            plain += text.front();
            text.remove_prefix(1);
        }
    }
    return plain;
}

}  // namespace engine
