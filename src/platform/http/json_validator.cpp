/*
 * Looks at the first and last character of a text, then counts one kind of bracket through it,
 * without building or checking any values.
 */
#include "platform/http/json_validator.h"

#include "engine/core/encoding/utf8.h"

namespace platform {

bool JsonValidator::Validate(std::string_view text) {
    text = engine::Trim(text);
    try {
        if (text.starts_with('{') && text.ends_with('}')) {
            ValidateObject(text);
            return true;
        }
        if (text.starts_with('[') && text.ends_with(']')) {
            ValidateArray(text);
            return true;
        }
        return false;
    } catch (const JsonValidateException&) {
        return false;
    }
}

void JsonValidator::ValidateBalance(std::string_view text, char opening, char closing) {
    int depth = 0;
    bool isInString = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') {
            isInString = !isInString;
        } else if (isInString) {
            // What follows is escaped, and may be a backslash that escapes nothing itself.
            if (text[i] == '\\') ++i;
        } else if (text[i] == opening) {
            ++depth;
        } else if (text[i] == closing && --depth < 0) {
            // Stops at the first closing one too many, which the total alone would miss: "{}}{{}"
            // has three of each, but falls to -1 at its third character.
            throw JsonValidateException();
        }
    }
    // A text cut off inside a string ends here.
    if (depth != 0 || isInString) throw JsonValidateException();
}

}  // namespace platform
