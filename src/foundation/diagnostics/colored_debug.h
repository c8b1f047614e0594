#pragma once

#include <string>
#include <string_view>

namespace foundation {

enum class DebugColor { Cyan, Lime, Yellow, White, Orange, Purple, Red };

// Lines for developers: they go to the console whatever the loggers' levels, coloured where it is a terminal.
class ColoredDebug {
public:
    static void Log(std::string_view message, DebugColor color);
    // With a colour's code, "00FFFF".
    static void Log(std::string_view message, std::string_view colorCode);
    // Empty, and a warning, for a value that is no colour.
    static std::string_view GetHtmlColorCode(DebugColor color);

    // A line that sets each entry apart from the rest of the console. Both settings are kept on the device.
    static bool EnablePrefix();
    static void SetEnablePrefix(bool enabled);
    static std::string Prefix();
    static void SetPrefix(const std::string& line);
};

// What StringExtension::WrapLog puts around a text.
class GlobalLogWrapper {
public:
    static const std::string& Prefix();
    static void SetPrefix(std::string prefix);
    static const std::string& Postfix();
    static void SetPostfix(std::string postfix);
    static void Reset();
};

}  // namespace foundation
