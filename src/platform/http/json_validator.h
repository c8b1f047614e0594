#pragma once

#include <stdexcept>
#include <string_view>

namespace platform {

class JsonValidateException : public std::runtime_error {
public:
    explicit JsonValidateException(const char* message = "") : runtime_error(message) {}
};

// A cheap look at a text before it is parsed, which turns away empty replies, cut bodies and error pages. May
// be called from any thread.
class JsonValidator {
public:
    // Whether it is an object whose braces, or an array whose brackets, balance outside its strings.
    static bool Validate(std::string_view text);

private:
    static void ValidateObject(std::string_view text) { ValidateBalance(text, '{', '}'); }
    static void ValidateArray(std::string_view text) { ValidateBalance(text, '[', ']'); }
    static void ValidateBalance(std::string_view text, char opening, char closing);
};

}  // namespace platform
